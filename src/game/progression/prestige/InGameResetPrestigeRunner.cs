namespace OSTREL.InGame;

/// <summary>
/// Begins a dungeon with limited returns anew, with all its returns. From the player's yes on nothing can be bought and
/// nothing is reported: it would tell of a run that is over.
/// </summary>
public sealed class InGameResetPrestigeRunner(
    IStageTransition rooms, PopUpUI popups, InGameApplication application) : IInGameRunner
{
    public record struct ResetPrestigePopupState : IState;

    public readonly record struct GetUserDungeonManagementMessage : IMessage;

    /// <summary>The player thinks about it.</summary>
    public readonly record struct OpenResetPrestigePopupMessage : IMessage;

    /// <summary>The player has decided: everybody leaves.</summary>
    public readonly record struct ExitCharacterMessage : IMessage;

    /// <summary>The room is empty.</summary>
    public readonly record struct ExitDungeonMessage : IMessage;

    public readonly record struct RequestResetPrestigeMessage : IMessage;

    public readonly record struct RequestedResetPrestigeMessage(
        bool IsSucessful, ResetPrestigeResponse? ResetPrestigeResponse) : IMessage;

    public InGameOrder Order => InGameOrder.ResetPrestige;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Dispatch.Just<GetUserDungeonManagementMessage>(),
            PopupRunner.SpawnContent<ResetPrestigePopupState, PopupResetPrestigeUI>(
                popups, () => new PopupResetPrestigeUI(), BindPopup, width: 1040))),
        Updater.CaseOf<GetUserDungeonManagementMessage>((_, _) => Command.FromLoopTask(AskForResets)),
        Updater.CaseOf<OpenResetPrestigePopupMessage>(OnOpenResetPrestigePopup),
        Updater.CaseOf<ExitCharacterMessage>(OnExitCharacter),
        Updater.CaseOf<ExitDungeonMessage>(OnExitDungeon),
        Updater.CaseOf<RequestResetPrestigeMessage>((_, _) => Dispatch.FromTask(Reset)),
        Updater.CaseOf<RequestedResetPrestigeMessage>(OnRequestedResetPrestige));

    static async Task AskForResets(CancellationToken cancel)
    {
        if ((await ApiList.GetUserDungeonManagements(cancel)).Response is GetUserDungeonManagementResponse known)
            PlayerData.UserDungeonManagements.Update(known.UserDungeonManagements);
    }

    static Command OnOpenResetPrestigePopup(World world, OpenResetPrestigePopupMessage _)
    {
        if (world.Entities.Count<ResetPrestigePopupState>() == 0)
            world.CreateEntity(
                new PopupRunner.State { TitleName = Localizer.GetString("INGAME_Common_RESETPRESTIGE") },
                new ResetPrestigePopupState());
        return Command.None;
    }

    Command BindPopup(ResetPrestigePopupState state, ReadOnlyEntity entity, ReadOnlyWorld _, PopupResetPrestigeUI view)
    {
        var id = entity.Id;
        return Dispatch.OnEvent(view.OnClickReset, _ =>
        {
            view.DisableButton();
            popups.Close(id, PopUpUI.CloseType.OK);
            return new ExitCharacterMessage();
        });
    }

    Command OnExitCharacter(World world, ExitCharacterMessage _)
    {
        if (world.Entities.Count<InGamePrestigeRunner.PrestigeReturningState>() > 0)
            return Command.None;
        world.CreateEntity(new InGamePrestigeRunner.PrestigeReturningState(
            "PRESTIGE_RESET_WALK", [.. PartyMembers.Fighters()], HasLeft: false));
        world.Entities.InspectFirst<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = false);
        application.IsUpdateDungeonLocked = true;
        Bgm.FadeOut();
        return Dispatch.FromTask(async (_, _) =>
        {
            await rooms.MoveToPosition(isReturnPos: true).OrWithout();
            return new ExitDungeonMessage();
        });
    }

    static Command OnExitDungeon(World world, ExitDungeonMessage _)
    {
        InGamePrestigeRunner.LeaveRoom(world);
        return Dispatch.Delay(PrestigeReturningUI.Duration, _ => new RequestResetPrestigeMessage());
    }

    static async Task<RequestedResetPrestigeMessage> Reset(ReadOnlyWorld world, CancellationToken cancel)
    {
        // The player has started over, and may be back in this run already.
        if (world.HasEnded)
            return default;
        var run = Run.Of(world).Id;
        await WebRequest.Instance.AllAnswered(cancel);
        var reply = (await ApiList.ResetPrestige(run, cancel)).Response as ResetPrestigeResponse;
        return new(reply is not null, reply);
    }

    /// <summary>Whatever has come of it, the dungeon as the server knows it is the one to go on in.</summary>
    static Command OnRequestedResetPrestige(World world, RequestedResetPrestigeMessage message)
    {
        if (message.ResetPrestigeResponse is { } reply)
            PlayerData.UserDungeonManagements.UpdateData(reply.UserDungeonManagement);
        world.CreateEntity(new InGamePrestigeRunner.UnknownRunState());
        return Command.None;
    }
}
