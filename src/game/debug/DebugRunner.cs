using OSTREL.InGame;

namespace OSTREL.DEBUG;

/// <summary>Lets the tools look into the run and change it. They are windows, and no part of its loop.</summary>
public sealed class DebugRunner(InGameApplication application) : IInGameRunner, IDisposable
{
    readonly record struct AskedMessage(Func<World, Command> Question) : IMessage;

    sealed class State
    {
        public DebugRunner? Runner;
    }

    readonly Emitter<Func<World, Command>> questions = new();

    Listenable<Func<World, Command>> OnQuestion => questions;

    static State Now => GameContext.Current.GetOrAdd<State>();

    /// <summary>Whether a run is being played.</summary>
    public static bool IsHere => Now.Runner is not null;

    /// <summary>All others have done their part of the frame.</summary>
    public InGameOrder Order => (InGameOrder)int.MaxValue;

    /// <summary>Asks in the next frame of the run. Without a run nobody is asked.</summary>
    public static void Ask(Action<World> question) => Now.Runner?.questions.Emit(world =>
    {
        question(world);
        return Command.None;
    });

    /// <summary>Tells the run's own runners that something has happened.</summary>
    public static void Send<M>() where M : struct, IMessage => Now.Runner?.questions.Emit(_ => Dispatch.Just<M>());

    /// <summary>The run begins again with what the server knows.</summary>
    public static void EnterAnew() => Now.Runner?.EnterAgain();

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<AskedMessage>((world, message) => message.Question(world)),
        Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate));

    public void Dispose()
    {
        if (Now.Runner == this)
            Now.Runner = null;
    }

    void EnterAgain() => application.EnterAnew();

    static Command OnUpdate(World world, InGameRunner.UpdateMessage _)
    {
        RunValues.Now = RunValues.Of(world);
        return Command.None;
    }

    Command OnStart(World world)
    {
        Now.Runner = this;
        return Dispatch.OnEvent(OnQuestion, (question, _) => new AskedMessage(question));
    }
}
