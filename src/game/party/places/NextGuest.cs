namespace OSTREL.InGame;

/// <summary>
/// Who waits at the gate for the next lamp: the friend who has always wanted to come, or somebody from the house to
/// whom the player has promised it. The friend comes along then, and lives in the house.
/// </summary>
public sealed record NextGuest(AdventurerData Born, string Name, bool IsPromised)
{
    const string PromisedKey = "PARTY_NEXT_LAMP";

    /// <param name="place">The next one that is not the player's. Nothing when nobody ever comes for it.</param>
    public static NextGuest? For(int place) =>
        MasterData.CommonAdventurer.GetAll().FirstOrDefault(friend => friend.PartySlotId == place) is not { } friend
            ? null
            : Promised is { } person
            ? new(person.Adventurer!, person.Name, IsPromised: true)
            : new(friend.AdventurerData, Localizer.GetString(friend.Name), IsPromised: false);

    /// <summary>Nobody once he fights, or has left the house.</summary>
    public static UserAdventurerData? Promised =>
        Preferences.GetInt(PromisedKey) is > 0 and var id
        && PlayerData.UserAdventurer.TryGetData((uint)id, out var person) && !person.IsOnMarket
        && !PlayerData.UserDungeonPartySlots.GetAll().Any(
            slot => slot.UserDungeonAdventurer?.UserAdventurerId == person.Id)
            ? person
            : null;

    /// <summary>The last lamp was lit for him, so whoever had it for a moment has not been sent away.</summary>
    public static bool HasComeFor(uint userAdventurerId) =>
        userAdventurerId > 0 && Preferences.GetInt(PromisedKey) == userAdventurerId;

    public static void Promise(uint userAdventurerId) => Preferences.SetInt(PromisedKey, (int)userAdventurerId);

    public static void Forget() => Preferences.DeleteKey(PromisedKey);
}
