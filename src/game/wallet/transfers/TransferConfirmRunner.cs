/*
 * Takes a Transfer of any Way from its price to the finished move, as a chain of messages.
 * OpenTransferConfirmUIMessage fetches the price, PricedMessage opens the confirmation window, and
 * its button leads through the check of the balance and the passcode to Pay. The window's state
 * holds transfer and price between these steps, so each later handler reads it anew and most of
 * them stop when it is gone. A sending ends in a window of its own, the other ways in a short
 * notice after all forms are closed.
 */
using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace OSTREL.SpendingWallet;

/// <summary>
/// From a filled-in form to the move itself, whichever way it goes: the fee, a last look, the passcode, the signature.
/// </summary>
public sealed class TransferConfirmRunner(PopUpUI ui) : IWalletRunner
{
    /// <param name="Price">What it costs, and what has to be signed for that.</param>
    public record struct TransferConfirmUIState(Transfer Transfer, TransferPrice Price) : IState;

    /// <summary>
    /// Has the same fields as TransferConfirmUIState but must stay a separate type, because windows
    /// are counted, bound and closed by the type of their state.
    /// </summary>
    public record struct ExternalTransferCompleteUIState(Transfer Transfer, TransferPrice Price) : IState;

    public readonly record struct OpenTransferConfirmUIMessage(Transfer Transfer) : IMessage;
    /// <summary>
    /// Brings the transfer along with its price, so the confirmation shows what was priced,
    /// whatever the form holds by then.
    /// </summary>
    public readonly record struct PricedMessage(Transfer Transfer, TransferPrice Price) : IMessage;
    public readonly record struct TransferCheckOwnAmountMessage : IMessage;
    /// <summary>
    /// Sent only by the callback handed to the passcode window; it starts the payment.
    /// </summary>
    public readonly record struct TransferConfirmUIRequestMessage : IMessage;
    /// <summary>
    /// Sent once Pay has succeeded.
    /// </summary>
    public readonly record struct TransferConfirmUIRequestedMessage : IMessage;
    /// <summary>
    /// Comes from the button of the window that reports a finished sending.
    /// </summary>
    public readonly record struct ExTransferUICloseMessage : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            PopupRunner.SpawnContent<TransferConfirmUIState, SummaryUI>(ui, () => new SummaryUI(), BindConfirm),
            PopupRunner.SpawnContent<ExternalTransferCompleteUIState, SummaryUI>(
                ui, () => new SummaryUI(), BindComplete, _ => false))),
        Updater.CaseOf<OpenTransferConfirmUIMessage>(OnConfirm),
        Updater.CaseOf<PricedMessage>(OnPriced),
        Updater.CaseOf<TransferCheckOwnAmountMessage>(OnCheckOwnAmount),
        Updater.CaseOf<TransferConfirmUIRequestMessage>(OnRequest),
        Updater.CaseOf<TransferConfirmUIRequestedMessage>(OnRequested),
        Updater.CaseOf<ExTransferUICloseMessage>((_, _) => Render.Just(now => CloseAll(now, ui))));

    /// <summary>Closes every window in which something is chosen, filled in or confirmed.</summary>
    public static void CloseAll(ReadOnlyWorld world, PopUpUI ui)
    {
        // Windows are found by state type, so a new form in this chain needs its own line here or
        // it stays open after the move.
        PopupRunner.ClosePopupWindow<ExternalTransferCompleteUIState>(world, ui);
        PopupRunner.ClosePopupWindow<TransferConfirmUIState>(world, ui);
        PopupRunner.ClosePopupWindow<TransferRunner.TransferUIState>(world, ui);
        PopupRunner.ClosePopupWindow<TransferRunner.TransferAssetUIState>(world, ui);
        PopupRunner.ClosePopupWindow<ExternalTransferRunner.ExternalTransferUIState>(world, ui);
        PopupRunner.ClosePopupWindow<ExternalTransferRunner.ExternalTransferAssetUIState>(world, ui);
    }

    /// <param name="before">Stands above the text.</param>
    public static Command Refuse(World world, string title, string text, string before = "")
    {
        // Title and text are labels and are localized here, while the part before them must arrive
        // localized. The returned command does nothing, which lets handlers refuse within an
        // expression.
        PopupRunner.OpenMessagePopup(
            world, Text(title), before + Text(text), Text("COMMON_Common_OK"), isClose: true);
        return Command.None;
    }

    /// <summary>
    /// Refuses a zero amount before the server is asked for anything. When no price comes back the
    /// chain ends quietly, since the player has already been told.
    /// </summary>
    static Command OnConfirm(World world, OpenTransferConfirmUIMessage message)
    {
        var transfer = message.Transfer;
        return transfer.Count == 0
            ? Refuse(
                world, transfer.Way == Way.Sending
                    ? "WALLET_ExternalTransferUI_TITLE" : "WALLET_SpendingInfoUI_INTERNALTRANSFER",
                "WALLET_Common_INPUTAMOUNTERROR")
            : Ask(async cancel => await TransferPrice.Get(transfer, cancel) is { } price
                ? Dispatch.Just(_ => new PricedMessage(transfer, price))
                : Command.None);
    }

    static Command OnPriced(World world, PricedMessage message)
    {
        // A second price that arrives while the window is open is dropped, so the fee on view and
        // the draft to be signed stay the pair from the first one.
        if (world.Entities.Count<TransferConfirmUIState>() == 0)
            world.CreateEntity(
                new PopupRunner.State { TitleName = Text(TitleOf(message.Transfer)) },
                new TransferConfirmUIState(message.Transfer, message.Price));
        return Command.None;
    }

    /// <summary>
    /// Fills the summary and adds what only a question needs: a cancel button, and a verb that fits
    /// the direction. The note appears only when the fee is 0.
    /// </summary>
    Command BindConfirm(TransferConfirmUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, SummaryUI view)
    {
        // The handler for cancelling runs later and needs just the id to close this window.
        var id = entity.Id;
        view.Show(LookOf(state.Transfer, state.Price) with
        {
            Ok = Text(state.Transfer.Way == Way.Sending ? "WALLET_Common_SEND" : "WALLET_Common_MOVE"),
            Cancel = Text("COMMON_Common_CANCEL"),
            Note = state.Price.Fee == 0 ? Text("WALLET_FEE_PAID") : "",
        });
        return Command.Batch(
            Dispatch.OnEvent(view.OnConfirmButton, _ => new TransferCheckOwnAmountMessage()),
            Render.OnEvent(view.OnCancelButton, _ => ui.Close(id, PopUpUI.CloseType.CANCEL)));
    }

    /// <summary>
    /// Shows the same lines as the confirmation, but its only button closes the whole chain of
    /// forms.
    /// </summary>
    static Command BindComplete(
        ExternalTransferCompleteUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, SummaryUI view)
    {
        view.Show(LookOf(state.Transfer, state.Price) with
        {
            Ok = Text("COMMON_Common_OK"), Note = Text("WALLET_SENT_NOTE"),
        });
        return Dispatch.OnEvent(view.OnConfirmButton, _ => new ExTransferUICloseMessage());
    }

    /// <summary>
    /// Builds the part that both windows share. The button texts are left empty for the callers to
    /// set through their with expressions.
    /// </summary>
    static SummaryUI.Look LookOf(Transfer transfer, TransferPrice price)
    {
        var (safe, wallet) = (Text("WALLET_SpendingWalletCanvas_SPENDING"), Text("WALLET_SpendingWalletCanvas_WALLET"));
        // The fee is named in FeeToken, which can differ from the asset: a deposit or a sending
        // pays in MATIC, the withdrawal of an NFT in UT.
        var fee = WalletTexts.Fee(price.Fee, transfer.FeeToken);
        (string, string)[] lines = transfer.Way switch
        {
            Way.Withdrawal =>
            [
                (Text("WALLET_Common_FROM"), safe), (Text("WALLET_Common_TO"), wallet),
                (Text("WALLET_Common_Fee"), fee),
            ],
            Way.Deposit =>
            [
                (Text("WALLET_Common_FROM"), wallet), (Text("WALLET_Common_TO"), safe),
                (Text("WALLET_Common_ESTIMATIONFEE"), fee),
            ],
            _ =>
            [
                (Text("WALLET_SEND_TO"), price.Receiver == "" ? Text("WALLET_UNKNOWN_GUILD") : price.Receiver),
                ("", transfer.Address), // it needs the whole line
                (Text("WALLET_Common_ESTIMATIONFEE"), fee),
            ],
        };
        return new(transfer.Asset, transfer.Count, lines, "", "");
    }

    /// <summary>Nobody types his passcode for something that cannot be paid.</summary>
    static Command OnCheckOwnAmount(World world, TransferCheckOwnAmountMessage _)
    {
        // The window may have been closed since the button was pressed.
        if (!world.Entities.First<TransferConfirmUIState>().TryGet(out var confirm))
            return Command.None;
        var transfer = confirm.Transfer;
        // The minimum concerns withdrawals only and comes before the balance, so an amount that is
        // too small is reported as such even if the safe holds less.
        if (transfer.Way == Way.Withdrawal
            && transfer.Count < SpendingWalletContents.WithdrawalMinimum(transfer.Asset.Type))
            return Refuse(world, TitleOf(transfer), "WALLET_ExternalTransferUI_WITHDRAWAL_MIN_NUM_FT");
        // Sending 5 MATIC at a fee of 0.1 from a balance of 5 passes the first test in
        // FindMissing, as 5 is not above 5, but 5.1 exceeds the balance and the label for missing
        // MATIC comes back. For the other ways the name of the safe or wallet stands above the
        // message, to say which side is short.
        return transfer.FindMissing(DataOf(world), confirm.Price.Fee) is { } missing
            ? Refuse(world, TitleOf(transfer), missing, transfer.Way switch
            {
                Way.Withdrawal => Text("WALLET_SpendingWalletCanvas_SPENDING") + "\n",
                Way.Deposit => Text("WALLET_SpendingWalletCanvas_WALLET") + "\n",
                _ => "",
            })
            : Dispatch.Just(_ => new PasscodeRunner.OpenInputPasscodeUIMessage(
                _ => Dispatch.Just<TransferConfirmUIRequestMessage>()));
    }

    /// <summary>Of a failure the player is told by a message that closes the forms.</summary>
    static Command OnRequest(World world, TransferConfirmUIRequestMessage _) =>
        !world.Entities.First<TransferConfirmUIState>().TryGet(out var confirm)
            ? Command.None
            : Ask(async cancel =>
            {
                // Pay signs the draft that was fetched with the price, so the player pays on the
                // terms he confirmed.
                if (!await confirm.Price.Pay(confirm.Transfer, cancel))
                    return Command.None;
                // The scene below shows adventurers, too.
                if (confirm.Transfer.Asset.Adventurer is not null)
                    await PlayerData.UserAdventurer.RequestAllData(cancel);
                return Dispatch.Just<TransferConfirmUIRequestedMessage>();
            });

    /// <summary>
    /// Runs after the move has succeeded, and on both paths asks for the histories again.
    /// </summary>
    Command OnRequested(World world, TransferConfirmUIRequestedMessage _)
    {
        // If the confirmation has gone in the meantime, even a sending takes the lower path and
        // ends with the notice.
        if (world.Entities.First<TransferConfirmUIState>().TryGet(out var confirm)
            && confirm.Transfer.Way == Way.Sending)
        {
            // The forms stay open beneath this window; its button sends ExTransferUICloseMessage,
            // which closes them together with it.
            world.CreateEntity(
                new PopupRunner.State { TitleName = Text("WALLET_WalletInfoUI_EXTERNALTRANSFERCOMPLETE") },
                new ExternalTransferCompleteUIState(confirm.Transfer, confirm.Price));
            return Dispatch.Just<GetBCGHistoriesRequest>();
        }
        return Command.Batch(
            Dispatch.Just<GetBCGHistoriesRequest>(),
            Render.Just(now =>
            {
                // Closing needs the world as it is at rendering, hence the command instead of a
                // direct call.
                CloseAll(now, ui);
                WalletTexts.Say("WALLET_Common_PENDING", "transfer");
            }));
    }

    static string TitleOf(Transfer transfer) => transfer.Way == Way.Sending
        ? "WALLET_ExternalTransferUI_CONFIRMTRANSFER"
        : "WALLET_TransferUI_CONFIRMTRANSFER";

    static string Text(string label) => LocalLocalizer.Localize(label);
}
