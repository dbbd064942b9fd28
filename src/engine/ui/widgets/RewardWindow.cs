namespace Engine;

/// <summary>
/// A box shakes, opens with a flash, and its prizes appear one after the other. Any press shows all at once. With the
/// same picture for both states nothing opens: for a relic that was found, or an adventurer who joins.
/// </summary>
public sealed class RewardWindow : Window
{
    readonly Rays rays;
    readonly Icon box;
    readonly Row prizes = new() { Wraps = true, Justify = Justify.Center, Gap = 24, LineGap = 24, Align = Align.Start };
    readonly Bunting bunting = new() { Left = 8, Right = 8, Top = 84 };
    readonly Overlay flash = new()
    {
        Ground = Skin.Plain(Skin.White), IsInert = true, Left = 0, Right = 0, Top = 0, Bottom = 0,
    };
    readonly Overlay cover = new() { Left = 0, Right = 0, Top = 0, Bottom = 0, Sound = "" };
    readonly string openBox;

    public RewardWindow(
        string title, string box, string openBox, IReadOnlyList<Node> prizes, string button, int rarity = 3)
        : base(title)
    {
        // The window stands lower than others, for the box on top of it.
        Padding = (0, 620, 0, 0);
        CloseButton.IsVisible = false;
        this.openBox = openBox;
        this.prizes.Children = prizes;
        rays = new(rarity) { Left = 0, Right = 0, Height = 4800, Opacity = 0 };
        this.box = new(box, 500) { Left = 470, Top = 0 };
        (flash.Opacity, Gap) = (0, 32);
        Collect = new(button, size: ButtonSize.Large)
        {
            Width = 560, Self = Align.Center, Name = "Collect", OnClick = () => _ = Close(),
        };
        Body =
        [
            new ScrollView(this.prizes) { Margin = (0, 110, 0, 0), Inset = (0, 16), Grow = 0, Shrink = 1 },
            Collect, bunting,
        ];
        Insert(0, this.box);
        Insert(0, rays);
        Add(flash);
        Add(cover);
    }

    /// <summary>Closes the window unless told otherwise.</summary>
    public Button Collect { get; }

    protected override void OnEnter()
    {
        var hasLid = openBox != box.Image;
        // Where nothing has to open first, an empty sheet would only look broken.
        foreach (var prize in prizes.Children)
            prize.Opacity = hasLid ? 0 : 1;
        (bunting.Opacity, Collect.Opacity) = (0, 0);
        OnlyAnswer = cover;
        var opened = hasLid ? 0.8f : 0.25f;
        var show = new Timeline();
        if (hasLid && !Screen!.IsCalm)
            show.At(0.2f, 0.6f, Ease.Linear, part => box.Shift = new(part < 1 ? 8 * MathF.Sin(part * 60) : 0, 0));
        show.Call(opened, () =>
        {
            box.Image = openBox;
            Screen?.OnSound(hasLid ? "OpenBox" : "Reward");
            rays.Spread();
        });
        if (hasLid)
            show.At(opened, 0.08f, Ease.Linear, part => flash.Opacity = part < 1 ? 0.5f * (1 - part) : 0);
        foreach (var (index, prize) in prizes.Children.Index())
            show.Call(opened + 0.3f + 0.08f * index, () => _ = hasLid ? Appear(prize) : prize.Hop());
        show.Call(() => Screen?.OnSound("Reward"))
            .Wait(0.1f).Call(() => Appear(bunting)).Call(() => Appear(Collect))
            .Call(() => (cover.IsVisible, OnlyAnswer) = (false, Collect));
        var opening = Play(show);
        cover.OnClick = opening.Finish;
    }

    protected override void ArrangeInside(SKRect inside)
    {
        base.ArrangeInside(inside);
        var sheetTop = Children[2].Bounds.Top;
        (box.Top, rays.Top) = (sheetTop - 520, sheetTop - 280 - rays.Height / 2);
    }

    static Motion Appear(Node node)
    {
        node.Opacity = 1;
        return node is Bunting ? node.SlideFrom(-60, 0.3f, Ease.OutBack) : node.Pop();
    }
}
