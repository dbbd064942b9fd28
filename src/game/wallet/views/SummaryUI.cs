/*
 * Sums up a single transfer: picture, amount or name, a list of named values, an optional note and
 * up to two buttons. Show fills all of it from one Look, and the buttons only report that they
 * were pressed. The same view serves before and after a move, because the caller supplies the
 * button texts and may leave out the cancel button.
 */
namespace OSTREL.SpendingWallet;

/// <summary>What is about to move, or has moved: all of it once more, for a last look.</summary>
public sealed class SummaryUI : Column
{
    /// <param name="Cancel">Empty when there is nothing left to cancel.</param>
    public readonly record struct Look(
        TransferAsset Asset, decimal Amount, (string Name, string Value)[] Lines, string Ok, string Cancel)
    {
        /// <summary>
        /// Set through an initialiser when wanted. A default Look skips this starting value and
        /// holds null, which is why Show treats null like empty.
        /// </summary>
        public string Note { get; init; } = "";
    }

    readonly Column lines = new() { Gap = 16, Padding = (32, 24, 32, 28), Ground = Skin.Plain(Skin.Hollow, 28) };
    readonly Label what = new("", TextStyle.Big) { TextAlign = Align.Center, Least = 44, Lines = 2 };
    readonly Label note = new("", TextStyle.Small) { Colour = Skin.Text2, Lines = 4, TextAlign = Align.Center };
    readonly AssetPictureUI picture = new(200) { Self = Align.Center };
    readonly Button confirm = new(" ") { Grow = 1, Name = "Confirm" }, cancel = new(" ", Skin.Cream) { Grow = 1 };

    public SummaryUI()
    {
        Gap = 28;
        Children = [picture, what, lines, note, new Row { Gap = 24, Children = [cancel, confirm] }];
    }

    public Listenable<Unit> OnConfirmButton => confirm.ToListenable();
    public Listenable<Unit> OnCancelButton => cancel.ToListenable();

    public void Show(Look look)
    {
        picture.Show(look.Asset);
        // For an NFT the name stands here and look.Amount is not used; for a token it is the
        // amount with its type.
        what.Text = look.Asset.IsNft ? look.Asset.Name : WalletTexts.Amount(look.Amount, look.Asset.Type);
        // The rows are replaced as a whole, so the number of lines may differ from one call to the
        // next.
        lines.Children = [.. look.Lines.Select(line => new Row
        {
            Gap = 24,
            Children =
            [
                new Label(line.Name, TextStyle.Body) { Colour = Skin.Text2, Grow = 1 },
                new Label(line.Value, TextStyle.Strong) { Least = 32, Shrink = 1, TextAlign = Align.End },
            ],
        })];
        (note.Text, note.IsVisible) = (look.Note ?? "", look.Note is { Length: > 0 });
        (confirm.Text, cancel.Text, cancel.IsVisible) = (look.Ok, look.Cancel, look.Cancel != "");
    }
}
