namespace OSTREL.DEBUG;

/// <summary>Quantities of the run as they stand, which can be searched by name.</summary>
public abstract class DebugCellsUI : Window
{
    readonly DebugPagesUI pages;
    readonly TextField search = new() { Name = "Search", Hint = "Search" };
    readonly Label nothing = new("Nothing here.", TextStyle.Body) { Colour = Skin.Text2, Self = Align.Center };

    protected DebugCellsUI(string title, float height, params (string Name, IEnumerable<DebugCell> Cells)[] pages)
        : base(title)
    {
        Gap = 24;
        this.pages = new(height, [
            .. pages.Select(page => (page.Name, page.Cells.Select(Node (cell) => new EffectsDebugCellUI(cell)))),
        ])
        {
            OnChoose = Refresh,
        };
        search.OnChange = _ => Refresh();
        Body = [search, new Overlay { Children = [this.pages, nothing] }];
        Refresh();
    }

    protected override void OnEnter()
    {
        var second = 0;
        Tween(float.PositiveInfinity, Ease.Linear, _ =>
        {
            if (second == (int)Screen!.Time)
                return;
            second = (int)Screen.Time;
            Refresh();
        });
    }

    protected virtual void Refresh()
    {
        var cells = pages.CellsNow<EffectsDebugCellUI>().ToList();
        foreach (var cell in cells)
            cell.Refresh(search.Text.Trim());
        nothing.IsVisible = !cells.Exists(cell => cell.IsVisible);
    }
}
