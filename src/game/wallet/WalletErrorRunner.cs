using DRUSK;
using OSTREL.Title;

namespace OSTREL.SpendingWallet;

/// <summary>Tells the player what the server has refused, and takes up the wallet again where he can go on.</summary>
public sealed class WalletErrorRunner(PopUpUI ui) : IWalletRunner
{
    public readonly record struct ErrorHandleMessage(ApiList.WalletErrorHandleData WalletErrorHandleData) : IMessage;

    /// <summary>Nothing could be signed, and that was not the server's fault.</summary>
    public readonly record struct NotSignedMessage : IMessage;

    readonly record struct DropWalletMessage : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Dispatch.OnLoopEvent(
            ApiList.OnWalletErrorEvent, (error, _) => new ErrorHandleMessage(error))),
        Updater.CaseOf<ErrorHandleMessage>(OnError),
        Updater.CaseOf<NotSignedMessage>(OnNotSigned),
        Updater.CaseOf<DropWalletMessage>((_, _) =>
        {
            if (!Wallet.AcceptNextWallet())
                LastPlayer.ChangesWallet();
            return Dispatch.Just<SpendingWalletRunner.CheckWalletAddressMessage>();
        }));

    /// <summary>The player has to sign in again, and nothing else helps him.</summary>
    public static bool EndsSession(string code) => code is ApiErrors.SIGNED_OUT or ApiErrors.OPEN_ELSEWHERE;

    Command OnError(World world, ErrorHandleMessage message)
    {
        var error = message.WalletErrorHandleData;
        var code = error.ErrorResult.ErrorCode;
        if (EndsSession(code))
        {
            PopupRunner.OpenErrorPopup(world, new(error.ErrorResult, error.ClientErrorCode, IsReturnBoot: true), "");
            return Command.None;
        }
        // Several questions go out at once, and all hear the same: it is said once.
        PopupRunner.OpenMessagePopup(
            world, LocalLocalizer.Localize("COMMON_Common_ERROR"), TextOf(error),
            LocalLocalizer.Localize("COMMON_Common_OK"),
            OkCommand: !error.IsErrorHandle ? null
                : code == ApiErrors.WALLET_UNKNOWN ? CloseAll(Dispatch.Just<DropWalletMessage>())
                : CloseTransfers());
        return Command.None;
    }

    Command OnNotSigned(World world, NotSignedMessage _)
    {
        PopupRunner.OpenMessagePopup(
            world, LocalLocalizer.Localize("COMMON_Common_ERROR"), LocalLocalizer.Localize("WALLET_NOT_SIGNED"),
            LocalLocalizer.Localize("COMMON_Common_OK"), OkCommand: CloseTransfers());
        return Command.None;
    }

    /// <summary>The wallet's own words, the game's usual ones, or at last what the server says.</summary>
    static string TextOf(ApiList.WalletErrorHandleData error)
    {
        foreach (var prefix in (string[])["ERROR_PopupMessage_", "ERORR_Message_"])
        {
            var label = prefix + error.ErrorResult.ErrorCode;
            if (LocalLocalizer.Localize(label) is var text && text != label)
                return text;
        }
        return $"{LocalLocalizer.Localize("COMMON_Common_ERROR_TEXT")}\n\n{error.ErrorResult.Message}\n"
            + $"ErrorCode:{error.ErrorResult.ErrorCode}:{error.ClientErrorCode:D3}";
    }

    Command CloseTransfers() => Render.Just(world => TransferConfirmRunner.CloseAll(world, ui));

    Command CloseAll(Command next) => Dispatch.FromTask(async (now, cancel) =>
    {
        while (ui.LastPopupWindowMap().TryGet(out var last))
        {
            ui.Close(last.Item1, PopUpUI.CloseType.None);
            await Frames.Current.WaitUntil(() => !ui.FindPopupWindowMap(last.Item1).TryGet(out _), cancel);
        }
        return new SpendingWalletRunner.ThenMessage(next);
    });
}
