/*
 * Takes a filled-in transfer from its price to the move itself, as a chain of messages. OnConfirm
 * works out the fee and, for a deposit, fetches the transaction to sign; OnPriced puts both into a
 * TransferConfirmUIState on a new popup, which BindConfirm draws. The confirm button then leads
 * through the balance check and the passcode to OnRequest, which makes the move and reports to
 * OnRequested. The later handlers look up the form and the confirmation in the world again, and
 * end the chain quietly when one of them is gone.
 */
using DRUSK;
using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace OSTREL.SpendingWallet;

/// <summary>From the filled-in form to the move itself.</summary>
public sealed partial class TransferRunner
{
    public readonly record struct OpenTransferConfirmUIMessage : IMessage;
    /// <summary>
    /// Prepared is the unsigned transaction of a deposit. A withdrawal carries "" there, for
    /// OnRequest does not read it on that way.
    /// </summary>
    public readonly record struct PricedMessage(decimal Fee, string Prepared) : IMessage;
    public readonly record struct TransferCheckOwnAmountMessage : IMessage;
    /// <summary>
    /// Goes out from the callback handed to the passcode popup, so the balance check has passed by
    /// then.
    /// </summary>
    public readonly record struct TransferConfirmUIRequestMessage : IMessage;
    public readonly record struct TransferConfirmUIRequestedMessage(bool IsSuccess) : IMessage;

    Updater ConfirmUpdater() => Updater.Batch(
        Updater.CaseOf<OpenTransferConfirmUIMessage>(OnConfirm),
        Updater.CaseOf<PricedMessage>(OnPriced),
        Updater.CaseOf<TransferCheckOwnAmountMessage>(OnCheckOwnAmount),
        Updater.CaseOf<TransferConfirmUIRequestMessage>(OnRequest),
        Updater.CaseOf<TransferConfirmUIRequestedMessage>(OnRequested));

    /// <summary>
    /// Checks the form before anything is priced. A refusal returns Command.None, so no
    /// PricedMessage follows and no confirmation opens.
    /// </summary>
    static Command OnConfirm(World world, OpenTransferConfirmUIMessage _)
    {
        if (!world.Entities.First<TransferUIState>().TryGet(out var form))
            return Command.None;
        var amount = SpendingWalletContents.ReadAmount(form.Amount);
        // Stands before the amount check, so during Beta a token with no amount typed is refused
        // for the asset, not for the amount.
        if (GameStatus.GetGameFase == GamePhase.Beta && !IsAdventurer(form.Asset))
            return Refuse(world, "WALLET_SpendingInfoUI_INTERNALTRANSFER", "WALLET_SpendingInfo_BETASELECTASSET");
        if (amount == 0)
            return Refuse(world, "WALLET_SpendingInfoUI_INTERNALTRANSFER", "WALLET_Common_INPUTAMOUNTERROR");
        // A withdrawal's fee is calculated here from type and amount, so its price is ready at
        // once. A deposit needs a wallet proof and then an answer from the server before it has
        // one.
        return form.IsWithdrawal
            ? Dispatch.Just(_ => new PricedMessage(SpendingWalletContents.WithdrawalFee(form.Asset.Type, amount), ""))
            : Ask(async cancel =>
            {
                // The proof has already reported its own failure, so the chain just ends and the
                // form stays open.
                if (await WalletProof.Get(cancel) is not { } proof)
                    return Command.None;
                var result = await ApiList.BCGDepositReady(cancel, new()
                {
                    AssetName = form.Asset.AssetName, Balance = SpendingWalletContents.Write(amount),
                    TokenId = form.Asset.Id, WalletProofKey = proof.Key, WalletProofKeySignature = proof.Signature,
                });
                if (result.Response is not BCGDepositReadyResponse ready)
                    return Command.None;
                // The fee is read out of the same transaction that travels on in the message and
                // is signed later, so the price shown belongs to what is sent.
                var fee = SpendingWalletContents.ReadAmount(Wallet.GetMaxGasPrice(ready.UnsignedRawTx));
                return Dispatch.Just(_ => new PricedMessage(fee, ready.UnsignedRawTx));
            });
    }

