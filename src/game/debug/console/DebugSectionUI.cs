/*
 * Shows one category as a heading that folds and unfolds its rows. Whether it is open stands only
 * in the shared set unfolded, which outlives the window; Toggle changes the set and Build brings
 * the views in line with it.
 */
namespace OSTREL.DEBUG;

/// <summary>A category of the console. Its rows are made when it is first unfolded.</summary>
sealed class DebugSectionUI : Column
{
    readonly IGrouping<string, DebugRow> rows;
    readonly HashSet<string> unfolded;
    readonly DebugRowsUI views;
    readonly Overlay mark = new() { Width = 34, Height = 34 };

    public DebugSectionUI(IGrouping<string, DebugRow> rows, HashSet<string> unfolded, Action onChange)
    {
        (this.rows, this.unfolded) = (rows, unfolded);
        views = new(onChange) { Margin = (0, 16, 0, 12) };
        Children =
        [
            new Row
            {
                Height = 100, Padding = (36, 6, 30, 14), SinksIn = true, OnClick = Toggle,
                Ground = Skin.Slab(Skin.Cream, 26, hasGlint: false),
                Children =
                [
                    // The number is only there to be sorted by.
                    new Label(rows.Key[(rows.Key.IndexOf('_') + 1)..], TextStyle.Body.Black) { Grow = 1 }, mark,
                ],
            },
            views,
        ];
        Build();
    }

    public void Refresh() => views.Refresh();

    void Toggle()
    {
        // Remove gives false if the category was folded, and then it is added.
        if (!unfolded.Remove(rows.Key))
            unfolded.Add(rows.Key);
        Build();
    }

    void Build()
    {
        var isOpen = unfolded.Contains(rows.Key);
        mark.Children = [new Chevron(isOpen ? 180 : 0) { Self = Align.Center }];
        views.IsVisible = isOpen;
        // Folding shows an empty list, which drops the views and their refreshments, so a folded
        // section costs nothing on Refresh. Unfolding makes them anew.
        views.Show(isOpen ? rows : []);
    }
}
