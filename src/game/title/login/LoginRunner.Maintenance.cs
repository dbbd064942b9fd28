/*
 * Asks the server about maintenance and runs the notice for it. GetMaintenanceMsg starts the
 * request, MaintenanceCheckMsg turns what GameStatus then holds into a RequestedTokenMsg, and a
 * MaintenanceState entity brings up the notice. Closing the notice asks again from the start,
 * while the skip leaves an entity for IsMaintenanceSkipped to find and goes on to ActivateMsg. If
 * the boot requests had failed, both ways of closing end the game loop instead.
 */
namespace OSTREL.Title;

/// <summary>Whether the guild is open, and what the player reads while it is not.</summary>
public sealed partial class LoginRunner
{
    public record struct MaintenanceState(string MaintenanceText) : IState;

    /// <summary>Somebody knew the hidden way past the notice. The server still has the last word.</summary>
    public record struct MaintenanceSkipStateData(bool IsSkip) : IState;

    public readonly record struct GetMaintenanceMsg : IMessage;
    public readonly record struct MaintenanceCheckMsg : IMessage;
    public readonly record struct MaintenanceDeleteToGetDataMsg(bool IsMaintenanceSkip) : IMessage;
    public readonly record struct MaintenanceExitGameLoopMessage : IMessage;

    Updater MaintenanceUpdater() => Updater.Batch(
        Updater.CaseOf<GetMaintenanceMsg>((_, _) => AskForMaintenance()),
        Updater.CaseOf<MaintenanceCheckMsg>((_, _) => Dispatch.Just(_ => CheckMaintenance())),
        Updater.CaseOf<MaintenanceDeleteToGetDataMsg>(OnMaintenanceClosed),
        Updater.CaseOf<MaintenanceExitGameLoopMessage>(OnMaintenanceExit),
        Updater.FromCommand(PopupRunner.SpawnContent<MaintenanceState, MaintenanceUI>(
            ui, () => new MaintenanceUI(), BindMaintenance, _ => false, width: 1160)));

    /// <summary>
    /// Where nobody has skipped there is no such entity, and the default gives false.
    /// </summary>
    static bool IsMaintenanceSkipped(World world) =>
        world.Entities.First<MaintenanceSkipStateData>().WithDefault(default).IsSkip;

    static Command AskForMaintenance() => Dispatch.FromTask(async (_, cancel) =>
    {
        using var mask = ApiMask.On();
        // The result is not looked at, not even a failure: CheckMaintenance goes by GameStatus
        // alone.
        await ApiList.MaintenanceGameStatus(cancel, isErrorCheck: false);
        return new MaintenanceCheckMsg();
    });

    static RequestedTokenMsg CheckMaintenance()
    {
        var (title, text) = MaintenanceNotice.Current();
        // Without maintenance data the answer is false, so the game counts as open.
        return new(GameStatus.GetMaintenanceData.Unwrap(window => window.IsAllMaintenance, false), title, text);
    }

    static Command BindMaintenance(
        MaintenanceState state, ReadOnlyEntity entity, ReadOnlyWorld world, MaintenanceUI view)
    {
        view.SetText(state.MaintenanceText);
        return Command.Batch(
            Dispatch.OnEvent(view.OnclickCloseButton, _ => new MaintenanceDeleteToGetDataMsg(false)),
            Dispatch.OnEvent(view.OnSkip, _ => new MaintenanceDeleteToGetDataMsg(true)));
    }

    static Command OnMaintenanceClosed(World world, MaintenanceDeleteToGetDataMsg message)
    {
        world.Entities.WithAll<MaintenanceState>().ForEachEntity(popup => popup.Destroy());
        if (message.IsMaintenanceSkip)
            world.CreateEntity(new MaintenanceSkipStateData(true));

        // Comes before the choice between skipping and asking again, so it holds for both. The
        // entity of a skip has been created by then.
        if (GameStatus.GetIsBootApiFailed)
            return Dispatch.Just<MaintenanceExitGameLoopMessage>();
        return message.IsMaintenanceSkip ? Dispatch.Just<ActivateMsg>() : Dispatch.Just<GetMaintenanceMsg>();
    }

    /// <summary>What the first questions did not bring is asked for again.</summary>
    static Command OnMaintenanceExit(World world, MaintenanceExitGameLoopMessage _)
    {
        // Cleared before leaving, or closing the next notice would end the loop once more.
        GameStatus.SetIsBootApiFailed(false);
        world.ExitGameLoop();
        return Command.None;
    }
}
