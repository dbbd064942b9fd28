namespace Engine;

/// <summary>Names next to each other, of which one is chosen.</summary>
public abstract class Tabs(string[] names) : Row
{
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

    protected void Build() => Children = [.. names.Select((name, tab) => NewTab(name, tab, tab == Chosen).With(node =>
        node.OnClick = () =>
        {
            Chosen = tab;
            OnChoose?.Invoke(tab);
        }))];

    protected abstract Overlay NewTab(string name, int tab, bool isChosen);
}

/// <summary>Pages: the chosen one is a vermilion slab.</summary>
public sealed class TabBar : Tabs
{
    readonly Badge[] badges;

    public TabBar(string[] names, int chosen = 0, bool isOnPaper = false) : base(names)
    {
        badges = [.. names.Select(_ => new Badge { Right = 2, Top = -18 })];
        (Height, Padding, Gap, IsOnPaper) = (112, 10, 8, isOnPaper);
        Ground = Skin.Plain(isOnPaper ? Skin.Rule : Skin.Deep, 34);
        Chosen = chosen;
        Build();
    }

    public bool IsOnPaper { get; }

    public void ShowNews(int tab, int count) => badges[tab].Count = count;

    protected override Overlay NewTab(string name, int tab, bool isChosen) => new()
    {
        Grow = 1, Height = 92, Ground = isChosen ? Skin.Slab(Skin.Vermilion, 26, false, 5) : null,
        Children =
        [
            new Label(name, isChosen ? TextStyle.Small.Black : TextStyle.Small.Bold)
            {
                IsOutlined = isChosen, Colour = isChosen ? Skin.White : IsOnPaper ? Skin.Text2 : Skin.Mist,
                TextAlign = Align.Center, Least = 32,
                Margin = isChosen ? (0, 0, 0, 8) : default(Edges),
            },
            badges[tab],
        ],
    };
}

/// <summary>Pages inside a page: words with a line below them.</summary>
public sealed class SubTabs : Tabs
{
    public SubTabs(string[] names, int chosen = 0) : base(names)
    {
        (Height, Align) = (70, Align.Stretch);
        Chosen = chosen;
        Build();
    }

    protected override Overlay NewTab(string name, int tab, bool isChosen) => new()
    {
        Grow = 1,
        Children =
        [
            new Label(name, isChosen ? TextStyle.Body.Black : TextStyle.Body.Bold)
            {
                TextAlign = Align.Center, Colour = isChosen ? Skin.White : Skin.Mist, Least = 32,
                Margin = (8, 0, 8, 8),
            },
            new Overlay
            {
                Left = 0, Right = 0, Bottom = 0, Height = 8,
                Ground = Skin.Plain(isChosen ? Skin.Brass : new(0xFF2F6F82), 4),
            },
        ],
    };
}
