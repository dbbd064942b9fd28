namespace Engine;

/// <summary>On the corner of a button: how much stronger its press makes.</summary>
public sealed class GainChip : Row
{
    readonly Number gain;

    /// <param name="unit">Stands behind the amount.</param>
    public GainChip(string unit = "")
    {
        gain = new(TextStyle.Caption.Black, (value, letters) =>
        {
            letters[0] = '+';
            var length = 1 + Numbers.Short(value, letters[1..]);
            unit.CopyTo(letters[length..]);
            return length + unit.Length;
        })
        {
            Colour = new(0xFFD9FFEC),
        };
        (Right, Top, Height, Gap, Padding) = (-8, -24, 52, 4, (17, 0, 23, 0));
        Ground = Skin.Ringed(Skin.Jade.Low, 26);
        Children = [new Icon("damage", 36), gain];
    }

    public Amount Value { set => gain.Value = value; }
}
