/*
 * Runs the window with the player's own address and the two forms for sending: first the choice of
 * an asset, then its amount and the receiver's address. Each opening message creates an entity
 * with a state, and the content registered for that state type fills the window. Choosing an asset
 * sends the message that opens the amount form, and confirming there leads to OnConfirm. A valid
 * address that is not the player's own goes on, as a Transfer, to TransferConfirmRunner, which
 * does the pricing and signing.
 */
using DRUSK;
using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace OSTREL.SpendingWallet;

/// <summary>The forms that send things from the wallet to any address, and the own address for others.</summary>
public sealed class ExternalTransferRunner(PopUpUI ui) : IWalletRunner
{
    public record struct ReceiveUIState : IState;
    public record struct ExternalTransferAssetUIState : IState;

    /// <param name="Amount">As it was typed.</param>
    public record struct ExternalTransferUIState(TransferAsset AssetArgs, string Amount) : IState;

    public readonly record struct OpenReceiveUIMessage : IMessage;
    public readonly record struct OpenExternalTransferAssetUIMessage : IMessage;
    /// <summary>
    /// Args also decides the first amount of the form: "1" for an NFT, empty for a token.
    /// </summary>
    public readonly record struct OpenExternalTransferUIMessage(TransferAsset Args) : IMessage;
    /// <summary>
    /// Carries the raw text; it becomes a number only in Transfer.Count.
    /// </summary>
    public readonly record struct ExTransferUIChangeAmountMessage(string Amount) : IMessage;
    /// <summary>
    /// Carries the address alone, because asset and amount are taken from the form's state.
    /// </summary>
    public readonly record struct OpenExternalTransferConfirmReadyMessage(string Address) : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            PopupRunner.SpawnContent<ReceiveUIState, ReceiveUI>(
                ui, () => new ReceiveUI(Wallet.GetAddress()), (_, _, _, _) => Command.None, width: 1160),
            PopupRunner.SpawnContent<ExternalTransferAssetUIState, TransferAssetUI>(
                ui, () => new TransferAssetUI(), (_, _, world, view) =>
                {
                    view.Show(TransferAssetUI.InWallet(DataOf(world)));
                    return Dispatch.OnEvent(view.OnSelect, (asset, _) => new OpenExternalTransferUIMessage(asset));
                }),
            PopupRunner.SpawnContent<ExternalTransferUIState, ExternalTransferUI>(
                ui, () => new ExternalTransferUI(), Bind))),
        Updater.CaseOf<OpenReceiveUIMessage>((world, _) => Open(
            world, "WALLET_WalletInfoUI_RECEIVE", new ReceiveUIState())),
        Updater.CaseOf<OpenExternalTransferAssetUIMessage>((world, _) => Open(
            world, "WALLET_PopupMessage_ASSETSELECT", new ExternalTransferAssetUIState())),
        Updater.CaseOf<OpenExternalTransferUIMessage>((world, message) => Open(
            world, "WALLET_ExternalTransferUI_TITLE",
            new ExternalTransferUIState(message.Args, message.Args.IsNft ? "1" : ""))),
        Updater.CaseOf<ExTransferUIChangeAmountMessage>((world, message) =>
        {
            // OnConfirm reads the amount from the state and not from the view, so what is typed
            // has to be written back here.
            world.Entities.InspectFirst<ExternalTransferUIState>((ref form) => form.Amount = message.Amount);
            return Command.None;
        }),
        Updater.CaseOf<OpenExternalTransferConfirmReadyMessage>(OnConfirm));

    /// <summary>
    /// Allows one window for each state type. While one is open, a second message changes nothing,
    /// so an open amount form keeps its asset.
    /// </summary>
    static Command Open<S>(World world, string title, S state) where S : struct, IState
    {
        if (world.Entities.Count<S>() == 0)
            world.CreateEntity(new PopupRunner.State { TitleName = LocalLocalizer.Localize(title) }, state);
        return Command.None;
    }

    static Command Bind(
        ExternalTransferUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, ExternalTransferUI view)
    {
        var (data, asset) = (DataOf(world), state.AssetArgs);
        view.Show(new(asset, AmountUI.LookOf(Way.Sending, data, asset.Type), data.BCGTokens.Neighbours));
        return Command.Batch(
            Dispatch.OnEvent(view.OnAmountChange, (amount, _) => new ExTransferUIChangeAmountMessage(amount)),
            Dispatch.OnEvent(
                view.OnConfirmTrasferButton, (address, _) => new OpenExternalTransferConfirmReadyMessage(address)));
    }

    static Command OnConfirm(World world, OpenExternalTransferConfirmReadyMessage message)
    {
        // Without an open form there is no asset or amount to send, and the message is dropped.
        if (!world.Entities.First<ExternalTransferUIState>().TryGet(out var form))
            return Command.None;
        // A space pasted along with the address would break the exact length that
        // ValidateAddressFormat demands.
        var address = message.Address.Trim();
        if (Wallet.ValidateAddressFormat(address) == ValidateAddressFormatResult.Invalid)
            return Refuse("WALLET_ExternalTransferUI_INVALIDADDRESSERROR");
        // Case is ignored because the same address may be written with or without checksum
        // capitals. While the wallet is locked its address is empty and equals no valid one. The
        // amount is not checked here; TransferConfirmRunner refuses zero.
        return address.Equals(Wallet.GetAddress(), StringComparison.OrdinalIgnoreCase)
            ? Refuse("WALLET_ExternalTransferUI_OWNADDRESS")
            : Dispatch.Just(_ => new TransferConfirmRunner.OpenTransferConfirmUIMessage(
                new(Way.Sending, form.AssetArgs, form.Amount, address)));

        Command Refuse(string text) => TransferConfirmRunner.Refuse(world, "WALLET_ExternalTransferUI_TITLE", text);
    }
}
