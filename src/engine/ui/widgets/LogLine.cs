namespace Engine;

/// <summary>One line of the battle log.</summary>
public sealed class LogLine : Row
{
    readonly Portrait portrait = new(48) { Radius = 24, HasPips = false };
    readonly Label name = new("", TextStyle.Note) { Colour = Skin.White, Grow = 1 };
    readonly Label damage = new("", TextStyle.Caption) { Colour = Skin.White };

    public LogLine()
    {
        (Width, Height, Gap, Padding) = (520, 50, 12, (4, 0, 26, 0));
        Ground = (painter, node) => painter.FadeAcross(node.Box, 28, new(0xE60E1E28), new(0x8C0E1E28));
        Children = [portrait, name, damage];
    }

    public SKImage? Head { get => portrait.Head; set => portrait.Head = value; }

    public void Show(int rarity, string name, string damage) =>
        (portrait.Rarity, this.name.Text, this.damage.Text) = (rarity, name, damage);
}
