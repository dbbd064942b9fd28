/*
 * Draws a card with one cell for each move passed to Show, or a line of text when there are none.
 */
namespace OSTREL.SpendingWallet;

/// <summary>What the player's own wallet has moved of late.</summary>
public sealed class LatestMovesUI : Column
{
    readonly Column rows = new();
    readonly Label nothing = new(LocalLocalizer.Localize("WALLET_SpendingInfo_NOHISTORY"), TextStyle.Body)
    {
        Colour = Skin.Text2, Lines = 2,
    };

    public LatestMovesUI()
    {
        (Padding, Gap, Ground) = ((36, 28, 36, 40), 8, Skin.Card);
        Children = [new Label(LocalLocalizer.Localize("WALLET_LATEST"), TextStyle.Strong), nothing, rows];
    }

    public void Show(TransactionCellUI.Look[] moves)
    {
        nothing.IsVisible = moves.Length == 0;
        // The cells are built anew on each call and filled before they are attached, so nothing of
        // the former list stays behind.
        rows.Children = [.. moves.Select(move =>
            new TransactionCellUI { Height = TransactionCellUI.Tall }.With(cell => cell.Show(move)))];
    }
}
