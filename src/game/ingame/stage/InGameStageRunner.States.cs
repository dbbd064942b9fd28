using static OSTREL.Api.PlayerFloorAdvanceRequest.Validate;

namespace OSTREL.InGame;

public sealed partial class InGameStageRunner
{
    /// <param name="IsMaxRoomInitialLoaded">The party has arrived in its first room.</param>
    public record struct InGameStageState(bool IsMaxRoomInitialLoaded, bool IsCurtainClosed) : IState;

    /// <summary>What the next report will tell. All runners add to the same set.</summary>
    public record struct UpdateDungeonTaskState(UpdateDungeonTaskSet TaskSet) : IState;

    /// <summary>
    /// The evidence by which the server judges the next advance: the last enemy and the hardest hits on it. Whoever
    /// strikes writes into the records.
    /// </summary>
    public record struct AdvanceState : IState
    {
        public bool IsTeleport;
        public bool IsSplash;
        public bool LastBattleMonsterIsBoss;
        public DateTime LastBattleStartAt;
        public LargeNumber LastMonsterHp;
        public TapDamage TapDamageData;
        public PartySlotDamage PartySlotDamageData;
        public MirrorBladeDamage MirrorBladeDamageData;

        public AdvanceState() => (TapDamageData, PartySlotDamageData, MirrorBladeDamageData) = (new(), new(), new());

        /// <summary>Another enemy, other evidence.</summary>
        public void AllReset()
        {
            (LastBattleStartAt, LastMonsterHp) = (DateTime.MinValue, 0);
            TapDamegeReset();
            PartySlotDamageReset();
            MirrorBladeDamageReset();
        }

        public readonly void TapDamegeReset() =>
            (TapDamageData.TapNum, TapDamageData.MaxDamage, TapDamageData.ParamsData) = (0, "0", new());

        public void PartySlotDamageReset()
        {
            if (PartySlotDamageData.MaxPartySlotDpsDatas.Length > 0)
                PartySlotDamageData = new();
        }

        public readonly void MirrorBladeDamageReset() =>
            (MirrorBladeDamageData.MaxDps, MirrorBladeDamageData.ParamsData) = ("0", new());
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
