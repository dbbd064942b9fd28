namespace Engine;

/// <summary>A small number at the upper right corner of what has news. Hidden at 0; -1 shows "!".</summary>
public sealed class Badge : Row
{
    /// <summary>In place of a number: a blue point for what may be done at any time, or never.</summary>
    public const int AtLeisure = -2;

    readonly Label label = new("", TextStyle.Caption.Black) { Colour = Skin.White };

    public Badge()
    {
        (Right, Top) = (-8, -10);
        (Padding, Justify) = ((15, 0), Justify.Center);
        Children = [label];
        IsVisible = false;
    }

    public int Count
    {
        get;
        set
        {
            if (value != 0 && value != field)
                Pop();
            field = value;
            label.Text = value switch { AtLeisure => "", < 0 => "!", > 9 => "9+", _ => value.ToString() };
            var (colour, size) = value == AtLeisure ? (Skin.Azure, 36) : (Skin.Vermilion, 52);
            (Height, MinWidth, Ground) = (size, size, Skin.Ringed(colour.Mid, size / 2));
            IsVisible = value != 0;
        }
    }
}
