namespace OSTREL.DEBUG;

/// <summary>Rows by category, which unfold. Whoever searches sees all rows that fit instead.</summary>
public sealed class DebugConsoleUI : Window
{
    readonly IReadOnlyList<DebugRow> rows;
    readonly DebugSectionUI[] sections;
    readonly DebugRowsUI found;
    readonly Label answer = new("", TextStyle.Small) { Lines = 3, Colour = Skin.Good, MinHeight = 88 };

    /// <param name="unfolded">Categories. It is kept up to date.</param>
    public DebugConsoleUI(IReadOnlyList<DebugRow> rows, HashSet<string> unfolded) : base("Console")
    {
        this.rows = rows;
        Gap = 20;
        sections = [.. rows.GroupBy(row => row.Category).Select(group => new DebugSectionUI(group, unfolded, Refresh))];
        found = new(Refresh) { IsVisible = false };
        Body =
        [
            new TextField { Hint = "Search", OnChange = Search },
            new ScrollView([found, .. sections]) { Height = 1780, Grow = 0, Gap = 16, Inset = (4, 8, 28, 24) }, answer,
        ];
    }

    public void Tell(string text) => answer.Text = text;

    /// <summary>Shows all values again: one row may have changed another.</summary>
    public void Refresh()
    {
        found.Refresh();
        foreach (var section in sections)
            section.Refresh();
    }

    void Search(string text)
    {
        text = text.Trim();
        found.IsVisible = text.Length > 0;
        found.Show(rows.Where(row => text != "" && row.Name.Contains(text, StringComparison.OrdinalIgnoreCase)));
        foreach (var section in sections)
            section.IsVisible = text.Length == 0;
    }
}
