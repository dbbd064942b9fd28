/*
 * Builds a heading and a folding list of rows, which the owner places through Parts. Show takes
 * the assets and sets count and arrow, Unfold answers a tap on the heading, and both go through
 * Fold. Whether the section is open is kept nowhere but in the visibility of the rows.
 */
namespace OSTREL.SpendingWallet;

/// <summary>People or things under one heading, which unfolds them. Only those in sight are drawn.</summary>
public sealed class AssetSectionUI
{
    readonly Emitter<TransferAsset> select = new();
    readonly Label count = new("", TextStyle.Strong) { IsOutlined = true };
    readonly Icon arrow = new("arrow_down", 56);
    readonly Row heading;
    readonly Repeat<AssetRowUI> rows;
    TransferAsset[] shown = [];

    /// <param name="isChoice">Whether a tap on a row chooses it.</param>
    public AssetSectionUI(string icon, string label, bool isChoice = false)
    {
        heading = new()
        {
            Height = 124, Padding = (28, 0, 32, 14), Gap = 20, SinksIn = true, OnClick = Unfold, Name = label,
            Ground = Skin.Slab(Skin.Petrol, hasGlint: false),
            Children =
            [
                new Icon(icon, 84),
                new Label(LocalLocalizer.Localize(label), TextStyle.Strong) { IsOutlined = true, Grow = 1, Least = 34 },
                count, arrow,
            ],
        };
        // Rows are made without an asset and filled by their place in "shown", so that array must
        // be replaced before the rows are refreshed. Without isChoice they get no callback and
        // cannot be tapped.
        rows = new(() => new(isChoice ? select.Emit : null), (row, place) => row.Show(shown[place]))
        {
            RowHeight = AssetRowUI.Tall, LineGap = 12, IsVisible = false,
        };
    }

    /// <summary>They stand one below the other in a <see cref="ScrollView"/>.</summary>
    public Node[] Parts => [heading, rows];

    public Listenable<TransferAsset> OnSelect => select;
    public bool IsEnabled { set => heading.IsEnabled = value; }
    public bool IsVisible { set => heading.IsVisible = value; }

    public void Show(TransferAsset[] assets)
    {
        // The same assets in the same order leave the rows untouched.
        if (!assets.SequenceEqual(shown))
        {
            shown = assets;
            rows.Count = assets.Length;
            rows.Refresh();
        }
        (count.Text, arrow.Opacity) = ($"{assets.Length}", assets.Length > 0 ? 1 : 0.3f);
        // An open section stays open while it has something to show, and folds when its last asset
        // goes.
        Fold(rows.IsVisible && assets.Length > 0);
    }

    void Unfold()
    {
        // An empty section does not open; a tooltip at the heading tells the player why.
        if (shown.Length == 0)
        {
            heading.Screen?.ShowTooltip(heading, new Tooltip("", LocalLocalizer.Localize("WALLET_NOTHING_FREE")));
            return;
        }
        // The window is told to hold its top before the fold changes the height of the content.
        // Outside a window the step is skipped.
        if (Maybe.Just<IEngineObject>(heading).GetComponentInParent<Window>().TryGet(out var window))
            window.HoldTop();
        Fold(!rows.IsVisible);
    }

    void Fold(bool isOpen) => (rows.IsVisible, arrow.Turn) = (isOpen, isOpen ? 180 : 0);
}
