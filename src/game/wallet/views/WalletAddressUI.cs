namespace OSTREL.SpendingWallet;

/// <summary>A wallet by its address: the new one, or the one that some words belong to.</summary>
public sealed class WalletAddressUI : Column
{
    /// <param name="Cancel">Empty when there is only one way on.</param>
    public readonly record struct Look(string Address, string Note, string Ok, string Cancel);

    readonly Label address = new("", TextStyle.Head) { TextAlign = Align.Center, Least = 34, Name = "Address" };
    readonly Label note = new("", TextStyle.Body) { Lines = 6, TextAlign = Align.Center };
    readonly Button copy = new(LocalLocalizer.Localize("WALLET_COPY_ADDRESS"), Skin.Azure, "copy", ButtonSize.Small)
    {
        Self = Align.Center,
    };
    readonly Button confirm = new(" ") { Grow = 1, Name = "Confirm" }, cancel = new(" ", Skin.Cream) { Grow = 1 };

    public WalletAddressUI()
    {
        Gap = 28;
        Children =
        [
            new Icon("wallet", 200) { Self = Align.Center }, address, copy, note,
            new Row { Gap = 24, Children = [cancel, confirm] },
        ];
    }

    public Listenable<Unit> OnConfirmButton => confirm.ToListenable();
    public Listenable<Unit> OnCancelButton => cancel.ToListenable();

    public void Show(Look look)
    {
        (address.Text, note.Text) = (WalletTexts.Shorten(look.Address), look.Note);
        (confirm.Text, cancel.Text, cancel.IsVisible) = (look.Ok, look.Cancel, look.Cancel != "");
        copy.OnClick = () => WalletTexts.Copy(look.Address);
    }
}
