using Engine;

namespace OSTREL.DEBUG;

/// <summary>A quantity with how it comes about, if that is told, and what it is.</summary>
public sealed class EffectsDebugCellUI : Column
{
    readonly DebugCell cell;
    readonly Label stacking = new("", TextStyle.Note) { Colour = Skin.RarityDark[3], Lines = 3 };
    readonly Label content = new("", TextStyle.Small.Bold) { Lines = 3 };

    public EffectsDebugCellUI(DebugCell cell)
    {
        this.cell = cell;
        (Gap, Padding, Ground) = (4, (32, 18, 32, 32), Skin.Card);
        Children = [new Label(cell.Title, TextStyle.Strong), stacking, content];
    }

    public void Refresh(string search)
    {
        var text = cell.Read();
        IsVisible = text is not null && cell.Title.Contains(search, StringComparison.OrdinalIgnoreCase);
        if (text?.Split('\n') is not { } lines)
            return;
        (stacking.Text, stacking.IsVisible) = (lines[0], lines.Length > 1);
        content.Text = lines[^1];
    }
}
