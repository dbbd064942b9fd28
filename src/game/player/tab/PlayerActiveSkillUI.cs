namespace OSTREL.InGame;

/// <summary>A skill in the list: what it does now and on the next level, and the price of that.</summary>
public sealed class PlayerActiveSkillUI : Row
{
    /// <param name="Level">0 while it is not learned.</param>
    /// <param name="NextMp">Stronger skills may cost more.</param>
    /// <param name="First">Markup.</param>
    public readonly record struct Look(uint Level, int Mp, int NextMp, string First, string Second);

    readonly Label level = new("", TextStyle.Small.Black) { IsOutlined = true, Bottom = 4 };
    readonly Label mp = new("", TextStyle.Body.Black) { Colour = Skin.Azure.Low };
    readonly Label first = new("", TextStyle.Small) { IsMarkup = true, Least = 32 };
    readonly Label second = new("", TextStyle.Small) { Colour = Skin.Text2, Shrink = 1, Least = 28 };
    readonly WorthUI worth = new();
    readonly Overlay picture;
    readonly RoundButton info;
    readonly BuyButton levelUp;
    uint? shownLevel;
    Promise<uint> target;

    public PlayerActiveSkillUI(string icon, string name)
    {
        (Height, Gap, Padding, Ground) = (232, 24, (22, 22, 22, 30), Skin.Card);
        (info, levelUp) = (new("info", Skin.Azure, 68) { Name = $"About {name}" }, new() { Name = LevelButton(name) });
        picture = new()
        {
            Width = 156, Height = 156, Ground = Skin.Ringed(Skin.Raise, 30, 6),
            Children = [new Icon(icon, 106) { Self = Align.Center, Margin = (0, 0, 0, 18) }, level],
        };
        Children =
        [
            picture,
            new Column
            {
                Grow = 1, Gap = 6,
                Children =
                [
                    new Row
                    {
                        Gap = 8, Height = 68,
                        Children =
                        [
                            new Label(name, TextStyle.Strong) { Shrink = 1, Least = 36 },
                            new Icon("mp", 40), mp, new Overlay { Grow = 1 }, info,
                        ],
                    },
                    first, new Row { Gap = 20, Children = [worth, second] },
                ],
            },
            levelUp,
        ];
    }

    public Listenable<Unit> OnDetail => info.ToListenable();
    public Listenable<Unit> OnLevelUp => levelUp.ToListenable();

    /// <summary>
    /// The level that the player has had time to read. The next one costs a thousand times as much, and more gold or a
    /// second press must not buy it by mistake.
    /// </summary>
    public uint Target => target.ReadAt(Now);

    double Now => Screen?.Time ?? 0;

    /// <summary>The name of the button that raises a skill.</summary>
    public static string LevelButton(string skill) => $"Buy {skill}";

    public void Show(Look look)
    {
        level.Text = look.Level > 0 ? Localizer.GetStringFormat("INGAME_PlayerInfoUI_LEVEL", look.Level) : "";
        mp.Text = look.NextMp == look.Mp ? $"{look.Mp}" : $"{look.Mp} → {look.NextMp}";
        (first.Text, second.Text) = (look.First, look.Second);
        if (look.Level > shownLevel)
            picture.Hop(8);
        if (shownLevel == 0 && look.Level > 0)
            picture.Sparkle();
        shownLevel = look.Level;
        ChooseWords();
    }

    /// <summary>While the skill runs, now and with the levels that a press buys.</summary>
    public void ShowWorth(Worth now, Worth next)
    {
        worth.Show(now, next);
        ChooseWords();
    }

    public void Show(LevelOffer offer)
    {
        offer.ShowOn(levelUp);
        var next = (shownLevel ?? 0) + offer.Levels;
        if (next != target.Now)
            target = target.Now == 0 ? new(next) : target.Change(next, Now);
    }

    /// <summary>
    /// The sum needs the whole line, and holds the second effect. Once the skill is learned, what the next level brings
    /// needs the line.
    /// </summary>
    void ChooseWords() => second.IsVisible = !worth.IsVisible && shownLevel == 0;
}
