namespace OSTREL.SpendingWallet;

/// <summary>What a wallet is, before somebody has one.</summary>
public sealed class WalletAccountUI : Column
{
    readonly Button create = new(LocalLocalizer.Localize("WALLET_CREATE"), Skin.Azure, "wallet")
    {
        Name = "Create",
    };
    readonly Button import = new(LocalLocalizer.Localize("WALLET_HAVE_WORDS"), Skin.Cream, "load") { Name = "Import" };

    readonly Button safe = new(LocalLocalizer.Localize("WALLET_ONLY_SAFE"), size: ButtonSize.Large) { Name = "Safe" };

    public WalletAccountUI()
    {
        Gap = 28;
        Children =
        [
            new Icon("gold_pile", 260) { Self = Align.Center },
            new Label(LocalLocalizer.Localize("WALLET_WHAT_IT_IS"), TextStyle.Body)
            {
                Lines = 8, TextAlign = Align.Center,
            },
            new Label(LocalLocalizer.Localize("WALLET_OWN_LEDGER"), TextStyle.Small.Bold)
            {
                Lines = 5, TextAlign = Align.Center, Colour = Skin.Text2,
            },
            safe, create, import,
        ];
    }

    public Listenable<Unit> OnCreateButton => create.ToListenable();

    /// <summary>The player does without one, and wants to see what the guild has.</summary>
    public Listenable<Unit> OnSafeButton => safe.ToListenable();
    public Listenable<Unit> OnImportButton => import.ToListenable();
}
