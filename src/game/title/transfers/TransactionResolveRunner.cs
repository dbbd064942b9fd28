namespace OSTREL.Title;

/// <summary>
/// Has the server settle what the player has sent from the wallet, and waits for it. Nearly always there is nothing.
/// </summary>
public sealed class TransactionResolveRunner(PopUpUI ui)
{
    /// <summary>After so many requests only the way back is left.</summary>
    const int MostRequests = 3;

    public record struct State(Command SuccessCommand, int Count) : IState;
    public record struct RenderState(bool IsCompleted, int Count) : IState;

    /// <param name="Command">What follows when nothing is open any more.</param>
    public readonly record struct OpenTransactionResolveMessage(Command Command) : IMessage;

    public readonly record struct TransactionResolveRequestMessage : IMessage;
    public readonly record struct TransactionResolveRequestedMessage(
        bool IsSuccess, bool IsHasResolve, string ErrorCode) : IMessage;

    public readonly record struct OnButtonMessage(bool IsCompleted, bool IsToTitle) : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<RenderState, TransactionResolveUI>(
            ui, () => new TransactionResolveUI(), Bind, _ => false, width: 1160)),
        Updater.CaseOf<OpenTransactionResolveMessage>(OnOpen),
        Updater.CaseOf<TransactionResolveRequestMessage>(OnRequest),
        Updater.CaseOf<TransactionResolveRequestedMessage>(OnRequested),
        Updater.CaseOf<OnButtonMessage>(OnButton));

    static Command OnOpen(World world, OpenTransactionResolveMessage message)
    {
        world.CreateEntity(new State(message.Command, 0));
        return Dispatch.Just<TransactionResolveRequestMessage>();
    }

    static Command OnRequest(World world, TransactionResolveRequestMessage _)
    {
        world.Entities.InspectFirst<State>((ref state) => state.Count++);
        return Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            var result = await ApiList.BCGTransactionResolve(cancel);
            return result.Response is BCGTransactionResolveResponse open
                ? new TransactionResolveRequestedMessage(
                    true, open.UserBCGConsumeRewardTransactions.Length + open.UserBCGConsumeTransactions.Length > 0, "")
                : new TransactionResolveRequestedMessage(false, false, result.ToErrorResult().ErrorCode);
        });
    }

    static Command OnRequested(World world, TransactionResolveRequestedMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var state))
            return Command.None;
        if (!message.IsSuccess)
            return Fail(world, message.ErrorCode);
        if (state.Count <= 1 && !message.IsHasResolve)
            return Finish(world, state.SuccessCommand);
        world.CreateEntity(
            new PopupRunner.State { TitleName = "" }, new RenderState(!message.IsHasResolve, state.Count));
        return Command.None;
    }

    static Command Finish(World world, Command next)
    {
        world.Entities.WithAll<State>().ForEachEntity(entity => entity.Destroy());
        return next;
    }

    static Command Fail(World world, string errorCode)
    {
        Log.Info("Transaction Resolve API Failed.");
        if (errorCode == ApiErrors.APP_VENSION)
            PopupRunner.OpenForcedUpdatePopup(world);
        else
            PopupRunner.OpenMessagePopup(
                world, Text("COMMON_Common_ERROR"),
                Text(errorCode == ApiErrors.MASTER_VENSION ? "ERORR_Message_0005" : "TITLE_TRANSACTION_RESOLVE_ERROR"),
                Text("COMMON_Common_OK"), OkCommand: SignInAgain(errorCode));
        return Finish(world, Command.None);
    }

    static Command SignInAgain(string errorCode) => Dispatch.FromTask(async (_, cancel) =>
    {
        if (errorCode != ApiErrors.MASTER_VENSION)
        {
            WebRequest.Instance.ResetUserAuth();
            RememberedSignIn.Forget();
        }
        else if ((await ApiList.GameStatus(cancel, isErrorCheck: true)).Response is GameStatusResponse status)
        {
            GameStatus.ReceiveGameStatusRquest(status);
        }
        return new LoginRunner.ActivateMsg();
    });

    static Command Bind(RenderState state, ReadOnlyEntity entity, ReadOnlyWorld world, TransactionResolveUI view)
    {
        var id = entity.Id;
        var isToTitle = !state.IsCompleted && state.Count > MostRequests;
        view.SetContent(Text(
            state.IsCompleted ? "TITLE_TRANSACTION_RESOLVE_CONTENT_COMPLETED"
            : state.Count < 2 ? "TITLE_TRANSACTION_RESOLVE_CONTENT_1"
            : "TITLE_TRANSACTION_RESOLVE_CONTENT_2"));
        view.SetButtonText(Text(
            isToTitle ? "TITLE_TRANSACTION_RESOLVE_BUTTON_TITLE"
            : !state.IsCompleted && state.Count == MostRequests ? "COMMON_Common_RETRY"
            : "COMMON_Common_OK"));
        view.SetContactButtonActive(!state.IsCompleted);
        return Command.Batch(
            Dispatch.OnEvent(view.OnButton, _ =>
            {
                view.SetButtonActive(false);
                return new PopupRunner.AsyncCloseMessage(
                    id, Dispatch.Just(_ => new OnButtonMessage(state.IsCompleted, isToTitle)));
            }),
            Dispatch.OnEvent(view.OnContactButton, _ => new PopupRunner.OnContactClickedMessage()));
    }

    static Command OnButton(World world, OnButtonMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var state))
            return Command.None;
        return message.IsToTitle ? Finish(world, Dispatch.Just<LoginRunner.ActivateMsg>())
            : message.IsCompleted ? Finish(world, state.SuccessCommand)
            : Dispatch.Just<TransactionResolveRequestMessage>();
    }

    static string Text(string label) => LocalLocalizer.Localize(label);
}
