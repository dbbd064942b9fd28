namespace Engine;

/// <summary>Names of pages next to each other. The chosen one is a vermilion slab.</summary>
public sealed class TabBar : Row
{
    readonly string[] names;
    readonly Badge[] badges;
    readonly bool isOnPaper;

    public TabBar(string[] names, bool isOnPaper = false)
    {
        (this.names, this.isOnPaper) = (names, isOnPaper);
        (Height, Padding, Gap) = (112, 10, 8);
        badges = [.. names.Select(_ => new Badge { Right = -14, Top = -32 })];
        Ground = Skin.Plain(isOnPaper ? Skin.Rule : Skin.Deep, 34);
        Count = names.Length;
    }

    public Action<int>? OnChoose { get; set; }

    public int Chosen
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            Build();
        }
    }

    /// <summary>Not everybody sees the last ones.</summary>
    public int Count
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            Build();
        }
    }

    public void ShowNews(int tab, int count) => badges[tab].Count = count;

    void Build() => Children = [.. names.Take(Count).Select((name, tab) => NewTab(name, badges[tab], tab == Chosen)
        .With(node => node.OnClick = () =>
        {
            Chosen = tab;
            OnChoose?.Invoke(tab);
        }))];

    Overlay NewTab(string name, Badge badge, bool isChosen) => new()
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
