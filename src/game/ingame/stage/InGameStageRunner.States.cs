namespace OSTREL.InGame;

public sealed partial class InGameStageRunner
{
    /// <param name="IsMaxRoomInitialLoaded">The party has arrived in its first room.</param>
    public record struct InGameStageState(bool IsMaxRoomInitialLoaded, bool IsCurtainClosed) : IState;

    /// <summary>What the next report will tell. All runners add to the same set.</summary>
    public record struct UpdateDungeonTaskState(UpdateDungeonTaskSet TaskSet) : IState;

    /// <summary>The last fight, by which the server judges the next advance.</summary>
    public record struct AdvanceState : IState
    {
        public bool IsTeleport;
        public bool IsSplash;
        public bool LastBattleMonsterIsBoss;
        public DateTime LastBattleStartAt;
        public LargeNumber LastMonsterHp;
        public readonly Evidence Evidence;

        public AdvanceState() => Evidence = new();

        /// <summary>Forgets the last enemy: another one needs other evidence.</summary>
        public void AllReset()
        {
            (LastBattleStartAt, LastMonsterHp) = (DateTime.MinValue, 0);
            Evidence.Forget();
        }
    }

    /// <summary>How often the boss of one room has been lost. Each dungeon remembers its own on this device.</summary>
    public record struct BossFailedCountState(
        uint UserDungeonId, LargeNumber Floor, LargeNumber Room, int Count) : IState
    {
        public static BossFailedCountState Load(uint userDungeonId, int currentFloor, int currentRoom) => new(
            userDungeonId,
            Preferences.GetInt(InGameContents.GetBossFailedStageKey(userDungeonId, isFloor: true), currentFloor),
            Preferences.GetInt(InGameContents.GetBossFailedStageKey(userDungeonId, isFloor: false), currentRoom),
            Preferences.GetInt(InGameContents.GetBossFailedCountKey(userDungeonId), 0));

        public readonly void Save()
        {
            Preferences.SetInt(InGameContents.GetBossFailedStageKey(UserDungeonId, isFloor: true), (int)Floor);
            Preferences.SetInt(InGameContents.GetBossFailedStageKey(UserDungeonId, isFloor: false), (int)Room);
            Preferences.SetInt(InGameContents.GetBossFailedCountKey(UserDungeonId), Count);
        }

        public void Reset()
        {
            (Floor, Room, Count) = (1, 1, 0);
            Save();
        }
    }
}
