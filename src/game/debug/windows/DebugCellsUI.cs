using Engine;

namespace OSTREL.DEBUG;

/// <summary>Quantities of the run as they stand, which can be searched by name.</summary>
public abstract class DebugCellsUI : Window
{
    readonly ScrollView[] tabs;
    readonly TextField search = new() { Name = "Search", Hint = "Search" };
    readonly Label nothing = new("Nothing here.", TextStyle.Body) { Colour = Skin.Text2, TextAlign = Align.Center };
    int chosen;

    protected DebugCellsUI(string title, float height, params (string Name, IEnumerable<DebugCell> Cells)[] tabs)
        : base(title)
    {
        Gap = 24;
        this.tabs =
        [
            .. tabs.Select(tab => new ScrollView([.. tab.Cells.Select(cell => new EffectsDebugCellUI(cell))])
            {
                Height = height, Grow = 0, Shrink = 1, Gap = 16, Inset = (4, 8, 28, 24),
            }),
        ];
        search.OnChange = _ => Refresh();
        Body =
        [
            .. tabs.Length > 1 ? [new TabBar([.. tabs.Select(tab => tab.Name)], isOnPaper: true) { OnChoose = Choose }]
                : (Node[])[],
            search, nothing, .. this.tabs,
        ];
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
        foreach (var (place, tab) in tabs.Index())
            tab.IsVisible = place == chosen;
        var cells = tabs[chosen].All().OfType<EffectsDebugCellUI>().ToList();
        foreach (var cell in cells)
            cell.Refresh(search.Text.Trim());
        nothing.IsVisible = !cells.Exists(cell => cell.IsVisible);
    }

    void Choose(int tab)
    {
        chosen = tab;
        Refresh();
    }
}
