namespace OSTREL.InGame;

/// <summary>What the frame around the fight shows of a run.</summary>
static class StageLooks
{
    /// <summary>Asked in every frame. Nothing before there is a run.</summary>
    public static Maybe<StageLook> Of(ReadOnlyWorld world)
    {
        var entities = world.Entities;
        if (!Run.Find(world).TryGet(out var run))
            return default;

        var (floor, room, total) = (run.Floor, run.Room, run.RoomTotal);
        var place = InGameStageRunner.RoomOf(floor.FloorId, room.RoomIndexInFloor);
        var (other, secondsAsleep) = InGameStageRunner.OtherParty(entities);
        return new StageLook(
            place?.DesignId ?? 0, place?.Pattern ?? "", floor.Floor, room.RoomIndexInFloor,
            EnemiesOf(room, total >= floor.EndRoomTotal, entities),
            total >= floor.EndRoomTotal,
            run.HasReturned && InGameStageRunner.CheckChangeDeepestRoom(
                floor.Floor, room.RoomIndexInFloor, floor.DeepestReachFloor, floor.DeepestReachRoom),
            MasterData.Dungeon.TryGetData(run.DungeonId, out var dungeon) && dungeon.IsEvent,
            other == 0 ? 0 : InGameStageRunner.NumberOfWatchedParty(entities),
            new(
                other, secondsAsleep,
                CanChange: !entities.First<InGameStageRunner.PartyChangeState>().Unwrap(_ => true, false)),
            entities.First<InGameDungeonSwitchRunner.TimerState>().WithDefault(default).Offer);
    }

    static EnemyCountLook EnemiesOf(RoomInfoState room, bool isLastRoom, ReadOnlyEntityCollection entities)
    {
        var shown = room.NowEnemyCount <= room.MaxEnemyCount ? EnemyCountLook.Kind.Count
            : isLastRoom ? EnemyCountLook.Kind.Nothing
            : EnemyCountLook.Kind.Switch;
        return new(
            shown, Math.Min(room.NowEnemyCount, room.MaxEnemyCount), room.MaxEnemyCount, !room.IsSwitchEnemy,
            Run.Of(entities).Enemy.Spawned);
    }
}
