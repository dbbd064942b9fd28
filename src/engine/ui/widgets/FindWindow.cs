namespace Engine;

/// <summary>Shows a find. It shines over its sheet until the player takes it; a press before that hurries it.</summary>
public sealed class FindWindow : Window
{
    const float Shines = 0.25f, Hops = 0.55f;

    readonly Rays rays;
    readonly Icon find;
    readonly Node words;
    readonly Bunting bunting = new() { Left = 8, Right = 8, Top = 84 };
    readonly Overlay cover = new() { Left = 0, Right = 0, Top = 0, Bottom = 0, Sound = "" };
    readonly Button take;

    /// <param name="words">What there is to say of it.</param>
    public FindWindow(string title, string picture, Node words, string button, int rarity)
        : base(title)
    {
        // The window stands lower than others, for the find on top of it.
        (Padding, Gap) = ((0, 620, 0, 0), 32);
        CloseButton.IsVisible = false;
        this.words = words;
        rays = new(rarity) { Left = 0, Right = 0, Height = 4800, Opacity = 0 };
        find = new(picture, 500) { Left = 470, Top = 0 };
        take = new(button, size: ButtonSize.Large)
        {
            Width = 560, Self = Align.Center, Name = "Collect", OnClick = () => _ = Close(),
        };
        Body = [new Row { Justify = Justify.Center, Margin = (0, 126, 0, 16), Children = [words] }, take, bunting];
        Insert(0, find);
        Insert(0, rays);
        Add(cover);
    }

    protected override void OnEnter()
    {
        (bunting.Opacity, take.Opacity) = (0, 0);
        OnlyAnswer = cover;
        var show = new Timeline()
            .Call(Shines, () =>
            {
                Screen?.OnSound("Reward");
                rays.Spread();
                _ = find.Pop();
                Screen?.Scatter(find, new Burst(count: 36) { Seconds = 1.4f, Distance = 560, SparkSize = 40 });
            })
            .Call(Hops, () => _ = words.Hop())
            .Wait(0.1f)
            .Call(() =>
            {
                (bunting.Opacity, take.Opacity) = (1, 1);
                _ = bunting.SlideFrom(-60, 0.3f, Ease.OutBack);
                _ = take.Pop();
                (cover.IsVisible, OnlyAnswer) = (false, take);
            });
        cover.OnClick = Play(show).Finish;
    }

    protected override void ArrangeInside(SKRect inside)
    {
        base.ArrangeInside(inside);
        var sheetTop = Children[2].Bounds.Top;
        (find.Top, rays.Top) = (sheetTop - 520, sheetTop - 280 - rays.Height / 2);
    }
}
