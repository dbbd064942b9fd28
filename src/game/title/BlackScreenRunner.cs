namespace OSTREL.Title;

/// <summary>
/// The title fades out before its last questions to the server. Should one of them never end, the player is told and
/// can start over.
/// </summary>
public sealed class BlackScreenRunner
{
    /// <summary>More than the longest wait for an answer, so that this is never mere slowness.</summary>
    const float SecondsUntilHelp = 40;

    record struct State(float Seconds) : IState;
    readonly record struct TickMessage(float DeltaTime) : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<TickMessage>(OnTick));

    static Command OnStart(World world)
    {
        world.CreateEntity(new State());
        return Dispatch.OnEveryFrame((deltaTime, _) => new TickMessage(deltaTime));
    }

    static Command OnTick(World world, TickMessage message)
    {
        var seconds = ScreenManager.IsLoaded()
            ? 0
            : world.Entities.First<State>().WithDefault(default).Seconds + message.DeltaTime;
        if (seconds >= SecondsUntilHelp)
        {
            seconds = 0;
            Log.Error("The title has waited too long for the game to start.");
            ScreenManager.SetFadePanel(false);
            PopupRunner.OpenMessagePopup(
                world, LocalLocalizer.Localize("COMMON_Common_ERROR"),
                LocalLocalizer.Localize("COMMON_Common_ERROR_TEXT"), LocalLocalizer.Localize("COMMON_Common_OK"),
                OkCommand: Dispatch.Just(_ => new PopupRunner.ErrorHandleMessage()));
        }
        world.Entities.InspectFirst<State>((ref state) => state.Seconds = seconds);
        return Command.None;
    }
}
