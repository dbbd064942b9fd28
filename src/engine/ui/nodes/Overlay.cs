namespace Engine;

/// <summary>Children on top of each other: they fill it, or lie as <see cref="Node.Self"/> says.</summary>
public class Overlay : Node
{
    protected override SKSize MeasureInside(float maxWidth, float maxHeight)
    {
        var size = SKSize.Empty;
        for (var i = 0; i < Children.Count; i++)
            if (Children[i] is { IsInFlow: true } child)
            {
                var wanted = child.Measure(maxWidth, maxHeight);
                size = new(Math.Max(size.Width, wanted.Width), Math.Max(size.Height, wanted.Height));
            }
        return size;
    }

    protected override void ArrangeInside(SKRect inside)
    {
        for (var i = 0; i < Children.Count; i++)
            if (Children[i] is { IsInFlow: true } child)
            {
                var wanted = child.Measure(inside.Width, inside.Height);
                var fills = child.Self is null or Align.Stretch;
                var width = fills && float.IsNaN(child.Width) ? inside.Width : wanted.Width;
                var height = fills && float.IsNaN(child.Height) ? inside.Height : wanted.Height;
                var part = child.Self switch { Align.Start => 0, Align.End => 1, _ => 0.5f };
                var left = inside.Left + (inside.Width - width) * part;
                var top = inside.Top + (inside.Height - height) * part;
                child.Arrange(SKRect.Create(left, top, width, height));
            }
    }
}
