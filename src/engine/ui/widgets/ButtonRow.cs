namespace Engine;

/// <summary>Buttons of one width. If the words of one have to shrink, all shrink with them.</summary>
public sealed class ButtonRow : Row
{
    public ButtonRow(params IReadOnlyList<Button> buttons)
    {
        Gap = 24;
        foreach (var button in buttons)
            button.Grow = 1;
        Children = buttons;
    }

    protected override void ArrangeInside(SKRect inside)
    {
        var buttons = Children.OfType<Button>().Where(button => button.IsVisible).ToList();
        if (buttons.Count > 0)
        {
            var width = (inside.Width - Gap * (buttons.Count - 1)) / buttons.Count;
            var size = buttons.Min(button => button.WordSizeFor(width));
            foreach (var button in buttons)
                button.WordSize = size;
        }
        base.ArrangeInside(inside);
    }
}
