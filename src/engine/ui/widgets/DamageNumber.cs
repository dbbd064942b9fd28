namespace Engine;

/// <summary>A hit: it flies up and vanishes by itself.</summary>
public sealed class DamageNumber : Node
{
    /// <summary>The colour of the player's own blows, and of nothing else in a fight.</summary>
    internal static readonly SKColor Ember = new(0xFFFFB436);

    static readonly SKColor Fire = new(0xFFFF8440), Ice = new(0xFF8FD0FF), Mist = new(0xFFE8F1EE);

    /// <summary>So many times as large the player's own is at first, where it has room.</summary>
    public const float Spring = 1.3f;

    /// <summary>The hand before the number and the gap between them, in parts of the number's size.</summary>
    const float SizeOfHand = 1, SizeOfGap = 0.08f;

    float size;
    Number number;
    Icon? hand;

    public DamageNumber(Amount damage, float size, SKColor colour)
    {
        this.size = size;
        Add(number = Write(damage, size, colour));
    }

    static Number Write(Amount damage, float size, SKColor colour) =>
        new(new(size, size, Weight.BlackItalic)) { IsOutlined = true, Colour = colour, Value = damage };

    /// <summary>The player's own blow, with a hand before the number: nothing else has so warm a colour.</summary>
    /// <param name="share">The damage as a share of all that the enemy can bear, from 0 to 1.</param>
    public static DamageNumber Own(Amount damage, float share, bool isCritical)
    {
        var number = new DamageNumber(
            damage, 96 + 8 * MathF.Round(4 * MathF.Sqrt(share)) + (isCritical ? 16 : 0), isCritical ? Fire : Ember);
        number.Add(number.hand = new("finger", 0));
        return number;
    }

    /// <summary>A blow by anybody else.</summary>
    public static DamageNumber Party(Amount damage) => new(damage, 76, Mist);

    public static DamageNumber Skill(Amount damage, bool isCritical) => new(damage, isCritical ? 112 : 96, Ice);

    /// <summary>A large one is written smaller. It must be on the screen already.</summary>
    public void FitInto(float width, float height)
    {
        if (size > height)
            Resize(height);
        if (WholeWidth > width)
            Resize(MathF.Floor(size * width / WholeWidth));
    }

    void Resize(float newSize)
    {
        size = newSize;
        Remove(number);
        Add(number = Write(number.Value, size, number.Colour!.Value));
    }

    public async Task Fly(float climb)
    {
        var swell = hand is not null && climb > 0 ? Spring - 1 : 0.15f;
        await Tween(0.7f, Ease.Linear, part =>
        {
            if (!IsCalm)
            {
                Shift = new(0, -climb * Ease.Out(part));
                Scale = 1 + swell * (1 - Math.Min(1, part * 7));
            }
            // Not the whole: that would need a picture of its own in every frame.
            number.Opacity = Math.Min(1, (1 - part) * 2.8f);
            foreach (var sign in Children)
                sign.Opacity = number.Opacity;
        });
        Parent?.Remove(this);
    }

    protected override SKSize MeasureInside(float maxWidth, float maxHeight)
    {
        var sum = number.Measure(maxWidth, maxHeight);
        return new(sum.Width + WidthOfHand, sum.Height);
    }

    protected override void ArrangeInside(SKRect inside)
    {
        number.Arrange(new(inside.Left + WidthOfHand, inside.Top, inside.Right, inside.Bottom));
        var half = size * SizeOfHand / 2;
        hand?.Arrange(new(inside.Left, inside.MidY - half, inside.Left + 2 * half, inside.MidY + half));
    }

    float WidthOfHand => hand is null ? 0 : size * (SizeOfHand + SizeOfGap);
    float WholeWidth => MeasureInside(float.PositiveInfinity, float.PositiveInfinity).Width;
}
