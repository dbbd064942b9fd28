namespace Engine;

/// <summary>A thing on the ground of its rarity, with its amount.</summary>
public sealed class ItemPicture : Overlay
{
    readonly Icon icon;
    readonly Label count = new("", TextStyle.Price)
    {
        IsOutlined = true, Left = 14, Right = 20, Bottom = 10, TextAlign = Align.End, Least = 26,
    };

    public ItemPicture(string icon = "", int rarity = 0, string count = "", float size = 232)
    {
        Width = Height = size;
        this.icon = new(icon, MathF.Floor(size * 0.66f)) { Self = Align.Center, Margin = (0, 0, 0, 18) };
        if (size < 200)
            this.count.Style = TextStyle.Body.Black;
        Children = [this.icon, this.count];
        (Rarity, Count) = (rarity, count);
    }

    public string Icon { get => icon.Image; set => icon.Image = value; }
    public string Count { get => count.Text; set => count.Text = value; }

    /// <summary>0 to 4, common first.</summary>
    public int Rarity { get; set => Show(ref field, Math.Clamp(value, 0, Skin.Rarity.Length - 1)); }

    protected internal override bool HasPicture => true;

    protected override void Paint(Painter painter)
    {
        var (tone, radius) = (Skin.Rarity[Rarity], Size.Width * 0.16f);
        painter.Fill(Box, radius, Skin.Ink);
        painter.Fill(SKRect.Inflate(Box, -6, -6), radius - 6, tone.Low);
        painter.Fade(SKRect.Inflate(Box, -14, -14), radius - 14, tone.High, tone.Mid);
    }
}
