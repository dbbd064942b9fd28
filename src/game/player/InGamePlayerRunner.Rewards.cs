namespace OSTREL.InGame;

/// <summary>
/// The gold of fallen enemies, with that of all whom leftover damage has taken along and of the rooms that a teleporter
/// skips. A boss's gold is paid when the server has let the party into the next room.
/// </summary>
public sealed partial class InGamePlayerRunner
{
    Command OnRewardCalculation(World world, RewardCalculationMessage message)
    {
        var splash = world.Entities.First<SplashAttackState>().WithDefaultLazy(() => new());
        var room = FloorInfoData.CalculateCurrentRoom(
            world.Entities.First<FloorInfoState>().Unwrap(floor => floor.Floor, 1),
            world.Entities.First<RoomInfoState>().Unwrap(state => state.RoomIndexInFloor, 1));
        var bosses = splash.KillBoss.Count;
        var hasBeatenBoss = splash.IsSplash ? bosses > 0 : message.IsDeadBoss;

        var gold = splash.IsSplash ? GoldOf(splash)
            : message.IsDeadBoss ? OfBoss(room)
            : OfMonster(room);
        var teleported = message.IsDeadBoss || bosses > 0 ? RoomsToTeleport(world) : 0;
        if (teleported > 0)
            gold += LargeNumber.Round((OfMimic(room + teleported) + OfBoss(room + teleported)) * teleported);
        if (LogicCalculations.CalculateJackpotChance() > Dice.Share())
            gold *= LogicCalculations.CalculateJackpotGold();

        if (!hasBeatenBoss)
            return PayNow(world, gold, splash, message.IsEnemyLoop);

        var end = world.Entities.First<FloorInfoState>().WithDefault(default).EndRoomTotal;
        var skipped = teleported == 0 ? 0
            : LargeNumber.Min(teleported + (splash.IsSplash ? bosses : 0), end - room);
        var (isSplash, next) = (splash.IsSplash, splash.IsSplash ? splash.NextEnemyCount : 0);
        var shown = teleported > 0 ? (int)skipped : bosses;
        return Command.Batch(
            shown >= 2 ? Render.Just(_ => view.ShowSkip(shown)) : Command.None,
            Dispatch.Just(_ => new InGameStageRunner.RoomUpdateMessage(
                IsTeleport: teleported > 0, isSplash, skipped, bosses, next, gold)));
    }

    static Command PayNow(World world, LargeNumber gold, SplashAttackState splash, bool isLoop)
    {
        world.Entities.InspectFirst<PlayerState>(
            (ref player) => player.Coin = player.Coin.WithAdded(gold, CoinChangeReason.EnemyDefeat));
        WillReport(world, UpdateDungeonTaskType.UpdateCurrentEnemyNum);
        var (isSplash, next, kills) = (splash.IsSplash, splash.NextEnemyCount, splash.KillEnemy.Values.Sum());
        return isLoop
            ? Dispatch.Just(_ => new InGameStageRunner.LoopEnemyNumUpdateMessage(isSplash, kills))
            : Dispatch.Just(_ => new InGameStageRunner.EnemyNumUpdateMessage(isSplash, isSplash ? next : 0));
    }

    /// <summary>How far the teleporter of this room leads: never beyond the deepest room of the guild.</summary>
    static LargeNumber RoomsToTeleport(World world)
    {
        var teleporter = world.Entities.First<PlayerBuffState>().WithDefault(default).Teleport;
        if (!teleporter.AppearTeleporter)
            return 0;
        LargeNumber rooms = teleporter.TeleportEffect;
        world.Entities.ForEach<FloorInfoState, RoomInfoState>((ref floor, ref room) => rooms = LargeNumber.Min(
            rooms,
            FloorInfoData.CalculateCurrentRoom(floor.DeepestReachFloor, floor.DeepestReachRoom)
                - FloorInfoData.CalculateCurrentRoom(floor.Floor, room.RoomIndexInFloor)));
        if (rooms > 0)
            return rooms;
        world.Entities.ForEach<PlayerBuffState>(
            (ref buff) => buff.Teleport = buff.Teleport with { AppearTeleporter = false });
        return 0;
    }

    static LargeNumber GoldOf(SplashAttackState splash)
    {
        LargeNumber gold = 0;
        foreach (var (room, kills) in splash.KillEnemy)
            gold += OfMonster(room) * kills;
        foreach (var room in splash.KillBoss)
            gold += OfBoss(room);
        return gold;
    }

    static LargeNumber OfMonster(LargeNumber room) =>
        LargeNumber.Max(LogicCalculations.CalculateMonsterGoldDrop(BaseGold(room)), 1);

    static LargeNumber OfBoss(LargeNumber room) =>
        LargeNumber.Max(LogicCalculations.CalculateNemesisGoldDrop(BaseGold(room)), 1);

    static LargeNumber OfMimic(LargeNumber room) => LogicCalculations.CalculateMimicGoldDrop(BaseGold(room));

    static LargeNumber BaseGold(LargeNumber room) =>
        LogicCalculations.CalculateBaseGold(EnemyData.EnemyHPCalculate(room, false), room);
}
