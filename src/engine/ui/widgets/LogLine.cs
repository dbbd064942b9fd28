namespace Engine;

/// <summary>One line of the battle log: a bar as long as the blow was hard.</summary>
public sealed class LogLine : Row
{
    public const float Wide = 408;

    readonly Portrait portrait = new(40) { Radius = 20, HasPips = false };
    readonly Label name = new("", TextStyle.Small) { IsOutlined = true, Grow = 1, Shrink = 1, Least = 26 };
    readonly Label damage = new("", TextStyle.Small with { Weight = Weight.Bold }) { IsOutlined = true };

    public LogLine()
    {
        (Width, Height, Gap, Padding) = (Wide, 42, 10, (2, 0, 12, 0));
        Ground = (painter, node) =>
        {
            painter.Fill(node.Box, 21, new(0x700E1E28));
            var bar = node.Box with { Right = float.Lerp(node.Box.Left + node.Box.Height, node.Box.Right, Share) };
            painter.Fill(bar, 21, damage.Colour == DamageNumber.Ember ? new(0xB0A8481C) : new(0xC02E7D8C));
        };
        Children = [portrait, name, damage];
    }

    /// <summary>What the blow is of the hardest one, from 0 to 1.</summary>
    public float Share { private get; set => Show(ref field, value); }

    public SKImage? Head { get => portrait.Head; set => portrait.Head = value; }

    public void Show(int rarity, string name, string damage) =>
        (portrait.Rarity, this.name.Text, this.damage.Text) = (rarity, name, damage);

    /// <summary>The player's own blow, in the colour of its number over the enemy.</summary>
    public void ShowOwn(string name, string damage)
    {
        Show(0, name, damage);
        (this.name.Colour, this.damage.Colour) = (DamageNumber.Ember, DamageNumber.Ember);
        if (portrait.IsVisible)
            Insert(0, new Icon("finger", portrait.Width));
        portrait.IsVisible = false;
    }
}
