namespace OSTREL.InGame;

/// <summary>One kind of box closely: what may be in it, how many to open, and the ways to open them.</summary>
public sealed class ItemBoxDetailsUI : Column
{
    /// <summary>A button: what happens, what it takes, and why it cannot be pressed now.</summary>
    /// <param name="Icon">Of what it takes; empty when it takes nothing.</param>
    public sealed record Way(string Text, string Icon, string Price, Enamel Enamel, string Obstacle = "");

    /// <param name="Count">Empty for a box that is only explained.</param>
    /// <param name="Prizes">Nothing for boxes that keep their secret.</param>
    public sealed record Look(
        string Name, string Text, string Icon, int Rarity, string Count, IReadOnlyList<PrizeLook> Prizes)
    {
        /// <summary>Over the prizes.</summary>
        public string Heading { get; init; } = "";
        public bool IsToken { get; init; }

        /// <summary>It is the player's own, and the market is open to him.</summary>
        public bool CanSell { get; init; }

        /// <summary>The key that opens it, and how many there are.</summary>
        public (string Icon, int Count)? Key { get; init; }

        /// <summary>The shop that has such keys is open.</summary>
        public bool CanBuyKeys { get; init; }

        /// <summary>When the dungeon of the box opens or closes.</summary>
        public string Period { get; init; } = "";
        public bool IsLocked { get; init; }

        /// <summary>There is a list with all amounts.</summary>
        public bool HasMore { get; init; }

        public int Chosen { get; init; } = 1;
        public int Most { get; init; } = 1;
        public IReadOnlyList<Way> Ways { get; init; } = [];
    }

    /// <summary>From so many boxes on the player can choose a number. Fewer open one by one, or all at once.</summary>
    const int WorthCounting = 4;

    readonly Column head = new();
    readonly ButtonRow ways = new();
    readonly RoundButton least = NewTool("min"), fewer = NewTool("minus"), more = NewTool("plus"),
        most = NewTool("max", "All of them");
    readonly Label count = new("", TextStyle.Big) { TextAlign = Align.Center, Width = 220 };
    readonly Row counter;
    readonly RoundButton info = new("info", Skin.Azure, 76) { Name = "All prizes" };
    readonly Emitter<int> onWay = new();
    readonly Emitter<int> onCount = new();
    readonly Emitter<Unit> onSell = new(), onShop = new();
    IReadOnlyList<PrizeLook>? prizes;
    string[] prices = [];
    int chosen, limit;

    public ItemBoxDetailsUI()
    {
        Gap = 32;
        counter = new() { Gap = 16, Justify = Justify.Center, Children = [least, fewer, count, more, most] };
        least.OnClick = () => onCount.Emit(1);
        fewer.OnClick = () => onCount.Emit(chosen - 1);
        more.OnClick = () => onCount.Emit(chosen + 1);
        most.OnClick = () => onCount.Emit(limit);
    }

    /// <summary>The place of the button that was pressed.</summary>
    public Listenable<int> OnOpenBox => onWay;

    /// <summary>The number that the player wants to open.</summary>
    public Listenable<int> OnCount => onCount;
    public Listenable<Unit> OnSell => onSell;

    /// <summary>The player has no key for the box, and wants to buy one.</summary>
    public Listenable<Unit> OnShop => onShop;
    public Listenable<Unit> OnLotteryDetailsButtonClick => info.ToListenable();

    public void Show(Look look)
    {
        (chosen, limit, count.Text) = (look.Chosen, look.Most, $"{look.Chosen}");
        (least.IsEnabled, fewer.IsEnabled) = (look.Chosen > 1, look.Chosen > 1);
        (more.IsEnabled, most.IsEnabled) = (look.Chosen < look.Most, look.Chosen < look.Most);
        counter.IsVisible = look.Most >= WorthCounting && look.Ways.Count > 0;
        head.Children = [HeadOf(look)];
        ShowWays(look.Ways);
        // The prizes stay as they are, also where the player has scrolled to.
        if (prizes is not null)
            return;
        prizes = look.Prizes;
        Children = [head, .. ListOf(look), counter, ways];
    }

    Node[] ListOf(Look look) => look.Prizes.Count == 0 ? [] :
    [
        new Row
        {
            Gap = 20,
            Children =
            [
                new Label(look.Heading, TextStyle.Strong),
                new Node { Grow = 1, Height = 4, Ground = Skin.Plain(Skin.Rule, 2) },
                info.With(button => button.IsVisible = look.HasMore),
            ],
        },
        PrizeLine.List(look.Prizes).With(list => (list.Ground, list.MaxHeight) = (Skin.Well, PrizeLine.HeightOf(7))),
    ];

    Row HeadOf(Look look) => new()
    {
        Gap = 36,
        Children =
        [
            new Overlay
            {
                Children =
                [
                    new ItemPicture(look.Icon, look.Rarity, look.Count, 340),
                    new Icon("nft_badge", 76) { Left = 16, Top = 16, IsVisible = look.IsToken }.With(mark =>
                        mark.OnClick = () => mark.Screen!.ShowTooltip(
                            mark, new Tooltip("", Localizer.GetString("BAG_TOKEN_WHERE")))),
                ],
            },
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 16, Align = Align.Start,
                Children =
                [
                    new Label(look.Name, TextStyle.Title) { Lines = 2, Least = 44 },
                    new Label(look.Text, TextStyle.Body) { Colour = Skin.Text2, Lines = 4 },
                    look.IsToken ? WayChip.ToMarket(look.CanSell ? () => onSell.Emit(default) : null) : new Space(),
                    look is { Key: { Count: 0 } missing, CanBuyKeys: true }
                        ? WayChip.ToShop(missing.Icon, () => onShop.Emit(default))
                        : look.Key is { } key
                        ? new Chip(Localizer.GetStringFormat("BOX_KEYS", key.Count), icon: key.Icon, height: 64)
                        : new Space(),
                    look.Period.Length > 0
                        ? new Chip(look.Period, icon: look.IsLocked ? "lock" : "clock", height: 64)
                        : new Space(),
                ],
            },
        ],
    };

    void ShowWays(IReadOnlyList<Way> wanted)
    {
        ways.IsVisible = wanted.Count > 0;
        string[] needed = [.. wanted.Select(way => way.Icon)];
        if (!prices.SequenceEqual(needed))
            ways.Children = [.. wanted.Select((way, place) => new Button(way.Text, way.Enamel, size: ButtonSize.Large)
            {
                Grow = 1, Name = $"Open {place + 1}", OnClick = () => onWay.Emit(place),
            })];
        prices = needed;
        foreach (var (way, node) in wanted.Zip(ways.Children))
        {
            var button = (Button)node;
            (button.Text, button.IsEnabled, button.Reason) = (way.Text, way.Obstacle.Length == 0, way.Obstacle);
            if (way.Icon.Length > 0)
                button.ShowPrice(way.Icon, way.Price);
        }
    }

    static RoundButton NewTool(string icon, string name = "") => new(icon, Skin.Azure) { Name = name };
}
