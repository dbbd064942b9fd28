/*
 * Runs the transfer form, whose whole content is one TransferUIState on a popup entity. GetUpdater
 * registers the two popups and the handlers; a swap, a typed amount or a chosen asset rewrites
 * that state through Change, and Bind redraws the view from it. Choosing an asset goes from the
 * list through the line-up check to OnSelect, and only then into the form. OnConfirm hands the
 * way, asset and amount to TransferConfirmRunner, which carries on from there.
 */
using DRUSK;
using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace OSTREL.SpendingWallet;

/// <summary>
/// The form that moves things between the guild's safe and the wallet: which way, what, and how much.
/// </summary>
public sealed class TransferRunner(PopUpUI ui) : IWalletRunner
{
    /// <param name="Way">Never to somebody else.</param>
    /// <param name="AssetEvent">How often something was chosen, for each time begins with an empty amount.</param>
    /// <param name="Amount">As it was typed.</param>
    public record struct TransferUIState(Way Way, TransferAsset Asset, int AssetEvent, string Amount) : IState;

    /// <summary>
    /// Holds no data. Its presence in the world is what opens the list, and what keeps a second one
    /// from opening.
    /// </summary>
    public record struct TransferAssetUIState : IState;

    /// <param name="IsFromSafe">The player stands before the safe, not before his wallet.</param>
    public readonly record struct OpenTransferUIMessage(bool IsFromSafe) : IMessage;

    public readonly record struct OpenTransferAssetUIMessage : IMessage;
    public readonly record struct TransferUISwapMessage : IMessage;
    public readonly record struct TransferUIAmountChangeMessage(string Amount) : IMessage;
    public readonly record struct TransferUIConfirmMessage : IMessage;
    /// <summary>
    /// The first step after a tap in the list; the form is still unchanged.
    /// </summary>
    public readonly record struct CheckPartyPresetTransferMessage(TransferAsset Asset) : IMessage;
    /// <summary>
    /// The second step, sent at once or after the player has agreed to the line-up warning. This
    /// one changes the form.
    /// </summary>
    public readonly record struct TransferAssetSelectMessage(TransferAsset Asset) : IMessage;

