namespace OSTREL.SpendingWallet;

/// <summary>Moves, the latest first, or a word that there were none.</summary>
public sealed class HistoryUI : Overlay
{
    readonly Repeat<TransactionCellUI> rows;
    readonly Label nothing = new("", TextStyle.Body.Bold)
    {
        Colour = Skin.Text2, TextAlign = Align.Center, Lines = 3, Self = Align.Center, MaxWidth = 900,
    };
    TransactionCellUI.Look[] shown = [];

    public HistoryUI()
    {
        Grow = 1;
        rows = new(() => new(), (row, place) => row.Show(shown[place]))
        {
            RowHeight = TransactionCellUI.Tall, LineGap = 0,
        };
        Children = [new ScrollView(rows), nothing];
    }

    public void Show(TransactionCellUI.Look[] looks, string nothingLabel)
    {
        (shown, rows.Count) = (looks, looks.Length);
        rows.Refresh();
        (nothing.Text, nothing.IsVisible) = (LocalLocalizer.Localize(nothingLabel), looks.Length == 0);
    }
}
