namespace OSTREL.SpendingWallet;

/// <summary>The twelve words of a new wallet, and what they are for.</summary>
public sealed class NewWalletUI : Column
{
    readonly WordsUI words = new();
    readonly CheckBox check = new() { Name = "Written" };
    readonly Button confirm = new(LocalLocalizer.Localize("COMMON_Common_NEXT"))
    {
        IsEnabled = false, Name = "Next", Reason = LocalLocalizer.Localize("WALLET_WRITE_FIRST"),
    };

    public NewWalletUI()
    {
        Gap = 32;
        check.OnChange = isTicked => confirm.IsEnabled = isTicked;
        Children =
        [
            new Label(LocalLocalizer.Localize("WALLET_WORDS_TIP"), TextStyle.Body)
            {
                Lines = 8, TextAlign = Align.Center,
            },
            words,
            new Row
            {
                Gap = 24, OnClick = () => check.OnClick!(),
                Children =
                [
                    check, new Label(LocalLocalizer.Localize("WALLET_WRITTEN"), TextStyle.Body.Bold)
                    {
                        Grow = 1, Lines = 2,
                    },
                ],
            },
            confirm,
        ];
    }

    public Listenable<Unit> OnConfirmButton => confirm.ToListenable();

    public void Show(string[] phrase) => words.Show(phrase);
}
