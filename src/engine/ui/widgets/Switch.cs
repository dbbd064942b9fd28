namespace Engine;

/// <summary>On or off, at once.</summary>
public sealed class Switch : Node
{
    float place;

    public Switch(bool isOn = false)
    {
        (Width, Height, IsOn, place) = (168, 88, isOn, isOn ? 1 : 0);
        OnClick = () =>
        {
            IsOn = !IsOn;
            OnChange?.Invoke(IsOn);
        };
    }

    public Action<bool>? OnChange { get; set; }

    public bool IsOn
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            var from = place;
            Tween(0.12f, Ease.Out, part =>
            {
                place = from + ((value ? 1 : 0) - from) * part;
                Repaint();
            });
        }
    }

    protected internal override bool HasPicture => true;

    protected override void Paint(Painter painter)
    {
        var inner = SKRect.Inflate(Box, -6, -6);
        painter.Fill(Box, 44, Skin.Ink);
        painter.Fill(inner, 38, IsOn ? new(0xFF218E67) : new(0xFF74868E));
        painter.Fill(inner with { Top = inner.Top + 7 }, 36, IsOn ? Skin.Jade.Mid : new(0xFF8EA1A8));
        Knob(painter, SKRect.Create(4 + 80 * place, 4, 80, 80));
    }

    internal static void Knob(Painter painter, SKRect area)
    {
        painter.Fill(area, area.Height / 2, Skin.Ink);
        area.Inflate(-6, -6);
        painter.Fill(area, area.Height / 2, Skin.Lip);
        area.Bottom -= 7;
        painter.Fade(area, area.Height / 2, Skin.White, new(0xFFEFE0C0));
    }
}
