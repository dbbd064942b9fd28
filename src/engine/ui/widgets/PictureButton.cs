namespace Engine;

/// <summary>A way to somewhere else: a large picture and its name below. Several share a row.</summary>
public sealed class PictureButton : Column
{
    public PictureButton(string icon, string text)
    {
        (Height, Grow, SinksIn, Align, Justify) = (260, 1, true, Align.Center, Justify.Center);
        (Padding, Gap, Ground) = ((20, 12, 20, 28), 10, Skin.Slab(Skin.Azure));
        Children =
        [
            new Icon(icon, 128),
            new Label(text, TextStyle.Strong)
            {
                IsOutlined = true, TextAlign = Align.Center, Least = 36, Lines = 2, ShrinksFirst = true,
            },
        ];
    }
}
