/*
 * Sets out three buttons for the seed phrase, the passcode and restoring the wallet, and passes
 * their taps on as events; the work itself is left to whoever listens.
 */
namespace OSTREL.SpendingWallet;

/// <summary>What can be done with the wallet itself.</summary>
public sealed class AccountSettingUI : Row
{
    readonly PictureButton confirmSeedPhrase = Choice("WALLET_PopupMessage_SEEDPHRASE", "eye"),
        resetPasscode = Choice("WALLET_PopupMessage_RESETPASSCODE", "lock"),
        restoreWallet = Choice("WALLET_PopupMessage_RESTOREWALLET", "load");

    public AccountSettingUI()
    {
        Gap = 24;
        Children = [confirmSeedPhrase, resetPasscode, restoreWallet];
    }

    public Listenable<Unit> OnConfirmSeedPhraseButton => confirmSeedPhrase.ToListenable();
    public Listenable<Unit> OnResetPasscodeButton => resetPasscode.ToListenable();
    public Listenable<Unit> OnRestoreWalletButton => restoreWallet.ToListenable();

    /// <summary>
    /// The label key doubles as the node's Name, which therefore stays the same in every language.
    /// </summary>
    static PictureButton Choice(string label, string icon) =>
        new(icon, LocalLocalizer.Localize(label)) { Name = label };
}
