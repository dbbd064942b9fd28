/*
 * Drives the account settings as a chain of messages, where each window is an entity carrying a
 * PopupRunner.State and its own state record. GetUpdater binds the views to those records and
 * turns their buttons into messages. The words are reached through a warning and then the passcode
 * window, whose result travels on in OpenSeedPhraseUIMessage. Removal goes from the reset window
 * through a final question to OnRemoved, which deletes the wallet, and ends in CloseAll, which
 * leads to the import form. Without a wallet the settings give way to the window for making one.
 */
using DRUSK;

namespace OSTREL.SpendingWallet;

/// <summary>
/// Shows the twelve words again, and removes the wallet from this device for whoever forgot its passcode.
/// </summary>
public sealed class AccountSettingRunner(PopUpUI ui) : IWalletRunner
{
    public record struct AccountSettingUIState : IState;
    public record struct SeedPhraseUIState(Secret Phrase) : IState;

    /// <param name="ShowSeedPhraseButton">Whoever forgot the passcode cannot see the words.</param>
    public record struct ResetPasscodeUIState(bool ShowSeedPhraseButton) : IState;

    public readonly record struct OpenAccountSettingUIMessage : IMessage;
    public readonly record struct OpenSeedPharseWarningMessage : IMessage;
    public readonly record struct OpenSeedPhraseUIMessage(Secret Passcode) : IMessage;
    /// <summary>
    /// The settings window sends true here; the flag passes unchanged through ResetPasscodeUIState
    /// to SetSeedPhraseActive.
    /// </summary>
    public readonly record struct OpenResetPasscodeUIMessage(bool ShowSeedPhraseButton) : IMessage;
    public readonly record struct WalletRemoveMessage : IMessage;
    public readonly record struct WalletRemovedMessage : IMessage;
    public readonly record struct CloseAccountSettingMessage : IMessage;

