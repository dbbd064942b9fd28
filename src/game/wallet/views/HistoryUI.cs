/*
 * Shows a list of moves in a scroll view, with a centred notice when the list is empty. Show keeps
 * the looks in shown, and the repeater fills a cell by reading that array at the cell's place.
 * Array and row count therefore have to change together.
 */
namespace OSTREL.SpendingWallet;

/// <summary>Moves, the latest first, or a word that there were none.</summary>
public sealed class HistoryUI : Overlay
{
    readonly Repeat<TransactionCellUI> rows;
    readonly Label missing = new("", TextStyle.Strong) { TextAlign = Align.Center, Lines = 2 };
    readonly Column nothing;
    TransactionCellUI.Look[] shown = [];

    public HistoryUI()
    {
        Shrink = 1;
        rows = new(() => new(), (row, place) => row.Show(shown[place]))
        {
            RowHeight = TransactionCellUI.Tall, LineGap = 0,
        };
        nothing = new()
        {
            Self = Align.Center, MaxWidth = 900, Align = Align.Center, Gap = 8,
            Children =
            [
                new Icon("transfer", 180) { Opacity = 0.45f }, missing,
                new Label(LocalLocalizer.Localize("WALLET_SpendingInfo_MOVEADVICE"), TextStyle.Small)
                {
                    Colour = Skin.Text2, TextAlign = Align.Center, Lines = 3,
                },
            ],
        };
        Children = [new ScrollView(rows) { Grow = 0 }, nothing];
    }

    /// <summary>
    /// nothingLabel is a localisation key, not finished text. The tuple assigns from left to right,
    /// so shown is replaced before the count that indexes into it.
    /// </summary>
    public void Show(TransactionCellUI.Look[] looks, string nothingLabel)
    {
        (shown, rows.Count) = (looks, looks.Length);
        // A new list of the same length leaves the count as it was, so the rows are told to read
        // shown again.
        rows.Refresh();
        (missing.Text, nothing.IsVisible) = (LocalLocalizer.Localize(nothingLabel), looks.Length == 0);
    }
}
