namespace Engine;

/// <summary>A round tool with an icon, perhaps a name below it and a badge.</summary>
public sealed class RoundButton : Overlay
{
    readonly Badge badge = new();
    readonly Icon sign;
    readonly Label label;

    public RoundButton(string icon, Enamel? enamel = null, float size = 112, string text = "")
    {
        var isSmall = size < 80;
        Width = Height = size;
        SinksIn = true;
        Ground = Skin.Disc(enamel ?? Skin.Petrol, isSmall ? 5 : 6, isTool: !isSmall);
        label = new(text, TextStyle.Caption)
        {
            IsOutlined = true, TextAlign = Align.Center, Left = -42, Width = size + 84, Top = size - 14, Lines = 3,
            Padding = (0, 14, 0, 8),
            Most = 30, // a name of five Japanese letters stays in one line
            Ground = text.Length > 0 ? Skin.Glassy(18) : null, // mostly there is a fight behind it
        };
        sign = new(icon, MathF.Floor(size * (isSmall ? 0.55f : 0.66f))) { Margin = (0, 0, 0, isSmall ? 5 : 8) };
        Children = [sign, label, badge];
    }

    public string Icon { get => sign.Image; set => sign.Image = value; }

    public string Text { get => label.Text; set => label.Text = value; }

    public bool HasText { set => label.IsVisible = value; }

    public int News { get => badge.Count; set => badge.Count = value; }
}
