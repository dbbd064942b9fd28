/*
 * Runs the password reset as a chain of messages around one popup, whose state entity holds only
 * the time of the last code. Activation creates that entity, and Bind turns presses in the view
 * into messages. Sending and confirming call the server in tasks, and each task hands its result
 * back as a message, since only the handlers touch the world. A confirmed code closes the popup
 * first; the success notice and the return to the login follow after that.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace OSTREL.Title;

/// <summary>Lets the owner of an address choose a new password, with the code that was sent there.</summary>
public sealed partial class ChangePasswordRunner(PopUpUI ui)
{
    /// <param name="CodeSentAt">By the server's clock; nothing before the first code.</param>
    public record struct ChangePasswordPopState(DateTime? CodeSentAt) : IState;

    public readonly record struct ActiveMsg : IMessage;
    public readonly record struct SendCheck(string Email) : IMessage;
    public readonly record struct RequestSendCheck(bool IsSuccess) : IMessage;
    public readonly record struct ClientConfirmCheck(
        string InputCode, string Password, string PasswordAgain) : IMessage;

    /// <summary>A wrong code leaves the form open, so that it can be mended.</summary>
    /// <param name="Email">Whose password has changed.</param>
    public readonly record struct EditPasswordCheck(bool IsCodeRight, bool IsSuccess, string Email) : IMessage;

    /// <summary>
    /// Carries the result past the closing of the popup, when the form and its state are no longer
    /// there to ask.
    /// </summary>
    public readonly record struct ConfirmErrorCheck(bool IsSuccess, string Email) : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<ChangePasswordPopState, ChangePasswordUI>(
            ui, () => new ChangePasswordUI(), Bind)),
        Updater.CaseOf<ActiveMsg>(OnActivate),
        Updater.CaseOf<SendCheck>(OnSend),
        Updater.CaseOf<RequestSendCheck>(OnSent),
        Updater.CaseOf<ClientConfirmCheck>(OnConfirm),
        Updater.CaseOf<EditPasswordCheck>(OnEdited),
        Updater.CaseOf<ConfirmErrorCheck>(OnClosed));

    /// <summary>Domains with letters of any script will do, as long as they can be written as an address.</summary>
    public static bool IsValidEmail(string email)
    {
        var domain = email.IndexOf('@') + 1;
        try
        {
            // The mapping turns "münchen.de" into "xn--mnchen-3ya.de" before the pattern sees it.
            // Only the domain is converted; the part before the @ is matched as typed.
            return domain > 0 && Address().IsMatch(email[..domain] + new IdnMapping().GetAscii(email[domain..]));
        }
        catch (ArgumentException)
        {
            // GetAscii throws for a domain that it cannot convert, and that counts as an invalid
            // address, not as a failure of the program.
            return false;
        }
    }

    static Command OnActivate(World world, ActiveMsg _)
    {
        // The popup state and the form state have to sit on one entity: Bind finds the window by
        // the same id under which it watches the form state.
        world.CreateEntity(
            new PopupRunner.State { TitleName = Text("TITLE_ChangePasswordUI_TITLE") }, new ChangePasswordPopState());
        return Dispatch.Just(_ => new LoginRunner.InputActiveMessage(false));
    }

    /// <summary>
    /// The lambdas read the view at the moment of the press, so each message carries what the
    /// fields held then. The timer follows CodeSentAt: null gives 0 seconds, and a new time starts
    /// the countdown again.
    /// </summary>
    Command Bind(ChangePasswordPopState state, ReadOnlyEntity entity, ReadOnlyWorld world, ChangePasswordUI view) =>
        Command.Batch(
            Dispatch.OnEvent(view.SendCodeButton, _ => new SendCheck(view.Email)),
            Dispatch.OnEvent(
                view.ConfirmButton, _ => new ClientConfirmCheck(view.InputCodeText, view.Password, view.RePassword)),
            Render.WithEntity<ChangePasswordPopState>(entity.Id).OnChanged(
                (now, _) => CodeTimer.SecondsLeft(now.CodeSentAt), (seconds, _, _) => view.ShowTimer(seconds)),
            // However the form was closed, the one below it comes back.
            ui.FindPopupWindowMap(entity.Id).Unwrap(
                window => Dispatch.OnEvent(window.OnCloseComplete, (_, _) => new LoginRunner.InputActiveMessage(true)),
                Command.None));

    static Command OnSend(World world, SendCheck message)
    {
        // If no form is open the default state has no time, which counts as no wait.
        var sentAt = world.Entities.First<ChangePasswordPopState>().WithDefault(default).CodeSentAt;
        if (!IsValidEmail(message.Email))
            return Tell(world, "COMMON_Common_FAILED", "TITLE_ChangePassword_SENDCODEERROR");
        if (CodeTimer.SecondsLeft(sentAt) > 0)
            return Tell(world, "COMMON_Common_FAILED", "TITLE_Register_MULTISENDCODEERROR");
        // The address and the waiting time are checked before the task starts, so a refused press
        // costs no request.
        return Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            var result = await ApiList.PostResetPassword(
                "", message.Email, GameStatus.GetAvailableLanguageCode(), cancel);
            return new RequestSendCheck(result.IsSuccessful);
        });
    }

    static Command OnSent(World world, RequestSendCheck message)
    {
        // Only a successful send starts the waiting time; after a failure the player may try again
        // at once.
        if (message.IsSuccess)
            world.Entities.InspectFirst<ChangePasswordPopState>((ref state) => state.CodeSentAt = GameTimer.Now);
        return Command.None;
    }

    static Command OnConfirm(World world, ClientConfirmCheck message)
    {
        // Length comes before equality, so a short password that was also repeated wrongly gets
        // only the message about its length.
        if (message.Password.Length < GameStatus.PASSWORD_LIMIT_MIN)
            return Tell(world, "COMMON_Common_ERROR", "TITLE_Register_PASSWORDLETHWORDSERROR");
        if (message.PasswordAgain != message.Password)
            return Tell(world, "COMMON_Common_ERROR", "TITLE_Register_PASSWORDAGAINERROR");
        return Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            // The order is fixed: checking the code yields the reset token, and the change cannot
            // be asked for without it.
            var check = await ApiList.ValidPasswordChange(
                message.InputCode, ApiHelper.HostName + "api/v1/auth/reset_passwords/success", cancel);
            if (check.Response is not ValidPasswordChangeResponse valid)
                return new EditPasswordCheck(false, false, "");
            var result = await ApiList.EditResetPassword(
                message.Password, message.PasswordAgain, valid.ResetToken, cancel);
            // The address comes from the server's answer, not from the form, and is empty if the
            // answer has another type.
            return new EditPasswordCheck(
                true, result.IsSuccessful, (result.Response as EditPasswordResponse)?.Data.Email ?? "");
        });
    }

    /// <summary>The code is used up now, whatever became of the password.</summary>
    static Command OnEdited(World world, EditPasswordCheck message)
    {
        if (!message.IsCodeRight)
            return Command.None;
        Letters.PutAway();
        var popup = world.Entities.FirstEntity<ChangePasswordPopState>().Map(entity => entity.Id);
        // The inner command travels with the close message, so that the result is handled once the
        // window is gone.
        return Dispatch.Just(_ => new PopupRunner.AsyncCloseMessage(
            popup, Dispatch.Just(_ => new ConfirmErrorCheck(message.IsSuccess, message.Email))));
    }

    static Command OnClosed(World world, ConfirmErrorCheck message)
    {
        // The form is closed by now and the password unchanged, so there is no success to announce
        // and no address to hand on.
        if (!message.IsSuccess)
            return Command.None;
        WebRequest.Instance.ResetUserAuth();
        PopupRunner.OpenMessagePopup(
            world, Text("COMMON_Common_SUCCESS"), Text("TITLE_ChangePassword_CHANGESUCCESS"),
            Text("TITLE_PopupMessage_GOTOLOGIN"));
        // The login gets the address whose password has changed and is activated again.
        return Command.Batch(
            Dispatch.Just(_ => new LoginRunner.KnownEmailMessage(message.Email)),
            Dispatch.Just<LoginRunner.ActivateMsg>());
    }

    static Command Tell(World world, string title, string text)
    {
        PopupRunner.OpenMessagePopup(world, Text(title), Text(text), Text("COMMON_Common_OK"));
        return Command.None;
    }

    static string Text(string label) => LocalLocalizer.Localize(label);

    [GeneratedRegex(@"^[^@\s]+@[^@\s]+\.[^@\s]+$")]
    private static partial Regex Address();
}
