namespace OSTREL.DEBUG;

/// <summary>A quantity with how it comes about, if that is told, and what it is.</summary>
public sealed class EffectsDebugCellUI : Row
{
    readonly DebugCell cell;
    readonly Label stacking = new("", TextStyle.Note) { Colour = Skin.RarityDark[3], Lines = 3 };
    readonly Label content = new("", TextStyle.Small.Bold) { Lines = 3 };
    readonly Switch effectToggle = new();

    public EffectsDebugCellUI(DebugCell cell)
    {
        this.cell = cell;
        (Gap, Padding, Ground) = (24, (32, 18, 32, 32), Skin.Card);
        (effectToggle.IsVisible, effectToggle.OnChange) = (cell.IsOn is not null, cell.Turn);
        Children =
        [
            new Column
            {
                Grow = 1, Gap = 4, Children = [new Label(cell.Title, TextStyle.Strong), stacking, content],
            },
            effectToggle,
        ];
    }

    public void Refresh(string search)
    {
        var text = cell.Read();
        IsVisible = text is not null && Plain(cell.Title).Contains(Plain(search));
        if (text?.Split('\n') is not { } lines)
            return;
        (stacking.Text, stacking.IsVisible) = (lines[0], lines.Length > 1);
        content.Text = lines[^1];
        effectToggle.IsOn = cell.IsOn?.Invoke() ?? false;
    }

    /// <summary>Formulas say allGold, and tables all_gold.</summary>
    static string Plain(string name) => name.Replace("_", "").ToUpperInvariant();
}
