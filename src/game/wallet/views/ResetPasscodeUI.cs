namespace OSTREL.SpendingWallet;

/// <summary>A new passcode costs the wallet and brings it back: only the words can open it again.</summary>
public sealed class ResetPasscodeUI : Column
{
    readonly Button confirmSeedPhrase = new(LocalLocalizer.Localize("WALLET_SEE_WORDS"), Skin.Azure, "eye");
    readonly Button next = new(LocalLocalizer.Localize("COMMON_Common_NEXT"), Skin.Wine) { Name = "Next" };

    public ResetPasscodeUI()
    {
        Gap = 32;
        Children =
        [
            new Lead("lock", LocalLocalizer.Localize("WALLET_RESET_TIP")),
            confirmSeedPhrase, next,
        ];
    }

    public Listenable<Unit> OnNextButton => next.ToListenable();
    public Listenable<Unit> OnConfirmSeedPhraseButton => confirmSeedPhrase.ToListenable();

    public void SetSeedPhraseActive(bool isActive) => confirmSeedPhrase.IsVisible = isActive;
}
