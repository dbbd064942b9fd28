namespace Engine;

/// <summary>Pages of one size side by side: swiped, or moved with the arrows at the edges.</summary>
public sealed class Carousel : Column
{
    readonly ScrollView strip;
    readonly Row dots = new() { Gap = 16, Justify = Justify.Center, Height = 26 };
    readonly Overlay back, on;
    readonly int count;
    readonly bool hasArrowOn;
    double moved;

    /// <param name="arrowsOut">So far they reach beyond the pages.</param>
    public Carousel(
        IReadOnlyList<Node> pages, float width, float height, bool hasArrowOn = true, float arrowsOut = 40)
    {
        (Gap, count, this.hasArrowOn) = (24, pages.Count, hasArrowOn);
        foreach (var page in pages)
            (page.Width, page.Height) = (width, height);
        strip = new(isAcross: true, pages) { Snap = width, Grow = 0 };
        (back, on) = (Arrow(-1), Arrow(1));
        (back.Left, on.Right) = (-arrowsOut, -arrowsOut);
        strip.OnScroll += ShowPage;
        strip.OnScroll += () => moved = Screen?.Time ?? 0;
        Children =
        [
            new Overlay { Width = width, Height = height, Self = Align.Center, Children = [strip, back, on] }, dots,
        ];
        ShowPage();
    }

    /// <summary>
    /// After so many seconds without a touch it moves on by itself, from the last page to the first. With 0 it never
    /// does.
    /// </summary>
    public float Rest { get; init; }

    /// <summary>False for pictures that only adorn: an arrow would promise something else to choose.</summary>
    public bool HasArrows { get; init; } = true;

    public int Page { get; private set; } = -1;
    public Action<int>? OnPage { get; set; }

    public void GoTo(int page) => strip.Glide(page * strip.Snap - strip.Offset, 0.3f);

    protected override void OnEnter()
    {
        ShowArrows();
        if (Rest <= 0 || count < 2 || Screen is not { IsCalm: false, HasMotion: true } screen)
            return;
        moved = screen.Time;
        Tween(float.PositiveInfinity, Ease.Linear, _ =>
        {
            if (screen.Time - Math.Max(moved, screen.LastInput) >= Rest)
                GoTo((Page + 1) % count);
        });
    }

    Overlay Arrow(int step) => new()
    {
        Width = 104, Height = 104, SinksIn = true, Ground = Skin.Disc(Skin.Cream, isTool: false),
        OnClick = () => GoTo((Page + step + count) % count),
        Children = [new Chevron(turn: -90 * step) { Self = Align.Center, Margin = (0, 0, 0, 8) }],
    };

    void ShowPage()
    {
        var page = (int)MathF.Round(strip.Offset / strip.Snap);
        if (page == Page)
            return;
        Page = page;
        ShowArrows();
        dots.Children = [.. Enumerable.Range(0, count).Select(dot => new Overlay
        {
            Width = dot == page ? 64 : 26, Height = 26, OnClick = () => GoTo(dot),
            Ground = Skin.Ringed(dot == page ? Skin.Brass : new(0xFF4D8798), 13),
        })];
        OnPage?.Invoke(page);
    }

    /// <summary>
    /// Where the pages move by themselves both arrows stay: whoever presses one would meet the page in its place.
    /// </summary>
    void ShowArrows()
    {
        var isRound = Rest > 0 && count > 1;
        (back.IsVisible, on.IsVisible, dots.IsVisible) = (
            HasArrows && (isRound || Page > 0), HasArrows && (isRound || (hasArrowOn && Page < count - 1)), count > 1);
    }
}
