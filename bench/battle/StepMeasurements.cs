/*
 * Measures the logic of a fight without window, sound or player. Fight builds a world whose party
 * slots are all filled, starts the game loop on a stepped clock and returns an action that plays
 * 30 steps. BattleStep passes that action first to the timer and then to the garbage count, so
 * both look at the same running fight, and divides by 30 to speak of one step. KeepFighting holds
 * the fight in the same state, so that a late step costs what an early one does.
 */
using Loomwork;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Bench;

public static class StepMeasurements
{
    const int StepsPerSecond = 30;

    /// <summary>
    /// A step of the fight when all slots of all parties strike at one boss; the average of a second.
    /// </summary>
    [Measure("battle-step")]
    public static IEnumerable<Figure> BattleStep()
    {
        var second = Fight();
        // Plays 300 seconds to warm up and 300 that count. A median second of 3 ms would be
        // reported as 0.1 ms a step.
        var time = Measure.Time(second, runs: 300);
        yield return time with { Value = time.Value / StepsPerSecond };
        var garbage = Measure.Garbage(second, runs: 60);
        // Without a name of its own this figure would be printed as battle-step too.
        yield return garbage with { Value = garbage.Value / StepsPerSecond, Name = "battle-step-garbage" };
    }

    /// <param name="others">Runners that take part besides those of the fight.</param>
    internal static Action Fight(params IEnumerable<IInGameRunner> others)
    {
        GameContext.Current = new(new Texts());
        MasterContent.Load();
        // Reads the slots from the master tables, so the content has to be loaded before.
        PlayerData.UserDungeonPartySlots.Update(MasterData.PartySlots.GetAll().Select(EverySlot));
        var frames = new Frames();
        // Must be set before the loop starts: what the loop awaits then comes back to these frames
        // and goes on only when somebody steps them.
        SynchronizationContext.SetSynchronizationContext(frames);
        var render = new InGameBattleRender();
        IInGameRunner[] runners =
        [
            new InGamePlayerRunner(new IPlayerDataView.Unseen()), new InGamePartyRunner(), new InGameCharacterRunner(),
            new InGameEnemyRunner(new IEnemyView.Unseen(), render),
            new InGameBattleRunner(new IBattleLog.Unseen(), new IEnemyView.Unseen()),
            new InGameTapRunner(new ITaps.Unseen()),
            new InGameBattleRenderRunner(new ICharacterViews.Unseen(), render),
        ];
        _ = GameLoop.Run(
            Updater.Batch(
            [
                Updater.Init(OnStart), Updater.CaseOf<InGameRunner.UpdateMessage>(KeepFighting),
                .. runners.Concat(others).Select(runner => runner.GetUpdater()),
            ]),
            CancellationToken.None);
        return () =>
        {
            for (var step = 0; step < StepsPerSecond; step++)
                frames.Step();
        };
    }

    /// <summary>A slot with the adventurer who waits for it from the start.</summary>
    internal static UserDungeonPartySlotData EverySlot(PartySlotData slot, int place)
    {
        // Places count from 0 and ids from 1: place 0 becomes slot 1 and takes the first
        // adventurer whose PartySlotId is 1. A slot without such an adventurer throws.
        var id = (uint)place + 1;
        var adventurer = MasterData.CommonAdventurer.GetAll().First(row => row.PartySlotId == id);
        return new()
        {
            Id = id, SlotId = (int)id, Enable = true, Level = "100",
            UserDungeonAdventurer = new()
            {
                Id = id,
                UserAdventurerData = new() { Id = id, Name = adventurer.Name, Adventurer = adventurer.AdventurerData },
            },
        };
    }

    static Command OnStart(World world)
    {
        RunSetup.CreateEntities(world, new UserDungeonData
        {
            Id = 1, DungeonId = 1, CurrentFloor = 1, CurrentRoom = 7, CurrentEnemyNum = 6, Gold = "0",
        });
        return Command.Batch(
            Dispatch.OnEveryFrame((seconds, _) => new InGameRunner.UpdateMessage(seconds)),
            Dispatch.Just<InGameRunner.InitMessage>(), Dispatch.Just<InGameEnemyRunner.EnemyUpdateMessage>());
    }

    /// <summary>A boss who never falls and has all the time in the world.</summary>
    static Command KeepFighting(World world, InGameRunner.UpdateMessage _)
    {
        // Set again with each update message, because the strikes and the passing time would
        // otherwise wear these values down and end the fight during the measurement.
        world.Entities.InspectFirst<InGameBattleRunner.State>(static (ref battle) => battle.IsInProgress = true);
        world.Entities.InspectFirst<EnemyState>(static (ref enemy) => enemy.Hp = enemy.MaxHp = 1e90);
        world.Entities.InspectFirst<InGameEnemyRunner.TimerState>(static (ref timer) => timer.Timer = 30);
        world.Entities.InspectFirst<EnemyAttackState>(static (ref attack) => attack.AttackTimer = 9);
        return Command.None;
    }
}
