namespace Engine;

/// <summary>On the corner of a button: how much stronger its press makes.</summary>
public sealed class GainChip : Row
{
    /// <summary>A share may be far below one percent, and "+0%" would say that it does nothing.</summary>
    static readonly NumberFormat Small = Numbers.In("0.##");

    readonly Number gain;
    readonly Icon icon = new("damage", 36);

    /// <param name="unit">Stands behind the amount.</param>
    public GainChip(string unit = "")
    {
        gain = new(TextStyle.Caption.Black, (value, letters) =>
        {
            letters[0] = '+';
            var length = 1 + (unit.Length > 0 && value.Figures < 10 ? Small : Numbers.Short)(value, letters[1..]);
            unit.CopyTo(letters[length..]);
            return length + unit.Length;
        })
        {
            Colour = new(0xFFD9FFEC),
        };
        (Right, Top, Height, Gap, Padding) = (-8, -24, 52, 4, (17, 0, 23, 0));
        Ground = Skin.Ringed(Skin.Jade.Low, 26);
        Children = [icon, gain];
    }

    /// <summary>The icon of what a press makes more.</summary>
    public string Icon { set => icon.Image = value; }

    public Amount Value { set => gain.Value = value; }
}
