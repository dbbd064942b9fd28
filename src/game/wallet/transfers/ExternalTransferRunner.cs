using DRUSK;
using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace OSTREL.SpendingWallet;

/// <summary>Sends things from the wallet to any address, and shows the own one to others.</summary>
public sealed class ExternalTransferRunner(PopUpUI ui) : IWalletRunner
{
    public record struct ReceiveUIState : IState;
    public record struct ExternalTransferAssetUIState : IState;

    /// <param name="Receiver">The guild behind the address, if the ledger knows one.</param>
    /// <param name="UnsignedRawTx">What the wallet has to sign.</param>
    public record struct ExternalTransferUIState(
        TransferAsset AssetArgs, string Amount, string ToAddress, string Receiver, decimal Fee,
        string UnsignedRawTx) : IState;

    public record struct ExternalTransferConfirmUIState : IState;
    public record struct ExternalTransferCompleteUIState : IState;

    public readonly record struct OpenReceiveUIMessage : IMessage;
    public readonly record struct OpenExternalTransferAssetUIMessage : IMessage;
    public readonly record struct OpenExternalTransferUIMessage(TransferAsset Args) : IMessage;
    public readonly record struct ExTransferUIChangeAmountMessage(string Amount) : IMessage;
    public readonly record struct OpenExternalTransferConfirmReadyMessage(string Address) : IMessage;
    public readonly record struct OpenExternalTransferConfirmUIMessage(
        string Address, string Receiver, decimal Fee, string UnsignedRawTx) : IMessage;

