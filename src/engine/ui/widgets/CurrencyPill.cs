namespace Engine;

/// <summary>What the player owns, beside its sign.</summary>
public sealed class CurrencyPill : Row
{
    readonly Number number;

    public CurrencyPill(string icon, NumberFormat? format = null)
    {
        number = new(TextStyle.Strong, format) { Colour = Skin.White, IsPrice = format is not null };
        (Height, Padding) = (80, (97, 0, 31, 0));
        Ground = Skin.Glassy(40);
        Children = [number, new Icon(icon, 96) { Left = -7, Top = -8 }];
    }

    public Amount Value { get => number.Value; set => number.Value = value; }

    public Motion CountTo(Amount value, float seconds) => number.CountTo(value, seconds);
}