    /// <summary>
    /// The restore button uses the passcode window purely as a gate: the callback drops the
    /// passcode it gets and opens the restore form. The form is told not to ask for the wallet
    /// again when it closes.
    /// </summary>
    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            PopupRunner.SpawnContent<AccountSettingUIState, AccountSettingUI>(
                ui, () => new AccountSettingUI(), (_, _, _, view) => Command.Batch(
                    Dispatch.OnEvent(view.OnConfirmSeedPhraseButton, _ => new OpenSeedPharseWarningMessage()),
                    Dispatch.OnEvent(view.OnResetPasscodeButton, _ => new OpenResetPasscodeUIMessage(true)),
                    Dispatch.OnEvent(view.OnRestoreWalletButton, _ => new PasscodeRunner.OpenInputPasscodeUIMessage(
                        _ => Dispatch.Just(_ => new RestoreWalletRunner.OpenRestoreWalletUIMessage(
                            IsImport: false, IsShowPasswordWindow: false))))),
                width: 1160),
            PopupRunner.SpawnContent<SeedPhraseUIState, SeedPhraseUI>(
                ui, () => new SeedPhraseUI(), (state, _, _, view) =>
                {
                    // The phrase is one string with single spaces between the words, so a doubled
                    // space would show up as an empty word.
                    view.Set(state.Phrase.Read().Split(' '));
                    return Command.None;
                }),
            PopupRunner.SpawnContent<ResetPasscodeUIState, ResetPasscodeUI>(
                ui, () => new ResetPasscodeUI(), (state, _, _, view) =>
                {
                    view.SetSeedPhraseActive(state.ShowSeedPhraseButton);
                    return Command.Batch(
                        Dispatch.OnEvent(view.OnNextButton, _ => new WalletRemoveMessage()),
                        Dispatch.OnEvent(view.OnConfirmSeedPhraseButton, _ => new OpenSeedPharseWarningMessage()));
                },
                width: 1160))),
        Updater.CaseOf<OpenAccountSettingUIMessage>((world, _) => Wallet.HasWallet()
            ? Open(world, "WALLET_PopupMessage_ACCOUNTSETTINGS", new AccountSettingUIState())
            : Dispatch.Just(_ => new CreateWalletRunner.OpenWalletAccountUIMessage(IsInside: true))),
        Updater.CaseOf<OpenSeedPharseWarningMessage>(OnWarning),
        Updater.CaseOf<OpenSeedPhraseUIMessage>((world, message) => Open(
            world, "WALLET_PopupMessage_SEEDPHRASE", new SeedPhraseUIState(new(
                Wallet.GetMnemonicPhrase(message.Passcode.Read(), Wallet.ITERATION_COUNT_LOWER_LIMIT))))),
        Updater.CaseOf<OpenResetPasscodeUIMessage>((world, message) => Open(
            world, "WALLET_PopupMessage_RESETPASSCODE", new ResetPasscodeUIState(message.ShowSeedPhraseButton))),
        Updater.CaseOf<WalletRemoveMessage>(OnRemove),
        Updater.CaseOf<WalletRemovedMessage>(OnRemoved),
        Updater.CaseOf<CloseAccountSettingMessage>((_, _) => CloseAll()));

    /// <summary>
    /// Nothing is revealed yet. The popup's OK command opens the passcode window, and the passcode
    /// typed there is what OpenSeedPhraseUIMessage needs to decrypt the phrase, so this step can't
    /// be skipped by sending a message without one.
    /// </summary>
    static Command OnWarning(World world, OpenSeedPharseWarningMessage _)
    {
        PopupRunner.OpenMessagePopup(
            world, Text("WALLET_PopupMessage_SEEDPHRASE"), Text("WALLET_ACCOUNT_SEED_PHRASE_TIP"),
            Text("COMMON_Common_VIEW"), isClose: true,
            OkCommand: Dispatch.Just(_ => new PasscodeRunner.OpenInputPasscodeUIMessage(
                passcode => Dispatch.Just(_ => new OpenSeedPhraseUIMessage(passcode)))));
        return Command.None;
    }

    /// <summary>
    /// Asks once more and deletes nothing itself; the deletion hangs on the OK command, so
    /// cancelling leaves the wallet as it was.
    /// </summary>
    static Command OnRemove(World world, WalletRemoveMessage _)
    {
        PopupRunner.OpenMessagePopup(
            world, Text("WALLLET_PopupMessage_REMOVEWALLET"), Text("WALLET_ACCOUNT_REMOVE_TIP"),
            Text("WALLET_ACCOUNT_REMOVE_BUTTON"), Text("COMMON_Common_CANCEL"), isClose: true, isFinal: true,
            OkCommand: Dispatch.Just<WalletRemovedMessage>());
        return Command.None;
    }

    /// <summary>
    /// Runs once the player has agreed, and there is no way back. The wallet goes first, then the
    /// user data in memory is swapped for its WithoutWallet form, so that the two agree before the
    /// last popup appears. From here on Open does nothing, as HasWallet is false.
    /// </summary>
    static Command OnRemoved(World world, WalletRemovedMessage _)
    {
        Wallet.DeleteWallet();
        world.Entities.InspectFirst<SpendingWalletRunner.UserDataState>((ref data) => data = data.WithoutWallet);
        // The passcode's window has nothing left to guard, and closing it would close the wallet.
        world.Entities.ForEach<PopupRunner.State, PasscodeRunner.InputPasscodeUIState>((ref popup, ref _) =>
            popup.OkCommand = null);
        PopupRunner.OpenMessagePopup(
            world, Text("WALLLET_PopupMessage_WALLETREMOVED"), Text("WALLET_ACCOUNT_REMOVED_TIP"),
            Text("WALLET_ACCOUNT_IMPORT_BUTTON"), OkCommand: Dispatch.Just<CloseAccountSettingMessage>());
        return Command.None;
    }

    /// <summary>
    /// Waits until all three windows are closed before it returns the message for the import form,
    /// so the form doesn't open among windows that are still going away.
    /// </summary>
    Command CloseAll() => Dispatch.FromTask(async (now, cancel) =>
    {
        await Task.WhenAll(
            PopupRunner.AsyncClosePopupWindow<ResetPasscodeUIState>(now, ui, cancel),
            PopupRunner.AsyncClosePopupWindow<AccountSettingUIState>(now, ui, cancel),
            PopupRunner.AsyncClosePopupWindow<PasscodeRunner.InputPasscodeUIState>(now, ui, cancel));
        return new RestoreWalletRunner.OpenRestoreWalletUIMessage(IsImport: true, IsShowPasswordWindow: true);
    });

    /// <summary>
    /// Opens a window unless one with the same state type exists or the wallet is gone. The state
    /// is built by the caller beforehand, so GetMnemonicPhrase has already run even when the window
    /// is then not opened.
    /// </summary>
    static Command Open<S>(World world, string title, S state) where S : struct, IState
    {
        if (Wallet.HasWallet() && world.Entities.Count<S>() == 0)
            world.CreateEntity(new PopupRunner.State { TitleName = Text(title) }, state);
        return Command.None;
    }

    static string Text(string label) => LocalLocalizer.Localize(label);
}
