namespace OSTREL.SpendingWallet;

/// <summary>What can be done with the wallet itself.</summary>
public sealed class AccountSettingUI : Column
{
    readonly Button confirmSeedPhrase = Choice("WALLET_PopupMessage_SEEDPHRASE", "eye"),
        resetPasscode = Choice("WALLET_PopupMessage_RESETPASSCODE", "lock"),
        restoreWallet = Choice("WALLET_PopupMessage_RESTOREWALLET", "load");

    public AccountSettingUI()
    {
        Gap = 28;
        Children = [confirmSeedPhrase, resetPasscode, restoreWallet];
    }

    public Listenable<Unit> OnConfirmSeedPhraseButton => confirmSeedPhrase.ToListenable();
    public Listenable<Unit> OnResetPasscodeButton => resetPasscode.ToListenable();
    public Listenable<Unit> OnRestoreWalletButton => restoreWallet.ToListenable();

    static Button Choice(string label, string icon) =>
        new(LocalLocalizer.Localize(label), Skin.Azure, icon, ButtonSize.Large) { Name = label };
}
