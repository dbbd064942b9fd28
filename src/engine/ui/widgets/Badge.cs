namespace Engine;

/// <summary>A small number at the upper right corner of what has news. Hidden at 0; -1 shows "!".</summary>
public sealed class Badge : Row
{
    readonly Label label = new("", TextStyle.Caption.Black) { Colour = Skin.White };

    public Badge()
    {
        (Right, Top, Height, MinWidth) = (-8, -10, 52, 52);
        (Padding, Justify, Ground) = ((15, 0), Justify.Center, Skin.Ringed(Skin.Vermilion.Mid, 26));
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
            label.Text = value switch { < 0 => "!", > 9 => "9+", _ => value.ToString() };
            IsVisible = value != 0;
        }
    }
}
