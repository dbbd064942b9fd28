namespace Engine;

/// <summary>A hit: it flies up and vanishes by itself.</summary>
public sealed class DamageNumber : Node
{
    /// <summary>Of the player's own hand, and of nothing else in a fight.</summary>
    internal static readonly SKColor Ember = new(0xFFFFB436);

    static readonly SKColor fire = new(0xFFFF8440), ice = new(0xFF8FD0FF), mist = new(0xFFE8F1EE);

    /// <summary>Beside the sum, in parts of its size.</summary>
    const float SizeOfHand = 1, SizeOfBlows = 0.5f, SizeOfGap = 0.08f;

    /// <summary>A sum that is wider with the count of its blows keeps only the hand. Heads are near.</summary>
    const float MostWithBlows = 420;

    float size;
    Number number;
    Icon? hand;
    Number? blows;

    public DamageNumber(Amount damage, float size, SKColor colour)
    {
        this.size = size;
        Add(number = Write(damage, size, colour));
    }

    static Number Write(Amount damage, float size, SKColor colour) =>
        new(new(size, size, Weight.BlackItalic)) { IsOutlined = true, Colour = colour, Value = damage };

    /// <summary>By the player's own hand, which stands before it: nothing else has so warm a colour.</summary>
    /// <param name="share">Of all that the enemy can bear, from 0 to 1.</param>
    /// <param name="blows">So many are summed up, and one alone needs no count.</param>
    public static DamageNumber Own(Amount damage, float share, bool isCritical, int blows = 1)
    {
        var number = new DamageNumber(
            damage, 96 + 8 * MathF.Round(4 * MathF.Sqrt(share)) + (isCritical ? 16 : 0), isCritical ? fire : Ember);
        number.Add(number.hand = new("finger", 0));
        number.Count(blows);
        return number;
    }

    /// <summary>By everybody else.</summary>
    public static DamageNumber Party(Amount damage) => new(damage, 76, mist);

    public static DamageNumber Skill(Amount damage, bool isCritical) => new(damage, isCritical ? 112 : 96, ice);

    /// <summary>Behind the sum. With "×" it would read as if that were still to be multiplied.</summary>
    void Count(int sum)
    {
        if (blows is not null)
            Remove(blows);
        blows = null;
        if (sum <= 1)
            return;
        var small = MathF.Round(size * SizeOfBlows);
        Add(blows = new(new(small, small, Weight.BlackItalic)) { IsOutlined = true, Value = sum });
    }

    /// <summary>A large one is written smaller. It must be on the screen already.</summary>
    public void FitInto(float width, float height)
    {
        if (size > height)
            Resize(height);
        if (blows is not null && WholeWidth > MathF.Min(width, MostWithBlows))
            Count(1);
        if (WholeWidth > width)
            Resize(MathF.Floor(size * width / WholeWidth));
    }

    void Resize(float newSize)
    {
        size = newSize;
        Remove(number);
        Add(number = Write(number.Value, size, number.Colour!.Value));
        if (blows is not null)
            Count((int)blows.Value.Figures);
    }

    public async Task Fly(float climb)
    {
        await Tween(0.7f, Ease.Linear, part =>
        {
            if (!IsCalm)
            {
                Shift = new(0, -climb * Ease.Out(part));
                Scale = 1.15f - 0.15f * Math.Min(1, part * 7);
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
        return new(sum.Width + WidthOfHand + WidthOfBlows, sum.Height);
    }

    protected override void ArrangeInside(SKRect inside)
    {
        number.Arrange(new(inside.Left + WidthOfHand, inside.Top, inside.Right - WidthOfBlows, inside.Bottom));
        var (half, foot) = (size * SizeOfHand / 2, inside.MidY + size * 0.5f);
        hand?.Arrange(new(inside.Left, inside.MidY - half, inside.Left + 2 * half, inside.MidY + half));
        blows?.Arrange(new(
            inside.Right - WidthOfBlows + Gap, foot - size * SizeOfBlows, inside.Right, foot));
    }

    float Gap => size * SizeOfGap;
    float WidthOfHand => hand is null ? 0 : size * SizeOfHand + Gap;
    float WidthOfBlows => blows is null ? 0 : blows.Measure(1440, size).Width + Gap;
    float WholeWidth => MeasureInside(float.PositiveInfinity, float.PositiveInfinity).Width;
}
