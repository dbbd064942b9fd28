namespace Engine;

/// <summary>A hit: it flies up and vanishes by itself.</summary>
public sealed class DamageNumber : Node
{
    readonly Number number;

    public DamageNumber(Amount damage, float size, SKColor colour)
    {
        number = new(new(size, size, Weight.BlackItalic)) { IsOutlined = true, Colour = colour, Value = damage };
        Add(number);
    }

    public static DamageNumber Normal(Amount damage) => new(damage, 72, Skin.White);
    public static DamageNumber Party(Amount damage) => new(damage, 56, new(0xFFBFF3D4));
    public static DamageNumber Critical(Amount damage) => new(damage, 104, Skin.Brass);
    public static DamageNumber Skill(Amount damage) => new(damage, 84, new(0xFF8FD0FF));
    public static DamageNumber CriticalSkill(Amount damage) => new(damage, 120, new(0xFFFF9A6E));

    public async Task Fly(float aside, float climb)
    {
        await Tween(0.7f, Ease.Linear, part =>
        {
            if (!IsCalm)
            {
                Shift = new(aside * part, -climb * Ease.Out(part));
                Scale = 1.25f - 0.25f * Math.Min(1, part * 7);
            }
            // Not the whole: that would need a picture of its own in every frame.
            number.Opacity = Math.Min(1, (1 - part) * 2.8f);
        });
        Parent?.Remove(this);
    }

    protected override SKSize MeasureInside(float maxWidth, float maxHeight) => number.Measure(maxWidth, maxHeight);

    protected override void ArrangeInside(SKRect inside) => number.Arrange(inside);
}
