namespace Engine;

/// <summary>The chosen one is a vermilion slab.</summary>
public sealed class TabBar : Tabs
{
    readonly bool isOnPaper;

    public TabBar(string[] names, bool isOnPaper = false) : base(names)
    {
        this.isOnPaper = isOnPaper;
        (Height, Padding, Gap) = (112, 10, 8);
        Ground = Skin.Plain(isOnPaper ? Skin.Rule : Skin.Deep, 34);
        Count = names.Length;
    }

    protected override Overlay NewTab(string name, Badge badge, bool isChosen)
    {
        (badge.Right, badge.Top) = (6, -32); // over the next one it would be that one's
        return new()
        {
            Grow = 1, Height = 92, Ground = isChosen ? Skin.Slab(Skin.Vermilion, 26, false, 5) : null,
            Children =
            [
                new Label(name, isChosen ? TextStyle.Small.Black : TextStyle.Small.Bold)
                {
                    IsOutlined = isChosen, Colour = isChosen ? Skin.White : isOnPaper ? Skin.Text2 : Skin.Mist,
                    TextAlign = Align.Center, Least = 32,
                    Margin = isChosen ? (0, 0, 0, 8) : default(Edges),
                },
                badge,
            ],
        };
    }
}
