using DRUSK;
using OSTREL.Title;

namespace OSTREL.SpendingWallet;

/// <summary>
/// Sends letters with codes, and registers the wallet that has signed one. Both new and old wallets come this way.
/// </summary>
public sealed class WalletCodeRunner : IWalletRunner
{
    const int PatientRequests = 3;

    /// <param name="PreregisterAt">When the last letter was asked for, by the server's clock.</param>
    /// <param name="UseTime">How many were asked for.</param>
    record struct CodeState(DateTime? PreregisterAt, int UseTime) : IState;

    public readonly record struct RequestPreregisterMessage : IMessage;
    public readonly record struct RequestedPreregisterMessage : IMessage;

    /// <summary>A code has served, so another one may be needed at once.</summary>
    public readonly record struct ConfirmedMessage : IMessage;

    /// <summary>The server does not take the wallet.</summary>
    public readonly record struct RefusedMessage(string ErrorCode, string ErrorMessage) : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(world =>
        {
            world.CreateEntity(new CodeState());
            return Command.None;
        }),
        Updater.CaseOf<RequestPreregisterMessage>((_, _) => SpendingWalletRunner.Ask(async cancel =>
        {
            await ApiList.WalletPreregister(
                JavaScriptLib.GetDeviceKey(), GameStatus.GetUserAgent(), GameStatus.GetAvailableLanguageCode(),
                GameStatus.GetSystemLanguage(), cancel);
            return Dispatch.Just<RequestedPreregisterMessage>();
        })),
        Updater.CaseOf<RequestedPreregisterMessage>((world, _) =>
        {
            world.Entities.InspectFirst<CodeState>((ref state) => state = new(GameTimer.Now, state.UseTime + 1));
            return Command.None;
        }),
        Updater.CaseOf<ConfirmedMessage>((world, _) =>
        {
            world.Entities.InspectFirst<CodeState>((ref state) =>
                state.PreregisterAt = state.UseTime < PatientRequests ? null : state.PreregisterAt);
            return Command.None;
        }),
        Updater.CaseOf<RefusedMessage>(OnRefused));

    /// <summary>For every form with such a field.</summary>
    public static Command Bind(CodeFieldUI field) => Command.Batch(
        Dispatch.OnEvent(field.OnSendCodeButton, _ => new RequestPreregisterMessage()),
        Render.OnChanged(
            world => world.Entities.First<CodeState>().WithDefault(default) is var state
                ? new CodeFieldUI.Look(
                    CodeTimer.SecondsLeft(state.PreregisterAt), state.UseTime > 0, state.UseTime > PatientRequests)
                : default,
            (look, _, _) => field.Show(look)));

    /// <summary>Goes on if the code is right. Otherwise the player has been told, and tries again.</summary>
    public static Command Confirm(string code, Func<CancellationToken, Task<Command>> next) =>
        SpendingWalletRunner.Ask(async cancel =>
            (await ApiList.WalletRegisterConfirmCode(cancel, code)).IsSuccessful
                ? Command.Batch(Dispatch.Just<ConfirmedMessage>(), await next(cancel))
                : Command.None);

    /// <summary>
    /// The wallet that was here before stays until the server has taken the new one.
    /// </summary>
    /// <param name="next">What follows when all went well.</param>
    public static async Task<Command> Register(
        Secret passcode, Secret phrase, string code, Command next, CancellationToken cancel)
    {
        var (address, signature) = Wallet.PrepareNextWallet(passcode.Read(), phrase.Read(), code);
        var result = await ApiList.WalletRegister(cancel, address, signature);
        if (result.IsSuccessful)
        {
            Wallet.AcceptNextWallet();
            Wallet.ActivateWallet(passcode.Read(), null, Wallet.ITERATION_COUNT_LOWER_LIMIT);
            Letters.PutAway();
            return next;
        }
        // Without an answer nobody knows: both wallets stay, and the next opening finds out. The player has been told.
        if (result.ClientErrorCode == ApiList.ClientErrorCode.HtmlError)
            return Command.None;
        var error = result.ToErrorResult();
        // Nor here: the question goes out twice when an answer is lost, and only the second one was refused.
        if (WalletErrorRunner.EndsSession(error.ErrorCode))
            return Dispatch.Just(_ => new WalletErrorRunner.ErrorHandleMessage(
                new(error, (int)result.ClientErrorCode, IsErrorHandle: false)));
        Wallet.ForgetNextWallet();
        return Dispatch.Just(_ => new RefusedMessage(error.ErrorCode, result.GetErrorContent()));
    }

    static Command OnRefused(World world, RefusedMessage message)
    {
        var label = message.ErrorCode == ApiErrors.WALLET_OF_ANOTHER
            ? "WALLET_PopupMessage_WALLETREGISTERERRORTEXT"
            : $"ERROR_PopupMessage_{message.ErrorCode}";
        var text = LocalLocalizer.Localize(label);
        PopupRunner.OpenMessagePopup(
            world, LocalLocalizer.Localize("WALLET_PopupMessage_WALLETREGISTERERRORTITLE"),
            text == label ? message.ErrorMessage : text, LocalLocalizer.Localize("COMMON_Common_OK"), isClose: true);
        return Command.None;
    }
}
