namespace OSTREL.InGame;

public sealed partial class InGameStageRunner
{
    /// <summary>Tells the server where the party goes from here, with the evidence of the last fight.</summary>
    public static PlayerFloorAdvanceRequest CreatePlayerFloorAdvanceRequestData(
        ReadOnlyWorld world, RoomUpdateMessage cleared)
    {
        var run = Run.Of(world);
        var end = run.Floor.EndRoomTotal;
        var target = LargeNumber.Min(run.RoomTotal + RoomsToMove(cleared), end);
        var (floor, room) = FloorInfoData.CalculateCurrentFloorRoom(target);
        return new()
        {
            CurrentFloor = (int)floor, CurrentRoom = (int)room, EarnedGold = $"{cleared.DropCoin}",
            CurrentEnemyNum = CalculateEnemyCountAfterRoomChange(
                target, end, run.Room.MaxEnemyCount, cleared.IsSplash, cleared.SplashNextEnemyCount,
                world.Entities.First<SplashAttackState>()),
            ValidateData = EvidenceOf(Run.Of(world).LastFight, world),
        };
    }

    static LargeNumber RoomsToMove(RoomUpdateMessage cleared) =>
        cleared.IsTeleport ? cleared.TeleportEffectAndSkipRoom
        : cleared.IsSplash && cleared.SplashRoomCount > 0 ? cleared.SplashRoomCount
        : 1;

    static PlayerFloorAdvanceRequest.Validate EvidenceOf(AdvanceState state, ReadOnlyWorld world)
    {
        var evidence = state.Evidence.Write(world);
        (evidence.IsTeleport, evidence.IsSplash) = (state.IsTeleport, state.IsSplash);
        (evidence.LastBattleMonsterIsBoss, evidence.LastBossBattleStartAt) = (
            state.LastBattleMonsterIsBoss, state.LastBattleStartAt);
        evidence.LastMonsterHp = state.LastMonsterHp.ToString("E");
        return evidence;
    }
}
