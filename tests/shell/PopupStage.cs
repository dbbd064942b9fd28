using Loomwork;

namespace Tests;

/// <summary>Popups alone. Whoever tries them opens them from here, as any runner of the game does.</summary>
sealed class PopupStage : IDisposable
{
    readonly record struct WishMessage(Func<World, Command> Wish) : IMessage;

    readonly SynchronizationContext? outside = SynchronizationContext.Current;
    readonly Frames frames = new();
    readonly Assets assets = new(TestContext.Content);
    readonly PopUpUI ui;
    readonly Emitter<Func<World, Command>> wishes = new();
    readonly Task loop;

    public PopupStage()
    {
        GameContext.Current = TestContext.Create();
        GameContext.Current.Set(Screen = new(assets));
        ui = new(Screen);
        SynchronizationContext.SetSynchronizationContext(frames);
        loop = GameLoop.Run(
            Updater.Batch(
                new PopupRunner(ui).GetUpdater(),
                Updater.Init(_ => Dispatch.OnEvent(
                    (Listenable<Func<World, Command>>)wishes, (wish, _) => new WishMessage(wish))),
                Updater.CaseOf<WishMessage>((world, message) => message.Wish(world))),
            default);
        Step(3);
    }

    public Screen Screen { get; }

    /// <summary>The popups have sent the player back to the start.</summary>
    public bool HasLeft => loop.IsCompleted;

    public void Do(Action<World> open)
    {
        wishes.Emit(world =>
        {
            open(world);
            return Command.None;
        });
        Step(20);
    }

    public void Tap(string nameOrText)
    {
        Screen.Tap(nameOrText);
        Step(20);
    }

    public void Step(int count = 1)
    {
        for (; count > 0; count--)
        {
            frames.Step();
            Screen.Step(Frames.StepSeconds);
        }
    }

    public void Dispose()
    {
        SynchronizationContext.SetSynchronizationContext(outside);
        ui.Dispose();
        Screen.Dispose();
        assets.Dispose();
    }
}
