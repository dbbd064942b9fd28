using OSTREL.InGame;
using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.Town;

/// <summary>
/// A newcomer finds one place of the town after the other: each lamp that burns at the gate opens the next door.
/// Whoever has been home once finds all open for which one party is enough, and whoever has played for long all there
/// are.
/// </summary>
public static class TownDoors
{
    /// <summary>How many lamps open a door. What is not named here is open from the start.</summary>
    static readonly Dictionary<ContentsType, int> Lamps = new()
    {
        [ContentsType.Shop] = 4, [ContentsType.Farewell] = 6, [ContentsType.Monument] = 6, [ContentsType.Ashe] = 7,
    };

    public const int OneParty = InGameContents.MAX_PARTY_ADVENTURER_NUM;
    const int ReturnsBeforeTrade = 10;

    public static bool IsNewcomer(ReadOnlyWorld world) => DebutRunner.IsNewcomer(world) && !HasEverReturned;

    /// <summary>From any dungeon, while <see cref="Run.HasReturned"/> is about the one that is played.</summary>
    public static bool HasEverReturned => PlayerData.UserDungeon.GetAll().Any(run => run.PrestigeNum > 0);

    public static int Lit => PlayerData.UserDungeonPartySlots.GetAll()
        .Count(place => place.UserDungeonAdventurer is not null);

    /// <summary>
    /// How many lamps must burn before the door opens; 0 if it is open. Where nobody knows who stands in the party, as
    /// after signing in anew, all are.
    /// </summary>
    public static int LampsFor(ReadOnlyWorld world, ContentsType contents) =>
        DebutRunner.IsNewcomer(world) && Lit > 0 && !HasBeenIn(contents)
            && Lamps.GetValueOrDefault(contents) is var needed && needed > Lit
            && (needed > OneParty || !HasEverReturned)
            ? needed
            : 0;

    /// <summary>With which lamp a newcomer finds it open.</summary>
    public static int LampsOf(ContentsType contents) => Lamps[contents];

    /// <param name="lamps">That it waits for.</param>
    public static string WhyShut(int lamps) => lamps > OneParty
        ? Localizer.GetString("TOWN_DOOR_SECOND_WHY")
        : Localizer.GetStringFormat("TOWN_DOOR_WHY", lamps);

    /// <summary>
    /// The door has opened, and the newcomer has not looked in yet. Nobody wants to send his first friends away, and
    /// the garden is bare until somebody leaves.
    /// </summary>
    public static bool IsNew(ReadOnlyWorld world, ContentsType contents) =>
        contents is not (ContentsType.Farewell or ContentsType.Monument) && DebutRunner.IsNewcomer(world)
        && Lamps.TryGetValue(contents, out var needed) && needed <= Lit && !HasBeenIn(contents);

    /// <summary>Whoever is led there by something that he owns has found the place, and can come again.</summary>
    public static void Enter(ContentsType contents) => Preferences.SetInt(KeyOf(contents), 1);

    /// <summary>
    /// Market, permits and caravan coins want an account. Nobody is sent to sign up before he knows what for; whoever
    /// has any of that already finds it open.
    /// </summary>
    public static bool HasTrade(ReadOnlyWorld world) =>
        !GuestContents.IsGuestloggedIn() || PlayerData.UserAllowListElements.GetCount > 0
        || PlayerData.UserDungeon.GetAll().Sum(run => run.PrestigeNum) >= ReturnsBeforeTrade
        || world.Entities.First<UserState>().Unwrap(user => user.MATIC > 0, false);

    public static bool HasBeenIn(ContentsType contents) => Preferences.HasKey(KeyOf(contents));

    static string KeyOf(ContentsType contents) => $"Town/HasBeenIn{contents}";
}
