namespace OSTREL.InGame;

/// <summary>Buys one more return to town for UT.</summary>
public sealed class InGamePrestigeRestoreRunner(PopUpUI popups) : IInGameRunner
{
    public record struct RestoreConfirmPopupState : IState;

    /// <summary>The player thinks about it.</summary>
    public readonly record struct OpenRestoreConfirmPopupMessage : IMessage;

    public readonly record struct RequestRestoreMessage : IMessage;
    public readonly record struct RequestedRestoreMessage(
        bool IsSucessful, RestorePrestigeNumResponse? Response) : IMessage;

    public InGameOrder Order => InGameOrder.PrestigeRestore;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<RestoreConfirmPopupState, PopupPrestigeRestoreUI>(
            popups, () => new PopupPrestigeRestoreUI(), BindPopup, width: 1040)),
        Updater.CaseOf<OpenRestoreConfirmPopupMessage>(OnOpenRestoreConfirmPopup),
        Updater.CaseOf<RequestRestoreMessage>((_, _) => Dispatch.FromTask(Restore)),
        Updater.CaseOf<RequestedRestoreMessage>(OnRequestedRestore));

    static Command OnOpenRestoreConfirmPopup(World world, OpenRestoreConfirmPopupMessage _)
    {
        if (world.Entities.Count<RestoreConfirmPopupState>() == 0)
            world.CreateEntity(new PopupRunner.State { TitleName = "" }, new RestoreConfirmPopupState());
        return Command.None;
    }

    Command BindPopup(
        RestoreConfirmPopupState state, ReadOnlyEntity entity, ReadOnlyWorld world, PopupPrestigeRestoreUI view)
    {
        var id = entity.Id;
        if (Journey.Of(world).TryGet(out var journey))
            view.Setup(
                journey.Dungeon.PrestigeRestoreTokenCost, world.Entities.First<UserState>().Unwrap(user => user.Ut, 0));
        return Command.Batch(
            Dispatch.OnEvent(view.OnClickRestore, _ =>
            {
                popups.Close(id, PopUpUI.CloseType.OK);
                return new RequestRestoreMessage();
            }),
            Render.OnEvent(view.OnClickCancel, _ => popups.Close(id, PopUpUI.CloseType.CANCEL)));
    }

    static async Task<RequestedRestoreMessage> Restore(ReadOnlyWorld world, CancellationToken cancel)
    {
        var run = Run.Of(world).Id;
        using var mask = ApiMask.On();
        var reply = (await ApiList.RestorePrestigeNum(run, cancel)).Response as RestorePrestigeNumResponse;
        return new(reply is not null, reply);
    }

    static Command OnRequestedRestore(World world, RequestedRestoreMessage message)
    {
        if (message.Response is not { } reply)
            return Command.None;
        PlayerData.UserDungeon.UpdateData(reply.UserDungeon);
        // Only the returns have changed. The floor may be another one since the server has answered.
        world.Entities.InspectFirst<FloorInfoState>((ref floor) =>
            (floor.RecoverdPrestigeNum, floor.PrestigeRestoreNum) = (
                reply.UserDungeon.RecoveredPrestigeNum, reply.UserDungeon.PrestigeRestoreNum));
        PopupRunner.OpenMessagePopup(
            world, "",
            Localizer.GetStringFormat(
                "INGAME_PopupPrestigeRestoreResult_MESSAGE", reply.UserDungeon.RecoveredPrestigeNum),
            Localizer.GetString("COMMON_Common_CLOSE"), isClose: true);
        return Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.RestorePrestigeNum));
    }
}
