namespace Engine;

/// <summary>A hit: it flies up and vanishes by itself.</summary>
public sealed class DamageNumber : Node
{
    static readonly SKColor ember = new(0xFFFFA030), fire = new(0xFFFF6A2A), ice = new(0xFF8FD0FF);

    /// <summary>Beside the sum, in parts of its size.</summary>
    const float SizeOfHand = 0.7f, SizeOfBlows = 0.5f, GapOfBlows = 0.1f;

    /// <summary>A sum that is wider with the count of its blows keeps only the hand. Heads are near.</summary>
    const float MostWithBlows = 420;

    float size;
    Number number;
    Row? blows;
    int count;

    public DamageNumber(Amount damage, float size, SKColor colour)
    {
        this.size = size;
        Add(number = Write(damage, size, colour));
    }

    static Number Write(Amount damage, float size, SKColor colour) =>
        new(new(size, size, Weight.BlackItalic)) { IsOutlined = true, Colour = colour, Value = damage };

    public static DamageNumber Party(Amount damage) => new(damage, 56, new(0xFFBFF3D4));

    /// <summary>By the player's own hand, which stands behind it: nothing else has so warm a colour.</summary>
    /// <param name="share">Of all that the enemy can bear, from 0 to 1.</param>
    /// <param name="blows">So many are summed up, and one alone needs no count.</param>
    public static DamageNumber Own(Amount damage, float share, bool isCritical, int blows = 1)
    {
        var number = new DamageNumber(
            damage, 88 + 8 * MathF.Round(4 * MathF.Sqrt(share)) + (isCritical ? 16 : 0), isCritical ? fire : ember);
        number.Count(blows);
        return number;
    }

    public static DamageNumber Skill(Amount damage, bool isCritical) => new(damage, isCritical ? 96 : 76, ice);

    /// <summary>Behind a hand. With "×" it would read as if the sum were still to be multiplied.</summary>
    void Count(int sum)
    {
        count = sum;
        if (blows is not null)
            Remove(blows);
        var small = MathF.Round(size * SizeOfBlows);
        Add(blows = new() { Align = Align.End, Children = [new Icon("finger", MathF.Round(size * SizeOfHand))] });
        if (sum > 1)
            blows.Add(new Number(new(small, small, Weight.BlackItalic)) { IsOutlined = true, Value = sum });
    }

    /// <summary>A large one is written smaller. It must be on the screen already.</summary>
    public void FitInto(float width, float height)
    {
        if (size > height)
            Resize(height);
        if (count > 1 && WholeWidth > MathF.Min(width, MostWithBlows))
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
            Count(count);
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
            foreach (var sign in blows?.Children ?? [])
                sign.Opacity = number.Opacity;
        });
        Parent?.Remove(this);
    }

    protected override SKSize MeasureInside(float maxWidth, float maxHeight)
    {
        var sum = number.Measure(maxWidth, maxHeight);
        return blows is null ? sum : new(sum.Width + Gap + blows.Measure(maxWidth, maxHeight).Width, sum.Height);
    }

    protected override void ArrangeInside(SKRect inside)
    {
        if (blows is null)
        {
            number.Arrange(inside);
            return;
        }
        var count = blows.Measure(inside.Width, inside.Height);
        number.Arrange(inside with { Right = inside.Right - count.Width - Gap });
        var foot = inside.MidY + size * 0.5f;
        blows.Arrange(new(inside.Right - count.Width, foot - count.Height, inside.Right, foot));
    }

    float Gap => size * GapOfBlows;
    float WholeWidth => MeasureInside(float.PositiveInfinity, float.PositiveInfinity).Width;
}
