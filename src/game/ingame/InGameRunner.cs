using OSTREL.Cache;

namespace OSTREL.InGame;

/// <summary>
/// The root of the dungeon's loop: enters the dungeon, sets up the run, keeps MP and tokens current, and reports the
/// run to the server. All other runners of the scene hear each message after it.
/// </summary>
public sealed partial class InGameRunner : IDisposable
{
    readonly InGameApplication application;
    readonly InGameBattleRender render;
    readonly CancellationTokenSource ending = new();
    readonly Updater updater;

    public InGameRunner(
        IEnumerable<IInGameRunner> children, InGameApplication application, InGameBattleRender render)
    {
        (this.application, this.render) = (application, render);
        updater = Updater.Batch(
        [
            Updater.Init(OnStart), StartUpdater(), PointUpdater(), new RunReport(application).GetUpdater(),
            Updater.CaseOf<SceneChangeMessage>(OnSceneChange),
            .. children.OrderBy(child => child.Order).Select(child => child.GetUpdater()),
        ]);
    }

    public Updater GetUpdater() => updater;

    public async Task<InGameNextSceneType> Run(CancellationToken cancel)
    {
        try
        {
            var world = await GameLoop.Run(updater, cancel);
            return world.Entities.First<NextSceneState>().WithDefault(default).NextSceneType;
        }
        finally
        {
            ending.Cancel();
        }
    }

    public void Dispose() => ending.Cancel();

    Command OnStart(World world)
    {
        world.Set(new Rules());
        return Command.Batch(
            Dispatch.Just<SetupStartMessage>(),
            Dispatch.OnEveryFrame((deltaTime, now) => new UpdateMessage(
                TutorialPopupRunner.IsTimeStopped(now) || InGameEnemyRunner.IsWaitingForPlayer(now) ? 0 : deltaTime)),
            Dispatch.OnEvent(application.ReEnterEvent, _ =>
            {
                CacheManager.Set(CacheKey.InGameStart, new InGameStartCache(false, IsReEnteredDungeon: true));
                return new SceneChangeMessage(InGameNextSceneType.Reload);
            }));
    }

    static Command OnSceneChange(World world, SceneChangeMessage message)
    {
        world.CreateEntity(new NextSceneState(message.NextSceneType));
        // In town the main dungeon counts. What is known of another one is of no use there.
        if (message.NextSceneType == InGameNextSceneType.MintContents
            && InGame.Run.DungeonOf(world) == MasterData.Dungeon.GetMain().Id)
        {
            CacheManager.Set(CacheKey.Rules, Rules.Of(world));
            CacheManager.Set(CacheKey.Mp, InGame.Run.Of(world).Mp);
        }
        world.ExitGameLoop();
        return Command.None;
    }
}