    /// <summary>
    /// Keeps the fee and the prepared transaction in the popup's own state, from which
    /// OnCheckOwnAmount and OnRequest take them after the player agrees.
    /// </summary>
    static Command OnPriced(World world, PricedMessage message)
    {
        world.CreateEntity(
            new PopupRunner.State { TitleName = Text("WALLET_TransferUI_CONFIRMTRANSFER") },
            new TransferConfirmUIState(message.Fee, message.Prepared));
        return Command.None;
    }

    Command BindConfirm(TransferConfirmUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, SummaryUI view)
    {
        var (id, form) = (entity.Id, world.Entities.First<TransferUIState>().WithDefault(default));
        // With no form in the world the default state has a null Asset, whatever its declared type
        // says; nothing can be drawn from it.
        if (form.Asset is null)
            return Command.None;
        var (safe, wallet) = (Text("WALLET_SpendingWalletCanvas_SPENDING"), Text("WALLET_SpendingWalletCanvas_WALLET"));
        view.Show(new(
            form.Asset, form.Amount,
            [
                new(Text("WALLET_Common_FROM"), form.IsWithdrawal ? safe : wallet),
                new(Text("WALLET_Common_TO"), form.IsWithdrawal ? wallet : safe),
                new(
                    Text(form.IsWithdrawal ? "WALLET_Common_Fee" : "WALLET_Common_ESTIMATIONFEE"),
                    WalletTexts.Fee(state.Fee, FeeToken(form))),
            ],
            Text("WALLET_Common_MOVE"), Text("COMMON_Common_CANCEL")));
        // Confirm starts the checks and leaves the popup open behind the passcode. Cancel closes
        // this entity's popup alone, so the form can still be changed.
        return Command.Batch(
            Dispatch.OnEvent(view.OnConfirmButton, _ => new TransferCheckOwnAmountMessage()),
            Render.OnEvent(view.OnCancelButton, _ => ui.Close(id, PopUpUI.CloseType.CANCEL)));
    }

    /// <summary>
    /// Runs when the player agrees, as the fee was not known while the form was being filled in.
    /// </summary>
    static Command OnCheckOwnAmount(World world, TransferCheckOwnAmountMessage _)
    {
        if (!world.Entities.First<TransferUIState>().TryGet(out var form)
            || !world.Entities.First<TransferConfirmUIState>().TryGet(out var confirm))
            return Command.None;
        var (amount, type) = (SpendingWalletContents.ReadAmount(form.Amount), form.Asset.Type);
        // The minimum holds for withdrawals only, and an amount equal to it passes.
        if (form.IsWithdrawal && amount < SpendingWalletContents.WithdrawalMinimum(type))
            return Refuse(
                world, "WALLET_TransferUI_CONFIRMTRANSFER", "WALLET_ExternalTransferUI_WITHDRAWAL_MIN_NUM_FT");

        var data = DataOf(world.Entities.AsReadOnly());
        var feeToken = FeeToken(form);
        // The fee counts together with the amount only when both are in one token. Withdrawing 10
        // UT at a fee of 1 UT needs 11 UT in the safe; depositing 10 UT at a fee of 0.01 MATIC
        // needs 0.01 MATIC and, separately, 10 UT in the wallet. An NFT has no amount to compare,
        // so only its fee must be covered.
        var isCovered = confirm.Fee + (type == feeToken ? amount : 0) <= BalanceOf(form, data, feeToken)
            && (form.Asset.IsNft || amount <= BalanceOf(form, data, type));
        // The request is handed over as a continuation and not sent here, so the move waits for
        // the passcode popup. A refusal names, on a line of its own, the side that the goods would
        // have left.
        return isCovered
            ? Dispatch.Just(_ => new PasscodeRunner.OpenInputPasscodeUIMessage(
                _ => Dispatch.Just<TransferConfirmUIRequestMessage>()))
            : Refuse(world, "WALLET_TransferUI_CONFIRMTRANSFER", "WALLET_INSUFFICIENT_BALANCE", Text(form.IsWithdrawal
                ? "WALLET_SpendingWalletCanvas_SPENDING" : "WALLET_SpendingWalletCanvas_WALLET") + "\n");
    }

