namespace Engine;

/// <summary>A tool with a name and, below it, what stands behind it. Several share a row.</summary>
public sealed class Tile : Overlay
{
    readonly Label amount = new("", TextStyle.Caption) { Colour = new(0xFFCFE9EE) };
    readonly Badge badge = new();

    public Tile(string icon, string title)
    {
        (Height, Grow, SinksIn, Ground) = (132, 1, true, Skin.Slab(Skin.Petrol, hasGlint: false));
        Children =
        [
            new Row
            {
                Gap = 16, Padding = (18, 0, 18, 12),
                Children =
                [
                    new Icon(icon, 88),
                    new Column
                    {
                        Grow = 1, Shrink = 1,
                        Children = [new Label(title, TextStyle.Small.Black) { IsOutlined = true, Least = 32 }, amount],
                    },
                ],
            },
            badge,
        ];
    }

    public string Amount { get => amount.Text; set => amount.Text = value; }
    public int News { get => badge.Count; set => badge.Count = value; }
}
