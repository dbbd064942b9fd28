using Loomwork;
using OSTREL.Api;
using OSTREL.Common;
using OSTREL.Localization;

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

    static bool IsMaintenanceSkipped(World world) =>
        world.Entities.First<MaintenanceSkipStateData>().WithDefault(default).IsSkip;

    static Command AskForMaintenance() => Dispatch.FromTask(async (_, cancel) =>
    {
        using var mask = ApiMask.On();
        await ApiList.MaintenanceGameStatus(cancel, isErrorCheck: false);
        return new MaintenanceCheckMsg();
    });

    static RequestedTokenMsg CheckMaintenance()
    {
        if (!GameStatus.GetMaintenanceData.TryGet(out var window))
            return new(false, "", "");
        var content = window.GetContentData;
        var (title, text) = (content.GetDisplayMode, Localizer.GetLocale()) switch
        {
            (ConvertDateTime.DisplayMode.None, _) => ("", ""),
            (_, Locale.Japanese) => (content.TitleJa, content.TextJa),
            (_, Locale.English) => (content.TitleEn, content.TextEn),
            _ => ("", ""),
        };
        // No format: the text comes from outside and may hold any brace.
        text = text
            .Replace("{0}", Local(window.StartAt), StringComparison.Ordinal)
            .Replace("{1}", Local(window.EndAt), StringComparison.Ordinal);
        return new(window.IsAllMaintenance, title, text);

        string Local(DateTime time) =>
            ConvertDateTime.LocalTimeStringFormat(time.ToLocalTime(), content.GetDisplayMode);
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

        if (GameStatus.GetIsBootApiFailed)
            return Dispatch.Just<MaintenanceExitGameLoopMessage>();
        return message.IsMaintenanceSkip ? Dispatch.Just<ActivateMsg>() : Dispatch.Just<GetMaintenanceMsg>();
    }

    /// <summary>What the first questions did not bring is asked for again.</summary>
    static Command OnMaintenanceExit(World world, MaintenanceExitGameLoopMessage _)
    {
        GameStatus.SetIsBootApiFailed(false);
        world.ExitGameLoop();
        return Command.None;
    }
}