    /// <summary>
    /// Reads both states before the asynchronous part begins, which then works on these locals and
    /// does not go back to the world.
    /// </summary>
    static Command OnRequest(World world, TransferConfirmUIRequestMessage _)
    {
        if (!world.Entities.First<TransferUIState>().TryGet(out var form)
            || !world.Entities.First<TransferConfirmUIState>().TryGet(out var confirm))
            return Command.None;
        return Ask(async cancel =>
        {
            // A withdrawal is ordered from the server with a proof. A deposit is signed here by
            // the wallet, and the server receives the signed transaction.
            var isSuccess = form.IsWithdrawal
                ? await Withdraw(form, cancel)
                : (await ApiList.BCGDeposit(cancel, new()
                {
                    AssetName = form.Asset.AssetName, SignedRawTx = Wallet.SignTransaction(confirm.Prepared),
                })).IsSuccessful;
            // The scene below shows them too.
            if (isSuccess && IsAdventurer(form.Asset))
                await PlayerData.UserAdventurer.RequestAllData(cancel);
            // Sent for success and failure alike, and only after the adventurers have been
            // reloaded, so the popups close over fresh data.
            return Dispatch.Just(_ => new TransferConfirmUIRequestedMessage(isSuccess));
        });
    }

    /// <summary>
    /// Fetches a proof of its own, since the one used for pricing belongs to the deposit. An NFT is
    /// named by its kind and id and goes without an amount; a token goes by name and amount.
    /// </summary>
    static async Task<bool> Withdraw(TransferUIState form, CancellationToken cancel)
    {
        // No proof counts as a failed move, so OnRequested leaves the popups alone.
        if (await WalletProof.Get(cancel) is not { } proof)
            return false;
        var result = await (form.Asset.IsNft
            ? ApiList.BCGNFTWithdraw(cancel, new()
            {
                WithdrawType = form.Asset.AssetName, WithdrawTargetId = form.Asset.Id, WalletProofKey = proof.Key,
                WalletProofKeySignature = proof.Signature,
            })
            : ApiList.BCGFTWithdraw(cancel, new()
            {
                AssetName = form.Asset.AssetName, Balance = SpendingWalletContents.ReadAmount(form.Amount),
                WalletProofKey = proof.Key, WalletProofKeySignature = proof.Signature,
            }));
        return result.IsSuccessful;
    }

    /// <summary>The player has been told of a failure, and that message closes the forms.</summary>
    Command OnRequested(World world, TransferConfirmUIRequestedMessage message) => !message.IsSuccess
        ? Command.None
        : Command.Batch(
            Dispatch.Just<GetBCGHistoriesRequest>(),
            Render.Just(now =>
            {
                PopupRunner.ClosePopupWindow<TransferConfirmUIState>(now, ui);
                PopupRunner.ClosePopupWindow<TransferUIState>(now, ui);
                WalletTexts.Say("WALLET_Common_MOVED", "transfer");
            }));

    /// <summary>
    /// The network takes its own coin; the safe takes tokens of the kind that leave it, or UT for the rest.
    /// </summary>
    static AssetType FeeToken(TransferUIState form) =>
        !form.IsWithdrawal ? AssetType.MATIC : form.Asset.IsNft ? AssetType.UT : form.Asset.Type;

    /// <summary>
    /// Goes by the attached adventurer, not by the asset's type.
    /// </summary>
    static bool IsAdventurer(TransferAsset asset) => asset.Adventurer is not null;

    /// <summary>
    /// Returns Command.None so that a handler can give the refusal back as its own result. The
    /// title and text are label keys, but "before" is put in front as it is and must already be
    /// translated.
    /// </summary>
    static Command Refuse(World world, string title, string text, string before = "")
    {
        PopupRunner.OpenMessagePopup(
            world, Text(title), before + Text(text), Text("COMMON_Common_OK"), isClose: true);
        return Command.None;
    }
}
