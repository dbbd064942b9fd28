namespace OSTREL.InGame;

/// <summary>
/// The frame around the fight: where the party stands, how many enemies are left, the switch between boss and practice,
/// the way to the other dungeon and the curtain between two floors.
/// </summary>
public interface IStageView
{
    /// <summary>All that it shows, whenever something of it has changed.</summary>
    void Show(StageLook look);

    /// <summary>The curtain closes and names the floor. Ends when nothing else can be seen.</summary>
    /// <param name="pioneers">Who sets foot there as the first of the guild; nobody where it has been before.</param>
    Task NextFloor(LargeNumber floor, IReadOnlyList<AdventurerData> pioneers);

    /// <summary>The curtain opens. Ends when the room can be seen.</summary>
    Task StartFloor();

    /// <summary>Celebrates that no party of the guild has ever been this deep.</summary>
    void NewMaxRoom();

    /// <summary>Celebrates the first steps on a floor that nobody of the guild has ever seen.</summary>
    void NewFloor(LargeNumber floor);

    /// <summary>The player wants the boss, or rather to practise first.</summary>
    Listenable<bool> OnSwitchEnemyClick { get; }

    Listenable<Unit> OnPartyChangeClick { get; }

    /// <summary>The player shakes those who sleep in the other party.</summary>
    Listenable<Unit> OnWakeOthers { get; }

    /// <summary>The player wants to go to this dungeon.</summary>
    Listenable<uint> OnDungeonSwitch { get; }

    /// <summary>Without a picture: everything is over at once and nobody presses anything.</summary>
    sealed class Unseen : IStageView
    {
        public void Show(StageLook look) { }
        public Task NextFloor(LargeNumber floor, IReadOnlyList<AdventurerData> pioneers) => Task.CompletedTask;
        public Task StartFloor() => Task.CompletedTask;
        public void NewMaxRoom() { }
        public void NewFloor(LargeNumber floor) { }
        public Listenable<bool> OnSwitchEnemyClick => Listenable<bool>.None;
        public Listenable<Unit> OnPartyChangeClick => Listenable<Unit>.None;
        public Listenable<Unit> OnWakeOthers => Listenable<Unit>.None;
        public Listenable<uint> OnDungeonSwitch => Listenable<uint>.None;
    }
}

/// <param name="Design">Of the floor, for its map.</param>
/// <param name="Pattern">Of the room: it names the place in the floor. Empty while the room is not known.</param>
/// <param name="Room">In this floor, from 1 to 49.</param>
/// <param name="Enemies">What stands in the place of the counter.</param>
/// <param name="IsFloorMax">The dungeon goes no deeper.</param>
/// <param name="IsNewRecord">No party has been deeper.</param>
/// <param name="Party">The number of the fighting party; 0 while there is no other to change to.</param>
/// <param name="OtherDungeon">The way there, if there is one now.</param>
public readonly record struct StageLook(
    uint Design, string Pattern, LargeNumber Floor, LargeNumber Room, EnemyCountLook Enemies, bool IsFloorMax,
    bool IsNewRecord, bool IsEvent, int Party, OtherPartyLook OtherParty, DungeonSwitchLook? OtherDungeon);

/// <param name="Number">Of the party to which the player can change.</param>
/// <param name="SecondsAsleep">
/// For so long people there still sleep after a boss's blow, unless the player wakes them; 0 if nobody does.
/// </param>
public readonly record struct OtherPartyLook(int Number, int SecondsAsleep, bool CanChange)
{
    public bool IsAsleep => SecondsAsleep > 0;
}

/// <summary>
/// The enemies of the room: counted, or the switch for its boss, or neither at the end of the dungeon.
/// </summary>
public readonly record struct EnemyCountLook(
    EnemyCountLook.Kind Shown, int Count, int Max, bool IsSwitchOn, bool CanSwitch)
{
    public enum Kind { Count, Switch, Nothing }
}

/// <param name="TimeLeft">Empty for the dungeon that is always open.</param>
/// <param name="ButtonAsset">The picture of its button.</param>
public readonly record struct DungeonSwitchLook(
    uint DungeonId, string Name, string ButtonAsset, string TimeLeft, bool CanSwitch);
