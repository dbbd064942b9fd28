using Engine;
using OSTREL.Localization;

namespace OSTREL.SpendingWallet;

/// <summary>Moves, the latest first, or a word that there were none.</summary>
public sealed class HistoryUI : Overlay
{
    readonly Column rows = new();
    readonly Label nothing = new("", TextStyle.Body.Bold)
    {
        Colour = Skin.Text2, TextAlign = Align.Center, Lines = 3, Self = Align.Center, MaxWidth = 900,
    };

    /// <param name="scrolls">Otherwise it is as long as its rows, within something that scrolls.</param>
    public HistoryUI(bool scrolls = true)
    {
        Grow = scrolls ? 1 : 0;
        Children = [scrolls ? new ScrollView(rows) : rows, nothing];
    }

    public void Show(TransactionCellUI.Look[] looks, string nothingLabel)
    {
        while (rows.Children.Count < looks.Length)
            rows.Add(new TransactionCellUI());
        for (var i = 0; i < rows.Children.Count; i++)
        {
            rows.Children[i].IsVisible = i < looks.Length;
            if (i < looks.Length)
                ((TransactionCellUI)rows.Children[i]).Show(looks[i]);
        }
        (nothing.Text, nothing.IsVisible) = (LocalLocalizer.Localize(nothingLabel), looks.Length == 0);
    }
}
