namespace OSTREL.SpendingWallet;

/// <summary>The twelve words of a new wallet, and what they are for.</summary>
public sealed class NewWalletUI : Column
{
    readonly WordsUI words = new();
    readonly Label passcode = new("", TextStyle.Body.Bold) { Lines = 3, TextAlign = Align.Center };
    readonly Button confirm = new(LocalLocalizer.Localize("COMMON_Common_NEXT"))
    {
        IsEnabled = false, Name = "Next", Reason = LocalLocalizer.Localize("WALLET_WRITE_FIRST"),
    };

    public NewWalletUI()
    {
        Gap = 32;
        Children =
        [
            new Label(LocalLocalizer.Localize("WALLET_WORDS_TIP"), TextStyle.Body)
            {
                Lines = 8, TextAlign = Align.Center,
            },
            words, passcode,
            new CheckLine(LocalLocalizer.Localize("WALLET_WRITTEN"), TextStyle.Body.Bold)
            {
                Name = "Written", OnChange = isTicked => confirm.IsEnabled = isTicked,
            },
            confirm,
        ];
    }

    public Listenable<Unit> OnConfirmButton => confirm.ToListenable();

    /// <param name="code">Whoever sees the words needs none, so it can stand beside them.</param>
    public void Show(string[] phrase, string code)
    {
        words.Show(phrase);
        passcode.Text = LocalLocalizer.GetLocalizeFormat("WALLET_PASSCODE_TOO", code);
    }
}
