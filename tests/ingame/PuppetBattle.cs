using Loomwork;
using OSTREL.InGame;

namespace Tests;

/// <summary>Stands in for the fight: enemies come when they are due and fall when the test says so.</summary>
public sealed class PuppetBattle(InGameBattleRender render) : IInGameRunner
{
    public static readonly LargeNumber BossGold = 1000;

    public InGameOrder Order => InGameOrder.Enemy;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<InGameRunner.InitMessage>((_, _) =>
        {
            var fighter = EntityId.NewId();
            render.StartLastCharacterSpawnedCheck(fighter);
            render.CheckLastCharacterEntityId(fighter);
            return Command.None;
        }),
        Updater.CaseOf<InGameEnemyRunner.EnemyUpdateMessage>(OnEnemyDue),
        Updater.CaseOf<InGameEnemyRunner.DeathCompulsoryMessage>((world, _) => Die(world, isForced: true)),
        Updater.CaseOf<InGameEnemyRunner.DeadMessage>((world, _) => Die(world, isForced: false)),
        Updater.CaseOf<InGamePlayerRunner.RewardCalculationMessage>(OnReward));

    Command OnEnemyDue(World world, InGameEnemyRunner.EnemyUpdateMessage _)
    {
        var room = world.Entities.First<RoomInfoState>().WithDefault(default);
        var isBoss = room.NowEnemyCount > room.MaxEnemyCount && !room.IsSwitchEnemy;
        if (isBoss)
            world.Entities.InspectFirst<InGameBattleRunner.State>((ref battle) => battle.BossBattlePossible = true);
        world.Entities.InspectFirst<InGameEnemyRunner.TimerState>((ref timer) => timer.TimeOver = false);
        world.Entities.InspectFirst<EnemyState>((ref enemy) => (enemy.IsBoss, enemy.Spawned) = (isBoss, true));
        render.CheckFirstEnemySpawned();
        return Command.None;
    }

    static Command Die(World world, bool isForced)
    {
        var isThere = world.Entities.First<EnemyState>().WithDefault(default).Spawned;
        world.Entities.InspectFirst<EnemyState>((ref enemy) => enemy.Spawned = false);
        return isThere ? Dispatch.Just(_ => new InGameEnemyRunner.DiedMessage(isForced)) : Command.None;
    }

    static Command OnReward(World world, InGamePlayerRunner.RewardCalculationMessage message)
    {
        if (message.IsDeadBoss)
            return Dispatch.Just(_ => new InGameStageRunner.RoomUpdateMessage { DropCoin = BossGold });
        world.Entities.InspectFirst<PlayerState>(
            (ref player) => player.Coin = player.Coin.WithAdded(1, CoinChangeReason.EnemyDefeat));
        return message.IsEnemyLoop
            ? Dispatch.Just(_ => new InGameStageRunner.LoopEnemyNumUpdateMessage())
            : Dispatch.Just(_ => new InGameStageRunner.EnemyNumUpdateMessage());
    }
}
