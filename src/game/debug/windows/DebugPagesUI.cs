namespace OSTREL.DEBUG;

/// <summary>Long lists under tabs. A single list needs none.</summary>
public sealed class DebugPagesUI : Column
{
    readonly ScrollView[] pages;

    /// <param name="height">Of the part that scrolls.</param>
    public DebugPagesUI(float height, params (string Name, IEnumerable<Node> Cells)[] pages)
    {
        Gap = 24;
        this.pages =
        [
            .. pages.Select(page => new ScrollView([.. page.Cells])
            {
                Height = height, Grow = 0, Gap = 20, Inset = (4, 8, 28, 24),
            }),
        ];
        var tabs = new TabBar([.. pages.Select(page => page.Name)], isOnPaper: true)
        {
            IsVisible = pages.Length > 1, OnChoose = Choose,
        };
        Children = [tabs, .. this.pages];
        Choose(0);
    }

    /// <summary>The player looks at another list.</summary>
    public Action? OnChoose { get; set; }

    /// <summary>What is in the list that can be seen.</summary>
    public IEnumerable<T> CellsNow<T>() where T : Node =>
        pages.Single(page => page.IsVisible).All().OfType<T>();

    void Choose(int chosen)
    {
        foreach (var (place, page) in pages.Index())
            page.IsVisible = place == chosen;
        OnChoose?.Invoke();
    }
}
