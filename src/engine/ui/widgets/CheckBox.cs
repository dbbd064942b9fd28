namespace Engine;

/// <summary>Yes or no, until something else is pressed.</summary>
public sealed class CheckBox : Node
{
    public CheckBox(bool isTicked = false)
    {
        (Width, Height, IsTicked) = (72, 72, isTicked);
        OnClick = () => OnChange?.Invoke(IsTicked = !IsTicked);
    }

    public Action<bool>? OnChange { get; set; }
    public bool IsTicked { get; set => Show(ref field, value); }

    protected internal override bool HasPicture => true;

    protected override void Paint(Painter painter)
    {
        var inner = SKRect.Inflate(Box, -6, -6);
        painter.Fill(Box, 20, Skin.Ink);
        painter.Fill(inner, 14, IsTicked ? Skin.Jade.Low : new(0xFFE6DAC0));
        painter.Fill(
            IsTicked ? inner with { Bottom = inner.Bottom - 7 } : inner with { Top = inner.Top + 6 }, 14,
            IsTicked ? Skin.Jade.Mid : Skin.White);
        if (IsTicked)
            painter.Icon("check", 10, 10, 52);
    }
}
