namespace OSTREL.InGame;

/// <summary>The adviser's window: the next aim, what pays most now, and the way to the help pages.</summary>
public sealed class AdviceUI : Column
{
    /// <param name="Gain">The number that counts.</param>
    /// <param name="Text">Markup: what it brings.</param>
    /// <param name="Go">The words on the button.</param>
    /// <param name="Points">Skill points that the press itself takes; 0 for none.</param>
    public readonly record struct Tip(
        string Icon, string Gain, string Title, string Text, string Go, int Points = 0);

    /// <param name="Aim">Empty where there is none; then so is the way.</param>
    /// <param name="Part">How much of the way is done, 0 to 1.</param>
    /// <param name="Boss">What it takes to beat a boss who is too strong; empty where there is none.</param>
    public readonly record struct Look(
        string Icon, string Aim, string Way, float Part, string Boss, IReadOnlyList<Tip> Advice);

    readonly Emitter<int> onFollow = new();
    readonly Picture page = new() { Left = 6, Right = 6, Top = 6, Bottom = 6 };
    readonly Row help;

    /// <param name="isChoice">All of it is equally good, and there is nothing to explain.</param>
    public AdviceUI(bool isChoice = false)
    {
        Gap = 24;
        help = new()
        {
            Name = "Help pages", Gap = 28, Padding = (20, 14, 36, 26), SinksIn = true,
            Ground = Skin.Slab(Skin.Cream, 32, hasGlint: false),
            Children =
            [
                new Overlay { Width = 236, Height = 136, Ground = Skin.Ringed(Skin.Deep, 20, 6), Children = [page] },
                new Label(Localizer.GetString("TUTORIAL_IMAGE_007_reward1_TITLE"), TextStyle.Strong) { Grow = 1 },
                new Icon("arrow_next", 68),
            ],
            IsVisible = !isChoice,
        };
    }

    /// <summary>The first of the help pages.</summary>
    public SKImage? HelpPicture { set => page.Texture = value; }

    /// <summary>The player wants to do this; counted from 0.</summary>
    public Listenable<int> OnFollow => onFollow;
    public Listenable<Unit> OnHelp => help.ToListenable();

    public void Show(Look look) => Children =
    [
        .. look.Aim.Length > 0 ? [AimOf(look)] : Array.Empty<Node>(),
        .. look.Advice.Select(RowOf),
        .. look.Advice.Count == 0 ? [Calm(look.Boss.Length > 0 ? "PRACTISE" : "CALM")] : Array.Empty<Node>(),
        help,
    ];

    /// <summary>On dark ground: this is where the party goes anyway, and nothing to be pressed.</summary>
    static Row AimOf(Look look) => new()
    {
        Gap = 28, Padding = (32, 28, 36, 32), Ground = Skin.Plain(Skin.Base, 32),
        Children =
        [
            new Icon(look.Icon, 132),
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 14,
                Children =
                [
                    new Label(look.Aim, TextStyle.Strong) { Colour = Skin.White, Lines = 2 },
                    new Gauge(Skin.Jade, 48, new Label(look.Way, TextStyle.Caption.Black) { IsOutlined = true })
                    {
                        Part = look.Part, IsVisible = look.Way.Length > 0,
                    },
                    new Label(look.Boss, TextStyle.Small)
                    {
                        Colour = Skin.Mist, Lines = 2, IsVisible = look.Boss.Length > 0,
                    },
                ],
            },
        ],
    };

    /// <summary>No button stands out: the player reads what each of them brings, and chooses.</summary>
    Row RowOf(Tip tip, int place) => new()
    {
        Gap = 24, Padding = (22, 22, 26, 32), Ground = Skin.Card,
        Children =
        [
            new ItemPicture(tip.Icon, rarity: 1, tip.Gain, size: 156),
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 4,
                Children =
                [
                    new Label(tip.Title, TextStyle.Strong) { Least = 36 },
                    new Label(tip.Text, TextStyle.Small) { IsMarkup = true, Lines = 3 },
                ],
            },
            new Button(tip.Go, Skin.Azure, size: ButtonSize.Small)
            {
                Name = $"Follow {place + 1}", Width = 248, Height = 128, OnClick = () => onFollow.Emit(place),
            }.With(button =>
            {
                if (tip.Points > 0)
                    button.ShowPrice("skill_point", $"{tip.Points}");
            }),
        ],
    };

    static EmptyState Calm(string words) => new(
        "menu_reward", Localizer.GetString($"ADVICE_{words}_TITLE"), Localizer.GetString($"ADVICE_{words}_TEXT"));
}