    /// <summary>
    /// A swap also puts the asset back to UT through Choose, because each way has its own list: an
    /// adventurer picked from the safe must not stay chosen once things leave the wallet.
    /// </summary>
    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            PopupRunner.SpawnContent<TransferUIState, TransferUI>(ui, () => new TransferUI(), Bind),
            PopupRunner.SpawnContent<TransferAssetUIState, TransferAssetUI>(
                ui, () => new TransferAssetUI(), BindAssets))),
        Updater.CaseOf<OpenTransferUIMessage>(OnOpen),
        Updater.CaseOf<TransferUISwapMessage>((world, _) => Change(world, (ref form) => form = Choose(
            form with { Way = form.Way == Way.Deposit ? Way.Withdrawal : Way.Deposit },
            TransferAsset.Of(AssetType.UT)))),
        Updater.CaseOf<TransferUIAmountChangeMessage>((world, message) => Change(world, (ref form) =>
            form.Amount = message.Amount)),
        Updater.CaseOf<TransferUIConfirmMessage>(OnConfirm),
        Updater.CaseOf<OpenTransferAssetUIMessage>(OnOpenAssets),
        Updater.CaseOf<CheckPartyPresetTransferMessage>(OnCheckPartyPreset),
        Updater.CaseOf<TransferAssetSelectMessage>(OnSelect));

    /// <summary>
    /// Opens the form, or leads to the wallet account popup when there is no wallet to move things
    /// to or from.
    /// </summary>
    static Command OnOpen(World world, OpenTransferUIMessage message)
    {
        if (!Wallet.HasWallet())
            return Dispatch.Just(_ => new CreateWalletRunner.OpenWalletAccountUIMessage(IsInside: true));
        // One form at a time. A second message leaves the open form as it is, even if it names the
        // other side. A new form starts as a withdrawal only before the safe and with the ledger
        // open, so in Beta it starts as a deposit from either place.
        if (world.Entities.Count<TransferUIState>() == 0)
            world.CreateEntity(
                new PopupRunner.State { TitleName = Text("WALLET_SpendingInfoUI_INTERNALTRANSFER") },
                new TransferUIState(
                    message.IsFromSafe && IsLedgerOpen ? Way.Withdrawal : Way.Deposit, TransferAsset.Of(AssetType.UT),
                    0, ""));
        return Command.None;
    }

    /// <summary>
    /// Redraws when the look changes, not whenever the state does. The look is also built from the
    /// user data, so a new balance reaches the view without any change to the form.
    /// </summary>
    static Command Bind(TransferUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, TransferUI view) =>
        Command.Batch(
            Render.WithEntity<TransferUIState>(entity.Id).OnChanged(
                (form, now) => LookOf(form, DataOf(now)), (look, _, _) => view.Show(look)),
            Dispatch.OnEvent(view.OnSawpButton, _ => new TransferUISwapMessage()),
            Dispatch.OnEvent(view.OnAssetButton, _ => new OpenTransferAssetUIMessage()),
            Dispatch.OnEvent(view.OnAmountChange, (amount, _) => new TransferUIAmountChangeMessage(amount)),
            Dispatch.OnEvent(view.OnConfirmButton, _ => new TransferUIConfirmMessage()));

    /// <summary>
    /// Leaves out the typed amount, so typing does not send the view's own text back to it.
    /// AssetEvent goes along as the choice number, at whose change AmountUI empties its field.
    /// </summary>
    static TransferUI.Look LookOf(TransferUIState form, UserDataState data) => new(
        form.Way, form.Asset, AmountUI.LookOf(form.Way, data, form.Asset.Type, form.AssetEvent), IsLedgerOpen);

    /// <summary>
    /// True in the phases None and After_TGE only. While false, a form does not start as a
    /// withdrawal and the asset list is held to people.
    /// </summary>
    static bool IsLedgerOpen => GameStatus.GetGameFase is GamePhase.None or GamePhase.After_TGE;

    /// <summary>
    /// Copies the form into the message, so the confirmation works with the values of this moment.
    /// The amount goes along as typed text and is not parsed here.
    /// </summary>
    static Command OnConfirm(World world, TransferUIConfirmMessage _)
    {
        if (!world.Entities.First<TransferUIState>().TryGet(out var form))
            return Command.None;
        // During Beta only an asset with an adventurer may go on; a token or a thing ends in a
        // message and the form stays open.
        return GameStatus.GetGameFase == GamePhase.Beta && form.Asset.Adventurer is null
            ? TransferConfirmRunner.Refuse(
                world, "WALLET_SpendingInfoUI_INTERNALTRANSFER", "WALLET_SpendingInfo_BETASELECTASSET")
            : Dispatch.Just(_ => new TransferConfirmRunner.OpenTransferConfirmUIMessage(
                new(form.Way, form.Asset, form.Amount)));
    }

    static Command OnOpenAssets(World world, OpenTransferAssetUIMessage _)
    {
        // Repeated taps on the asset button find the list already there and add no second popup.
        if (world.Entities.Count<TransferAssetUIState>() == 0)
            world.CreateEntity(
                new PopupRunner.State { TitleName = Text("WALLET_PopupMessage_SELECTASSET") },
                new TransferAssetUIState());
        return Command.None;
    }

    static Command BindAssets(
        TransferAssetUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, TransferAssetUI view)
    {
        var data = DataOf(world);
        // The form's way decides the source: a withdrawal lists what lies in the safe, a deposit
        // what lies in the wallet.
        view.Show(world.Entities.First<TransferUIState>().WithDefault(default).Way == Way.Withdrawal
            ? new(WalletAssets.AdventurersInSafe(data), WalletAssets.ThingsInSafe(), null, !IsLedgerOpen)
            : TransferAssetUI.InWallet(data) with { OnlyPeople = !IsLedgerOpen });
        // A choice goes to the line-up check first and not straight into the form.
        return Dispatch.OnEvent(view.OnSelect, (asset, _) => new CheckPartyPresetTransferMessage(asset));
    }

    /// <summary>Whoever goes into the wallet leaves all line-ups, which the player should know.</summary>
    static Command OnCheckPartyPreset(World world, CheckPartyPresetTransferMessage message)
    {
        // All three parts must hold. An adventurer with the id "17" is looked up as 17; an id that
        // is no number counts as being in no line-up and is selected without a question.
        var isInPreset = message.Asset.Type == AssetType.Adventurer
            && uint.TryParse(message.Asset.Id, out var adventurer)
            && PlayerData.UserPartyPresets.IsExistPresetAdventurer(adventurer);
        // Built once for both paths: returned at once when there is nothing to warn about, or
        // given to the popup as what OK does. Cancel leaves the form and the list as they were.
        var select = Dispatch.Just(_ => new TransferAssetSelectMessage(message.Asset));
        if (!isInPreset)
            return select;
        PopupRunner.OpenMessagePopup(
            world, "", Localizer.GetString("INGAME_PartyPresetMarketSellConfirmDialog_TEXT"), Text("COMMON_Common_OK"),
            Text("COMMON_Common_CANCEL"), isClose: true, select);
        return Command.None;
    }

    /// <summary>
    /// Writes the choice into the form and then closes the list as a render step, since popups are
    /// closed through the ui.
    /// </summary>
    Command OnSelect(World world, TransferAssetSelectMessage message)
    {
        Change(world, (ref form) => form = Choose(form, message.Asset));
        return Render.Just(now => PopupRunner.ClosePopupWindow<TransferAssetUIState>(now, ui));
    }

    /// <summary>
    /// The only place where an asset enters an open form, so that asset, counter and amount change
    /// together. An NFT gets "1", as there is no amount to type for it. The counter rises even when
    /// the same asset is chosen again: from 2 to 3, which is enough to empty the field.
    /// </summary>
    static TransferUIState Choose(TransferUIState form, TransferAsset asset) => form with
    {
        Asset = asset, AssetEvent = form.AssetEvent + 1, Amount = asset.IsNft ? "1" : "",
    };

    /// <summary>
    /// Edits the state in place. No command is needed afterwards, for Bind watches the state and
    /// redraws by itself.
    /// </summary>
    static Command Change(World world, StateWriter<TransferUIState> change)
    {
        world.Entities.InspectFirst(change);
        return Command.None;
    }

    static string Text(string label) => LocalLocalizer.Localize(label);
}