    public readonly record struct ExTransferUIRequestMessage : IMessage;
    public readonly record struct ExTransferUIRequestedMessage : IMessage;
    public readonly record struct ExTransferUICloseMessage : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            PopupRunner.SpawnContent<ReceiveUIState, ReceiveUI>(
                ui, () => new ReceiveUI(Wallet.GetAddress()), (_, _, _, _) => Command.None, width: 1160),
            PopupRunner.SpawnContent<ExternalTransferAssetUIState, TransferAssetUI>(
                ui, () => new TransferAssetUI(), BindAssets),
            PopupRunner.SpawnContent<ExternalTransferUIState, ExternalTransferUI>(
                ui, () => new ExternalTransferUI(), Bind),
            PopupRunner.SpawnContent<ExternalTransferConfirmUIState, SummaryUI>(ui, () => new SummaryUI(), BindConfirm),
            PopupRunner.SpawnContent<ExternalTransferCompleteUIState, SummaryUI>(
                ui, () => new SummaryUI(), BindComplete, _ => false))),
        Updater.CaseOf<OpenReceiveUIMessage>((world, _) => Open<ReceiveUIState>(world, "WALLET_WalletInfoUI_RECEIVE")),
        Updater.CaseOf<OpenExternalTransferAssetUIMessage>((world, _) =>
            Open<ExternalTransferAssetUIState>(world, "WALLET_PopupMessage_ASSETSELECT")),
        Updater.CaseOf<OpenExternalTransferUIMessage>(OnOpen),
        Updater.CaseOf<ExTransferUIChangeAmountMessage>((world, message) => Change(
            world, (ref form) => form.Amount = message.Amount)),
        Updater.CaseOf<OpenExternalTransferConfirmReadyMessage>(OnConfirm),
        Updater.CaseOf<OpenExternalTransferConfirmUIMessage>(OnReady),
        Updater.CaseOf<ExTransferUIRequestMessage>(OnRequest),
        Updater.CaseOf<ExTransferUIRequestedMessage>((world, _) => Command.Batch(
            Open<ExternalTransferCompleteUIState>(world, "WALLET_WalletInfoUI_EXTERNALTRANSFERCOMPLETE"),
            Dispatch.Just<GetBCGHistoriesRequest>())),
        Updater.CaseOf<ExTransferUICloseMessage>((_, _) => Render.Just(now => CloseAll(now, ui))));

    /// <summary>Everything that belongs to sending.</summary>
    public static void CloseAll(ReadOnlyWorld world, PopUpUI ui)
    {
        PopupRunner.ClosePopupWindow<ExternalTransferCompleteUIState>(world, ui);
        PopupRunner.ClosePopupWindow<ExternalTransferConfirmUIState>(world, ui);
        PopupRunner.ClosePopupWindow<ExternalTransferUIState>(world, ui);
        PopupRunner.ClosePopupWindow<ExternalTransferAssetUIState>(world, ui);
    }

    static Command Open<S>(World world, string title) where S : struct, IState
    {
        if (world.Entities.Count<S>() == 0)
            world.CreateEntity(new PopupRunner.State { TitleName = Text(title) }, default(S));
        return Command.None;
    }

    static Command BindAssets(
        ExternalTransferAssetUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, TransferAssetUI view)
    {
        var data = DataOf(world.Entities);
        view.Show(new(
            WalletAssets.AdventurersInWallet(data),
            WalletAssets.ThingsInWallet(data, AssetType.Item, AssetType.ItemBox),
            WalletAssets.ThingsInWallet(data, AssetType.ExchangeTicket)));
        return Dispatch.OnEvent(view.OnSelect, (asset, _) => new OpenExternalTransferUIMessage(asset));
    }

    static Command OnOpen(World world, OpenExternalTransferUIMessage message)
    {
        if (world.Entities.Count<ExternalTransferUIState>() == 0)
            world.CreateEntity(
                new PopupRunner.State { TitleName = Text("WALLET_ExternalTransferUI_TITLE") },
                new ExternalTransferUIState(message.Args, message.Args.IsNft ? "1" : "", "", "", 0, ""));
        return Command.None;
    }

    static Command Bind(
        ExternalTransferUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, ExternalTransferUI view)
    {
        var data = DataOf(world.Entities);
        view.Show(new(
            state.AssetArgs, state.AssetArgs.IsNft ? 1 : data.BCGTokens.GetBalance(state.AssetArgs.Type),
            data.BCGTokens.Neighbours));
        return Command.Batch(
            Dispatch.OnEvent(view.OnAmountChange, (amount, _) => new ExTransferUIChangeAmountMessage(amount)),
            Dispatch.OnEvent(
                view.OnConfirmTrasferButton, (address, _) => new OpenExternalTransferConfirmReadyMessage(address)));
    }

    static Command OnConfirm(World world, OpenExternalTransferConfirmReadyMessage message)
    {
        if (!world.Entities.First<ExternalTransferUIState>().TryGet(out var form))
            return Command.None;
        var (address, amount) = (message.Address.Trim(), SpendingWalletContents.ReadAmount(form.Amount));
        if (Wallet.ValidateAddressFormat(address) == ValidateAddressFormatResult.Invalid)
            return Refuse(world, "WALLET_ExternalTransferUI_TITLE", "WALLET_ExternalTransferUI_INVALIDADDRESSERROR");
        if (address.Equals(Wallet.GetAddress(), StringComparison.OrdinalIgnoreCase))
            return Refuse(world, "WALLET_ExternalTransferUI_TITLE", "WALLET_ExternalTransferUI_OWNADDRESS");
        if (amount == 0)
            return Refuse(world, "WALLET_ExternalTransferUI_TITLE", "WALLET_Common_INPUTAMOUNTERROR");
        return Ask(async cancel =>
        {
            if (await WalletProof.Get(cancel) is not { } proof)
                return Command.None;
            BCGExternalTransferReadyRequest request = form.AssetArgs.IsNft
                ? new BCGExternalTransferReadyNFTRequest { TokenId = form.AssetArgs.Id }
                : new BCGExternalTransferReadyFTRequest { Balance = SpendingWalletContents.Write(amount) };
            var result = await ApiList.BCGExternalTransferReady(cancel, request with
            {
                AssetName = form.AssetArgs.AssetName,
                To = address,
                WalletProofKey = proof.Key,
                WalletProofKeySignature = proof.Signature,
            });
            if (result.Response is not BCGExternalTransferReadyResponse ready)
                return Command.None;
            var fee = SpendingWalletContents.ReadAmount(Wallet.GetMaxGasPrice(ready.UnsignedRawTx));
            return Dispatch.Just(_ => new OpenExternalTransferConfirmUIMessage(
                address, ready.Receiver, fee, ready.UnsignedRawTx));
        });
    }

    static Command OnReady(World world, OpenExternalTransferConfirmUIMessage message)
    {
        Change(world, (ref form) => form = form with
        {
            ToAddress = message.Address,
            Receiver = message.Receiver,
            Fee = message.Fee,
            UnsignedRawTx = message.UnsignedRawTx,
        });
        return Open<ExternalTransferConfirmUIState>(world, "WALLET_ExternalTransferUI_CONFIRMTRANSFER");
    }

    Command BindConfirm(
        ExternalTransferConfirmUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, SummaryUI view)
    {
        var id = entity.Id;
        view.Show(LookOf(world, "WALLET_Common_SEND", "COMMON_Common_CANCEL"));
        return Command.Batch(
            Dispatch.OnEvent(view.OnConfirmButton, _ => new PasscodeRunner.OpenInputPasscodeUIMessage(
                _ => Dispatch.Just<ExTransferUIRequestMessage>())),
            Render.OnEvent(view.OnCancelButton, _ => ui.Close(id, PopUpUI.CloseType.CANCEL)));
    }

    static Command BindComplete(
        ExternalTransferCompleteUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, SummaryUI view)
    {
        view.Show(LookOf(world, "COMMON_Common_OK", "") with { Note = Text("WALLET_SENT_NOTE") });
        return Dispatch.OnEvent(view.OnConfirmButton, _ => new ExTransferUICloseMessage());
    }

    static SummaryUI.Look LookOf(ReadOnlyWorld world, string ok, string cancel)
    {
        var form = world.Entities.First<ExternalTransferUIState>().WithDefault(default);
        return new(
            form.AssetArgs, form.Amount,
            [
                new(Text("WALLET_Common_TO"), form.Receiver == "" ? Text("WALLET_UNKNOWN_GUILD") : form.Receiver),
                new(Text("WALLET_Common_ADDRESS"), WalletTexts.Shorten(form.ToAddress)),
                new(Text("WALLET_Common_ESTIMATIONFEE"), WalletTexts.Fee(form.Fee, AssetType.MATIC)),
            ],
            Text(ok), cancel == "" ? "" : Text(cancel));
    }

    static Command OnRequest(World world, ExTransferUIRequestMessage _)
    {
        if (!world.Entities.First<ExternalTransferUIState>().TryGet(out var form))
            return Command.None;
        var tokens = DataOf(world.Entities.AsReadOnly()).BCGTokens;
        var (amount, type) = (SpendingWalletContents.ReadAmount(form.Amount), form.AssetArgs.Type);
        if (!form.AssetArgs.IsNft && amount > tokens.GetBalance(type))
            return Refuse(world, "WALLET_ExternalTransferUI_CONFIRMTRANSFER", "WALLET_INSUFFICIENT_BALANCE");
        if (form.Fee + (type == AssetType.MATIC ? amount : 0) > tokens.GetBalance(AssetType.MATIC))
            return Refuse(world, "WALLET_ExternalTransferUI_CONFIRMTRANSFER", "WALLET_Common_MATICNOTENOUGH");
        return Ask(async cancel =>
        {
            var result = await ApiList.BCGExternalTransfer(
                cancel, new() { SignedRawTx = Wallet.SignTransaction(form.UnsignedRawTx) });
            return result.IsSuccessful ? Dispatch.Just<ExTransferUIRequestedMessage>() : Command.None;
        });
    }

    static Command Refuse(World world, string title, string text)
    {
        PopupRunner.OpenMessagePopup(world, Text(title), Text(text), Text("COMMON_Common_OK"), isClose: true);
        return Command.None;
    }

    static Command Change(World world, StateWriter<ExternalTransferUIState> change)
    {
        world.Entities.InspectFirst(change);
        return Command.None;
    }

    static UserDataState DataOf(ReadOnlyEntityCollection entities) =>
        entities.First<UserDataState>().WithDefault(UserDataState.Nothing);

    static string Text(string label) => LocalLocalizer.Localize(label);
}
