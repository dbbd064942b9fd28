namespace OSTREL.InGame;

/// <summary>
/// Who waits at the gate for the next lamp: the friend who has always wanted to come, or somebody from the house to
/// whom the player has promised it. The friend comes along then, and lives in the house.
/// </summary>
/// <param name="Resident">He lives in the house already.</param>
public sealed record NextGuest(AdventurerData Born, string Name, UserAdventurerData? Resident)
{
    const string PromisedKey = "PARTY_NEXT_LAMP", LitKey = "PARTY_LAMP_LIT";

    /// <summary>Ids of those to whom a lamp was promised, the last first. The others wait for the next.</summary>
    static IEnumerable<uint> Waiting
    {
        get => Preferences.GetString(PromisedKey).Split(',').Select(id => uint.TryParse(id, out var known) ? known : 0);
        set => Preferences.SetString(PromisedKey, string.Join(',', value));
    }

    /// <param name="place">The next one that is not the player's. Nothing when nobody ever comes for it.</param>
    public static NextGuest? For(int place) =>
        MasterData.CommonAdventurer.GetAll().FirstOrDefault(friend => friend.PartySlotId == place) is not { } friend
            ? null
            : (WhoHasTaken(place) ?? Promised ?? friend.FindMember(PlayerData.UserAdventurer.GetAll(), [.. Party]))
                is { } person
            ? new(person.Adventurer!, person.Name, person)
            : new(friend.AdventurerData, Localizer.GetString(friend.Name), Resident: null);

    /// <summary>The server has let him in, and the party tab will show it in a moment.</summary>
    static UserAdventurerData? WhoHasTaken(int place) => PlayerData.UserDungeonPartySlots.GetAll()
        .FirstOrDefault(slot => slot.SlotId == place)?.UserDungeonAdventurer?.UserAdventurerData;

    /// <summary>Ids of all who have a place by now.</summary>
    static IEnumerable<uint> Party => PlayerData.UserDungeonPartySlots.GetAll()
        .Select(slot => slot.UserDungeonAdventurer?.UserAdventurerId ?? 0);

    /// <summary>Who was promised the next lamp, and neither fights by now nor has left the house.</summary>
    public static UserAdventurerData? Promised => Waiting
        .Select(id => PlayerData.UserAdventurer.TryGetData(id, out var person) ? person : null)
        .FirstOrDefault(person => person is { IsOnMarket: false } && !Party.Contains(person.Id));

    /// <summary>The last lamp was lit for this adventurer. Whoever had it for a moment was not sent away.</summary>
    public static bool HasComeFor(uint userAdventurerId) =>
        userAdventurerId > 0 && Waiting.Contains(userAdventurerId);

    public static void Promise(uint userAdventurerId) =>
        Waiting = Waiting.Where(id => id != userAdventurerId).Prepend(userAdventurerId).ToArray();

    /// <summary>
    /// Call it before the server lights a lamp. If the game ends before the promised guest stands there, the next start
    /// finds him by <see cref="LitFor"/>.
    /// </summary>
    public static void Light(uint run, int place) =>
        Preferences.SetString(LitKey, $"{run}/{place}/{Promised?.Id}");

    /// <summary>Whose promise this lamp should have kept. 0 when nothing is left to do.</summary>
    public static uint LitFor(uint run, int place) =>
        Preferences.GetString(LitKey).Split('/') is [var litRun, var litPlace, var guest]
        && (litRun, litPlace) == ($"{run}", $"{place}") && uint.TryParse(guest, out var id) ? id : 0;

    /// <summary>The promise is kept, or the adventurer has come another way.</summary>
    public static void Forget(uint userAdventurerId)
    {
        Waiting = Waiting.Where(id => id != userAdventurerId).ToArray();
        Preferences.DeleteKey(LitKey);
    }
}
