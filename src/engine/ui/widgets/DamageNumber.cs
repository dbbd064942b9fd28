namespace Engine;

/// <summary>A hit: it flies up and vanishes by itself.</summary>
public sealed class DamageNumber : Node
{
    static readonly SKColor ember = new(0xFFFFA030), fire = new(0xFFFF6A2A), ice = new(0xFF8FD0FF);

    readonly float size;
    Number number;

    public DamageNumber(Amount damage, float size, SKColor colour)
    {
        this.size = size;
        Add(number = Write(damage, size, colour));
    }

    static Number Write(Amount damage, float size, SKColor colour) =>
        new(new(size, size, Weight.BlackItalic)) { IsOutlined = true, Colour = colour, Value = damage };

    public static DamageNumber Party(Amount damage) => new(damage, 56, new(0xFFBFF3D4));

    /// <summary>By the player's own hand: nothing else has so warm a colour.</summary>
    /// <param name="share">Of all that the enemy can bear, from 0 to 1.</param>
    public static DamageNumber Own(Amount damage, float share, bool isCritical) => new(
        damage, 88 + 8 * MathF.Round(4 * MathF.Sqrt(share)) + (isCritical ? 16 : 0), isCritical ? fire : ember);

    public static DamageNumber Skill(Amount damage, bool isCritical) => new(damage, isCritical ? 96 : 76, ice);

    /// <summary>A long one is written smaller. It must be on the screen already.</summary>
    public void FitInto(float room)
    {
        var width = number.Measure(float.PositiveInfinity, float.PositiveInfinity).Width;
        if (width <= room)
            return;
        Remove(number);
        Add(number = Write(number.Value, MathF.Floor(size * room / width), number.Colour!.Value));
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
        });
        Parent?.Remove(this);
    }

    protected override SKSize MeasureInside(float maxWidth, float maxHeight) => number.Measure(maxWidth, maxHeight);

    protected override void ArrangeInside(SKRect inside) => number.Arrange(inside);
}
