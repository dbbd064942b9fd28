namespace OSTREL.InGame;

/// <summary>
/// The gold of fallen enemies, with that of all whom leftover damage has taken along and of the rooms that a teleporter
/// skips. A boss's gold is paid when the server has let the party into the next room.
/// </summary>
public sealed partial class InGamePlayerRunner
{
    Command OnRewardCalculation(World world, RewardCalculationMessage message)
    {
        var rules = Rules.Of(world);
        var splash = Run.Of(world).Splash;
        var room = Run.Of(world).RoomTotal;
        var bosses = splash.KillBoss.Count;
        var hasBeatenBoss = splash.IsSplash ? bosses > 0 : message.IsDeadBoss;

        var gold = splash.IsSplash ? GoldOf(rules, splash)
            : message.IsDeadBoss ? OfBoss(rules, room)
            : OfMonster(rules, room);
        var teleported = message.IsDeadBoss || bosses > 0 ? RoomsToTeleport(world) : 0;
        if (teleported > 0)
            gold += rules.TeleportGoldDrop(room, teleported);
        if (hasBeatenBoss && Run.Of(world).Enemy.IsMatch)
            gold += OfBoss(rules, room) * BossFight.Savings;
        var times = rules.JackpotChance() > Dice.Share() ? rules.JackpotGold() : 1;
        gold *= times;
        var jackpot = times > 1 ? Render.Just(_ => view.ShowJackpot(times)) : Command.None;

        if (!hasBeatenBoss)
            return Command.Batch(jackpot, PayNow(world, gold, splash, message.IsEnemyLoop));

        var end = Run.Of(world).Floor.EndRoomTotal;
        var skipped = teleported == 0 ? 0
            : LargeNumber.Min(teleported + (splash.IsSplash ? bosses : 0), end - room);
        var (isSplash, next) = (splash.IsSplash, splash.IsSplash ? splash.NextEnemyCount : 0);
        var shown = teleported > 0 ? (int)skipped : bosses;
        return Command.Batch(
            jackpot,
            shown >= 2 ? Render.Just(_ => view.ShowSkip(shown, isShortCut: teleported > 0)) : Command.None,
            Dispatch.Just(_ => new InGameStageRunner.RoomUpdateMessage(
                IsTeleport: teleported > 0, isSplash, skipped, bosses, next, gold)));
    }

    static Command PayNow(World world, LargeNumber gold, SplashAttackState splash, bool isLoop)
    {
        world.Entities.InspectFirst<PlayerState>(
            (ref player) => player.Coin = player.Coin.WithAdded(gold, CoinChangeReason.EnemyDefeat));
        var (isSplash, next, kills) = (splash.IsSplash, splash.NextEnemyCount, splash.KillEnemy.Values.Sum());
        return isLoop
            ? Dispatch.Just(_ => new InGameStageRunner.LoopEnemyNumUpdateMessage(isSplash, kills))
            : Dispatch.Just(_ => new InGameStageRunner.EnemyNumUpdateMessage(isSplash, isSplash ? next : 0));
    }

    /// <summary>How far the teleporter of this room leads: never beyond the deepest room of the guild.</summary>
    static LargeNumber RoomsToTeleport(World world)
    {
        var teleporter = Run.Of(world).Teleport;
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

    static LargeNumber GoldOf(Rules rules, SplashAttackState splash)
    {
        LargeNumber gold = 0;
        foreach (var (room, kills) in splash.KillEnemy)
            gold += OfMonster(rules, room) * kills;
        foreach (var room in splash.KillBoss)
            gold += OfBoss(rules, room);
        return gold;
    }

    static LargeNumber OfMonster(Rules rules, LargeNumber room) =>
        LargeNumber.Max(rules.MonsterGoldDrop(rules.BaseGoldOf(room)), 1);

    static LargeNumber OfBoss(Rules rules, LargeNumber room) =>
        LargeNumber.Max(rules.NemesisGoldDrop(rules.BaseGoldOf(room)), 1);
}
