namespace OSTREL.InGame;

public sealed partial class InGameStageRunner
{
    public readonly record struct InitMessage : IMessage;

    /// <summary>An enemy has fallen; leftover damage may have taken others with it.</summary>
    public readonly record struct EnemyNumUpdateMessage(bool IsSplash, int SplashNextEnemyCount) : IMessage;

    /// <summary>An enemy has fallen in a room that practises before its boss.</summary>
    public readonly record struct LoopEnemyNumUpdateMessage(bool IsSplash, int SplashKillEnemy) : IMessage;

    public readonly record struct LoopEnemyUpdatedDungeonMessage(
        bool IsSuccessful, UserDungeonData? UserDungeon) : IMessage;

    /// <summary>Decides what follows a kill, a new room or a new number of enemies.</summary>
    public readonly record struct FloorMaxCheckMessage(
        bool IsFloorChange, bool IsEnemyUpdate, bool IsCheckEnemyCount, LargeNumber RoomTotal) : IMessage;

    /// <summary>The player wants the boss, or rather to practise. The present enemy has to go.</summary>
    public readonly record struct OnSwitchEnemyClickMessage(bool IsOn) : IMessage;

    /// <summary>The run itself turns the switch between boss and practice.</summary>
    /// <param name="WithoutNotify">The enemy may stay. Otherwise it goes, as if the player had asked.</param>
    public readonly record struct ChangeSwitchEnemyMessage(bool WithoutNotify, bool IsOn) : IMessage;

    public readonly record struct BossFailedCountMessage(LargeNumber Floor, LargeNumber Room) : IMessage;

    /// <summary>The player has time for advice about the boss of this place.</summary>
    readonly record struct HeldUpMessage(LargeNumber Floor, LargeNumber Room) : IMessage;

    /// <summary>The boss of the room has fallen.</summary>
    public readonly record struct RoomUpdateMessage(
        bool IsTeleport, bool IsSplash, LargeNumber TeleportEffectAndSkipRoom, LargeNumber SplashRoomCount,
        int SplashNextEnemyCount, LargeNumber DropCoin) : IMessage;

    public readonly record struct UpdatedDungeonBeforeRoomUpdateMessage(
        bool IsSuccessful, RoomUpdateMessage Room) : IMessage;

    public readonly record struct RoomUpdateRequestReadyMessage(RoomUpdateMessage Room) : IMessage;

    public readonly record struct RequestedPlayerFloorAdvanceMessage(
        bool IsSuccessful, UserDungeonData? UserDungeon, bool IsChangeFloor, LargeNumber DropCoin) : IMessage;

    public readonly record struct FloorChangeMessage(LargeNumber NowRoom) : IMessage;
    public readonly record struct RoomChangeMessage(LargeNumber NowRoom, bool IsFloorChange) : IMessage;
    public readonly record struct LoadedFloorMessge(
        uint CurrentFloorId, LargeNumber NowRoom, bool IsFloorChange) : IMessage;

    public readonly record struct FloorSceneChangeMessage : IMessage;

    /// <summary>The room can be seen: its first enemy may come.</summary>
    public readonly record struct NextLoadedStageMessage : IMessage;

    /// <param name="ChangeParty">Otherwise only the button is drawn anew.</param>
    public readonly record struct OnPartyChangeMessage(bool ChangeParty, EntityId PartyEntityId) : IMessage;
}
