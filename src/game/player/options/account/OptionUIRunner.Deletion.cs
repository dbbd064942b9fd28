using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>The owner of an account deletes it, and with it all that this device remembers.</summary>
public sealed partial class OptionUIRunner
{
    public record struct OptionAccountDeleteConfirmUIState : IState;

    /// <param name="CodeSentAt">By the server's clock; nothing before the first code.</param>
    public record struct OptionAccountDeleteUIState(DateTime? CodeSentAt) : IState;

    public readonly record struct OpenAccountDeleteConfirmUIMessage : IMessage;
    public readonly record struct CloseAccountDeleteConfirmUIMessage : IMessage;
    public readonly record struct OpenAccountDeleteUIMessage : IMessage;
    public readonly record struct OnSendDeleteCodeMessage : IMessage;
    public readonly record struct RequestedDeletionCodeMessage(bool IsSuccess, string ErrorCode) : IMessage;
    public readonly record struct OpenAccountLastConfirmUIMessage(string Password, string DeletionCode) : IMessage;
    public readonly record struct AccountDeleteMessage(string Password, string DeletionCode) : IMessage;
    public readonly record struct RequestedDeleteAccountMessage(bool IsSuccess, string ErrorCode) : IMessage;

    Updater DeletionUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Page<OptionAccountDeleteConfirmUIState, OptionAccountDeleteConfirmUI>(() => new(), view =>
                Dispatch.OnEvent(view.ExecuteEvent, _ => new CloseAccountDeleteConfirmUIMessage())),
            PopupRunner.SpawnContent<OptionAccountDeleteUIState, OptionAccountDeleteUI>(
                popups, () => new(), BindDeletion, width: 1160))),
        Opens<OpenAccountDeleteConfirmUIMessage, OptionAccountDeleteConfirmUIState>(
            "INGAME_AccountDeleteConfirmUI_TITLE"),
        Updater.CaseOf<CloseAccountDeleteConfirmUIMessage>((_, _) => Dispatch.FromTask(async (now, cancel) =>
        {
            await PopupRunner.AsyncClosePopupWindow<OptionAccountDeleteConfirmUIState>(now, popups, cancel);
            return new OpenAccountDeleteUIMessage();
        })),
        Opens<OpenAccountDeleteUIMessage, OptionAccountDeleteUIState>("INGAME_AccountDeleteConfirmUI_TITLE"),
        Updater.CaseOf<OnSendDeleteCodeMessage>(OnSendDeleteCode),
        Updater.CaseOf<RequestedDeletionCodeMessage>(OnDeletionCodeSent),
        Updater.CaseOf<OpenAccountLastConfirmUIMessage>(OnLastConfirm),
        Updater.CaseOf<AccountDeleteMessage>(OnDelete),
        Updater.CaseOf<RequestedDeleteAccountMessage>(OnDeleted));

    static Command BindDeletion(
        OptionAccountDeleteUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, OptionAccountDeleteUI view) =>
        Command.Batch(
            Dispatch.OnEvent(view.OnSendCodeButtonButton, _ => new OnSendDeleteCodeMessage()),
            Dispatch.OnEvent(
                view.OnAccountDeleteButton,
                _ => new OpenAccountLastConfirmUIMessage(view.GetPasswordText, view.GetSendCodeText)),
            Render.WithEntity<OptionAccountDeleteUIState>(entity.Id).OnChanged(
                (now, _) => CodeTimer.SecondsLeft(now.CodeSentAt), (seconds, _, _) => view.ShowTimer(seconds)));

    static Command OnSendDeleteCode(World world, OnSendDeleteCodeMessage _) =>
        IsCodeOnItsWay(world, world.Entities.First<OptionAccountDeleteUIState>().WithDefault(default).CodeSentAt)
            ? Command.None
            : Dispatch.FromTask(async (_, cancel) =>
            {
                using var mask = ApiMask.On();
                var result = await ApiList.SendDeletionCode(GameStatus.GetAvailableLanguageCode(), cancel);
                return new RequestedDeletionCodeMessage(result.IsSuccessful, CodeOf(result));
            });

    /// <summary>
    /// A code that an earlier form has asked for still counts, so its owner need not wait for the next.
    /// </summary>
    static Command OnDeletionCodeSent(World world, RequestedDeletionCodeMessage message)
    {
        if (message.IsSuccess || message.ErrorCode == ApiErrors.MULTI_SEND_CODE)
            world.Entities.InspectFirst<OptionAccountDeleteUIState>((ref state) => state.CodeSentAt = GameTimer.Now);
        return message.IsSuccess ? TellOfCode(world) : Command.None;
    }

    static Command OnLastConfirm(World world, OpenAccountLastConfirmUIMessage message)
    {
        PopupRunner.OpenMessagePopup(
            world, Localizer.GetString("INGAME_AccountDeleteConfirmUI_TITLE"),
            Localizer.GetString("INGAME_PopupMessage_ACCOUNTDELETE_LASTCONFIRM_MESSAGE"),
            Localizer.GetString("INGAME_AccountDeleteConfirmUI_TITLE"), LocalLocalizer.Localize("COMMON_Common_CANCEL"),
            isClose: true, isFinal: true,
            OkCommand: Dispatch.Just(_ => new AccountDeleteMessage(message.Password, message.DeletionCode)));
        return Command.None;
    }

    static Command OnDelete(World world, AccountDeleteMessage message) => Dispatch.FromTask(async (_, cancel) =>
    {
        using var mask = ApiMask.On();
        LeavingAccount.Begin();
        var result = await ApiList.DeleteAccount(message.Password, message.DeletionCode, cancel);
        if (result.IsSuccessful)
            ApiList.ForgetListeners(); // the party fights on, and what it asks now is refused and nothing to anybody
        else if (result.Response is ErrorResult) // without an answer nobody knows
            LeavingAccount.Stay();
        return new RequestedDeleteAccountMessage(result.IsSuccessful, CodeOf(result));
    });

    Command OnDeleted(World world, RequestedDeleteAccountMessage message)
    {
        if (!message.IsSuccess)
        {
            if (message.ErrorCode == ApiErrors.INCORRECT_PASSWORD_LIMIT)
            {
                CryptoPrefs.DeleteKey(InGameContents.EMAIL_KEY);
                CryptoPrefs.DeleteKey(InGameContents.PASSWORD_KEY);
            }
            return Command.None;
        }
        EndRun(world);
        GateParty.Forget();
        Letters.PutAway();
        LeavingAccount.Forget();
        PopupRunner.OpenMessagePopup(
            world, "", Localizer.GetString("INGAME_PopupMessage_ACCOUNTDELETE_COMPLETE_MESSAGE"),
            LocalLocalizer.Localize("COMMON_Common_OK"), OkCommand: Dispatch.Just<LogoutMessage>());
        return Command.None;
    }

    static string CodeOf(ApiResult result) => result.IsSuccessful ? "" : result.ToErrorResult().ErrorCode;
}
