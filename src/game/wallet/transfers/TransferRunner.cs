using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace OSTREL.SpendingWallet;

/// <summary>
/// Moves things between the guild's safe and the wallet: what, how much, what it costs, and the passcode.
/// </summary>
public sealed partial class TransferRunner(PopUpUI ui) : IWalletRunner
{
    /// <param name="IsWithdrawal">Out of the safe into the wallet, instead of the other way.</param>
    /// <param name="Amount">As it was typed.</param>
    public record struct TransferUIState(bool IsWithdrawal, TransferAsset Asset, string Amount) : IState;

    public record struct TransferAssetUIState : IState;

    /// <param name="Prepared">What the wallet has to sign for a deposit.</param>
    public record struct TransferConfirmUIState(decimal Fee, string Prepared) : IState;

    public readonly record struct OpenTransferUIMessage : IMessage;
    public readonly record struct OpenTransferAssetUIMessage : IMessage;
    public readonly record struct TransferUISwapMessage : IMessage;
    public readonly record struct TransferUIAmountChangeMessage(string Amount) : IMessage;
    public readonly record struct CheckPartyPresetTransferMessage(TransferAsset Asset) : IMessage;
    public readonly record struct TransferAssetSelectMessage(TransferAsset Asset) : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            PopupRunner.SpawnContent<TransferUIState, TransferUI>(ui, () => new TransferUI(), Bind),
            PopupRunner.SpawnContent<TransferAssetUIState, TransferAssetUI>(
                ui, () => new TransferAssetUI(), BindAssets),
            PopupRunner.SpawnContent<TransferConfirmUIState, SummaryUI>(ui, () => new SummaryUI(), BindConfirm))),
        Updater.CaseOf<OpenTransferUIMessage>(OnOpen),
        Updater.CaseOf<TransferUISwapMessage>((world, _) => Change(world, (ref form) =>
            form = new(!form.IsWithdrawal, TransferAsset.Of(AssetType.UT), ""))),
        Updater.CaseOf<TransferUIAmountChangeMessage>((world, message) => Change(world, (ref form) =>
            form.Amount = message.Amount)),
        Updater.CaseOf<OpenTransferAssetUIMessage>(OnOpenAssets),
        Updater.CaseOf<CheckPartyPresetTransferMessage>(OnCheckPartyPreset),
        Updater.CaseOf<TransferAssetSelectMessage>(OnSelect),
        ConfirmUpdater());

    /// <summary>Whoever has nothing in his wallet yet wants to bring something there.</summary>
    static Command OnOpen(World world, OpenTransferUIMessage _)
    {
        var tokens = DataOf(world.Entities.AsReadOnly()).BCGTokens;
        if (world.Entities.Count<TransferUIState>() == 0)
            world.CreateEntity(
                new PopupRunner.State { TitleName = Text("WALLET_SpendingInfoUI_INTERNALTRANSFER") },
                new TransferUIState(
                    IsWithdrawal: IsLedgerOpen && tokens.GetBalance(AssetType.UT) == 0
                        && tokens.GetNftsAssetName().Length == 0,
                    TransferAsset.Of(AssetType.UT), ""));
        return Command.None;
    }

    static Command Bind(TransferUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, TransferUI view) =>
        Command.Batch(
            Render.WithEntity<TransferUIState>(entity.Id).OnChanged(
                (form, now) => LookOf(form, DataOf(now.Entities)), (look, _, _) => view.Show(look)),
            Dispatch.OnEvent(view.OnSawpButton, _ => new TransferUISwapMessage()),
            Dispatch.OnEvent(view.OnAssetButton, _ => new OpenTransferAssetUIMessage()),
            Dispatch.OnEvent(view.OnAmountChange, (amount, _) => new TransferUIAmountChangeMessage(amount)),
            Dispatch.OnEvent(view.OnConfirmButton, _ => new OpenTransferConfirmUIMessage()));

    static TransferUI.Look LookOf(TransferUIState form, UserDataState data) => new(
        form.IsWithdrawal, form.Asset, form.Asset.IsNft ? 1 : BalanceOf(form, data, form.Asset.Type),
        form.IsWithdrawal ? SpendingWalletContents.WithdrawalMinimum(form.Asset.Type) : 0, IsLedgerOpen);

    static bool IsLedgerOpen => GameStatus.GetGameFase is GamePhase.None or GamePhase.After_TGE;

    static decimal BalanceOf(TransferUIState form, UserDataState data, AssetType token) =>
        form.IsWithdrawal ? data.BCGPoints.GetBalance(token) : data.BCGTokens.GetBalance(token);

    static Command OnOpenAssets(World world, OpenTransferAssetUIMessage _)
    {
        world.CreateEntity(
            new PopupRunner.State { TitleName = Text("WALLET_PopupMessage_SELECTASSET") }, new TransferAssetUIState());
        return Command.None;
    }

    static Command BindAssets(
        TransferAssetUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, TransferAssetUI view)
    {
        var data = DataOf(world.Entities);
        if (world.Entities.First<TransferUIState>().WithDefault(default).IsWithdrawal)
            view.Show(new(WalletAssets.AdventurersInSafe(data), WalletAssets.ThingsInSafe(), null, !IsLedgerOpen));
        else
            view.Show(new(
                WalletAssets.AdventurersInWallet(data),
                WalletAssets.ThingsInWallet(data, AssetType.Item, AssetType.ItemBox),
                WalletAssets.ThingsInWallet(data, AssetType.ExchangeTicket), !IsLedgerOpen));
        return Dispatch.OnEvent(view.OnSelect, (asset, _) => new CheckPartyPresetTransferMessage(asset));
    }

    /// <summary>Whoever goes into the wallet leaves all line-ups, which the player should know.</summary>
    static Command OnCheckPartyPreset(World world, CheckPartyPresetTransferMessage message)
    {
        var isInPreset = message.Asset.Type == AssetType.Adventurer
            && uint.TryParse(message.Asset.Id, out var adventurer)
            && PlayerData.UserPartyPresets.IsExistPresetAdventurer(adventurer);
        var select = Dispatch.Just(_ => new TransferAssetSelectMessage(message.Asset));
        if (!isInPreset)
            return select;
        PopupRunner.OpenMessagePopup(
            world, "", Localizer.GetString("INGAME_PartyPresetMarketSellConfirmDialog_TEXT"), Text("COMMON_Common_OK"),
            Text("COMMON_Common_CANCEL"), isClose: true, select);
        return Command.None;
    }

    Command OnSelect(World world, TransferAssetSelectMessage message)
    {
        Change(world, (ref form) => (form.Asset, form.Amount) = (message.Asset, message.Asset.IsNft ? "1" : ""));
        return Render.Just(now => PopupRunner.ClosePopupWindow<TransferAssetUIState>(now, ui));
    }

    static Command Change(World world, StateWriter<TransferUIState> change)
    {
        world.Entities.InspectFirst(change);
        return Command.None;
    }

    static UserDataState DataOf(ReadOnlyEntityCollection entities) =>
        entities.First<UserDataState>().WithDefault(UserDataState.Nothing);

    static string Text(string label) => LocalLocalizer.Localize(label);
}
