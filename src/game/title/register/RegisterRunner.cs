/*
 * Runs the sign-up form as a chain of messages: send a code, register with it, record the
 * agreements, close. The popup's state entity keeps only when the last code was sent, and the
 * values typed travel inside the messages. Server calls run in tasks that answer with a result
 * message, and the handlers then change the state or open popups. Recording the agreements waits
 * until the player has confirmed the success notice. When the server reports maintenance, the
 * forms are closed instead.
 */
namespace OSTREL.Title;

/// <summary>Makes an account for an address. Its owner is signed in with it.</summary>
public sealed class RegisterRunner(PopUpUI ui)
{
    /// <param name="CodeSentAt">By the server's clock; nothing before the first code.</param>
    public record struct RegisterPopupState(DateTime? CodeSentAt) : IState;

    public readonly record struct ActivateMsg : IMessage;
    public readonly record struct ButtonEventMsg(RegisterUI.ButtonEventType Type, RegisterUI.Form Form) : IMessage;
    /// <summary>
    /// ErrorCode is empty on success; the handlers look at it only after a failure.
    /// </summary>
    public readonly record struct RequestedPreregisterMsg(bool IsSuccess, string ErrorCode) : IMessage;
    public readonly record struct AssociatedAccountResultMsg(bool IsSuccess, string ErrorCode) : IMessage;
    public readonly record struct GetTermsDataMessage : IMessage;
    public readonly record struct AgreePrivacyPolicyDataMessage(bool IsSuccessful) : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<ActivateMsg>(OnActivate),
        Updater.CaseOf<ButtonEventMsg>(OnButton),
        Updater.CaseOf<RequestedPreregisterMsg>(OnCodeSent),
        Updater.CaseOf<AssociatedAccountResultMsg>(OnSignedUp),
        Updater.CaseOf<GetTermsDataMessage>((_, _) => RecordAgreements()),
        Updater.CaseOf<AgreePrivacyPolicyDataMessage>(OnAgreed),
        Updater.FromCommand(PopupRunner.SpawnContent<RegisterPopupState, RegisterUI>(
            ui, () => new RegisterUI(), Bind)));

    static Command OnActivate(World world, ActivateMsg _)
    {
        // The new state has no CodeSentAt, so a freshly opened form can ask for a code at once.
        world.CreateEntity(
            new PopupRunner.State { TitleName = Text("TITLE_Common_REGISTER") }, new RegisterPopupState());
        return Dispatch.Just(_ => new LoginRunner.InputActiveMessage(false));
    }

    /// <summary>
    /// The form is read once per press, so the checks and the request that follows work on the same
    /// values even if the player types on.
    /// </summary>
    Command Bind(
        RegisterPopupState state, ReadOnlyEntity entity, ReadOnlyWorld world, RegisterUI view) => Command.Batch(
        Dispatch.OnEvent(view.ButtonEvent, (type, _) => new ButtonEventMsg(type, view.Read())),
        Render.WithEntity<RegisterPopupState>(entity.Id).OnChanged(
            (now, _) => CodeTimer.SecondsLeft(now.CodeSentAt), (seconds, _, _) => view.ShowTimer(seconds)),
        // However the form was closed, the one below it comes back.
        ui.FindPopupWindowMap(entity.Id).Unwrap(
            window => Dispatch.OnEvent(window.OnCloseComplete, (_, _) => new LoginRunner.InputActiveMessage(true)),
            Command.None));

    Command OnButton(World world, ButtonEventMsg message)
    {
        switch (message.Type)
        {
            case RegisterUI.ButtonEventType.SendCode:
                var sentAt = world.Entities.First<RegisterPopupState>().WithDefault(default).CodeSentAt;
                // SecondsLeft never falls below 0, so 0 alone means that the wait is over. A
                // missing state also gives 0.
                if (CodeTimer.SecondsLeft(sentAt) == 0)
                    return SendCode(message.Form.Email);
                PopupRunner.OpenMessagePopup(
                    world, Text("COMMON_Common_ERROR"), Text("TITLE_Register_MULTISENDCODEERROR"),
                    Text("COMMON_Common_OK"), isClose: true);
                return Command.None;
            // This case must stand before the plain one below: it takes the press only if Mistake
            // returns a label, and null lets it fall through to SignUp.
            case RegisterUI.ButtonEventType.AssociatedAccount when Mistake(message.Form) is { } mistake:
                PopupRunner.OpenMessagePopup(
                    world, Text("COMMON_Common_ERROR"), Text(mistake), Text("COMMON_Common_CLOSE"));
                return Command.None;
            case RegisterUI.ButtonEventType.AssociatedAccount:
                return SignUp(message.Form);
            case RegisterUI.ButtonEventType.Cancel:
                // Cancelling takes the same way out as a finished sign-up, so the login is
                // activated in both cases.
                return Close();
            default:
                return Command.None;
        }
    }

    /// <summary>The first thing that the player has to mend. The server judges the code.</summary>
    static string? Mistake(RegisterUI.Form form) =>
        form.Email == "" ? "ERORR_Message_0113"
        : form.Password.Length < GameStatus.PASSWORD_LIMIT_MIN ? "TITLE_Register_PASSWORDLETHWORDSERROR"
        : form.Confirm != form.Password ? "TITLE_Register_PASSWORDAGAINERROR"
        : !form.IsAgreeTermsOfService ? "TITLE_Register_AGREETERMSERROR"
        : !form.IsAgreePrivacyPolicy ? "TITLE_Register_AGREEPRIVACYERROR"
        : null;

    /// <summary>
    /// The mask is held until the task ends, also when the call throws, because using disposes it.
    /// </summary>
    static Command SendCode(string email) => Dispatch.FromTask(async (_, cancel) =>
    {
        using var mask = ApiMask.On();
        var result = await ApiList.Preregister(email, GameStatus.GetAvailableLanguageCode(), cancel);
        return new RequestedPreregisterMsg(result.IsSuccessful, CodeOf(result));
    });

    Command OnCodeSent(World world, RequestedPreregisterMsg message)
    {
        if (!message.IsSuccess)
            return AfterFailure(message.ErrorCode);
        // Starts the waiting time, which the watcher in Bind then shows on the send button; a
        // failed send returns earlier and leaves it alone.
        world.Entities.InspectFirst<RegisterPopupState>((ref state) => state.CodeSentAt = GameTimer.Now);
        return PopupRunner.Tell(world, Text("TITLE_ChangePassword_SENDCODESUCCESS"), Text("COMMON_Common_CLOSE"));
    }

    static Command SignUp(RegisterUI.Form form) => Dispatch.FromTask(async (_, cancel) =>
    {
        using var mask = ApiMask.On();
        var result = await ApiList.Register(
            form.Email, form.Password, form.Code, JavaScriptLib.GetDeviceKey(), GameStatus.GetUserAgent(),
            GameStatus.GetSystemLanguage(), cancel);
        // Kept before the result message goes out, so that the account is ready for the title
        // whatever the player does next. A refused sign-up keeps nothing.
        if (result.IsSuccessful)
            NewAccount.Keep(form.Email, form.Password);
        return new AssociatedAccountResultMsg(result.IsSuccessful, CodeOf(result));
    });

    Command OnSignedUp(World world, AssociatedAccountResultMsg message)
    {
        if (!message.IsSuccess)
            return AfterFailure(message.ErrorCode);
        Letters.PutAway();
        // Null brings the countdown to 0: the code has done its work, and no wait should go on
        // behind the notice.
        world.Entities.InspectFirst<RegisterPopupState>((ref state) => state.CodeSentAt = null);
        // The chain pauses here. Only the OK command leads on to the agreements, so without it
        // they would not be recorded and this form would not close by itself.
        PopupRunner.OpenMessagePopup(
            world, Text("COMMON_Common_SUCCESS"), Text("TITLE_Register_REGISTERSUCCESS"),
            Text("TITLE_PopupMessage_GOTOLOGIN"),
            OkCommand: Dispatch.Just<GetTermsDataMessage>());
        return Command.None;
    }

    static Command RecordAgreements() => Dispatch.FromTask(async (_, cancel) =>
    {
        using var mask = ApiMask.On();
        return new AgreePrivacyPolicyDataMessage(await Agreements.Record(cancel));
    });

    /// <summary>
    /// If recording fails the form stays open, although the account exists already and its password
    /// is kept.
    /// </summary>
    Command OnAgreed(World world, AgreePrivacyPolicyDataMessage message) =>
        message.IsSuccessful ? Close() : Command.None;

    /// <summary>
    /// Closing needs the popup UI and so runs as a render command, while the login is activated by
    /// a message.
    /// </summary>
    Command Close() => Command.Batch(
        Render.Just(now => PopupRunner.ClosePopupWindow<RegisterPopupState>(now, ui)),
        Dispatch.Just<LoginRunner.ActivateMsg>());

    /// <summary>
    /// Maintenance concerns more than this form, so the forms are closed and the login is asked to
    /// fetch the notice. Other codes change nothing here, and the form keeps what was typed.
    /// </summary>
    Command AfterFailure(string errorCode) => errorCode == ApiErrors.ALL_MAINTENANCE
        ? LoginRunner.CloseForms(ui, () => new LoginRunner.GetMaintenanceMsg())
        : Command.None;

    /// <summary>
    /// Success is tested first, so that only a failed result is converted to an error.
    /// </summary>
    static string CodeOf(ApiResult result) => result.IsSuccessful ? "" : result.ToErrorResult().ErrorCode;

    static string Text(string label) => LocalLocalizer.Localize(label);
}
