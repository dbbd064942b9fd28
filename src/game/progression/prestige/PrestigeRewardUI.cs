namespace OSTREL.InGame;

/// <summary>Home: what the party has brought, one thing after the other, and the way down again.</summary>
public sealed class PrestigeRewardUI : Overlay
{
    const float SecondsToFade = 0.5f, FirstReward = 0.6f, Pause = 0.6f;

    static readonly string[] Icons = ["ap", "skill_point", "key_elevator"];

    public static readonly TimeSpan FadeTime = TimeSpan.FromSeconds(SecondsToFade);

    readonly TownPicture town = new() { Left = 0, Right = 0, Top = 0, Bottom = 0, Night = 1 };
    readonly Column cells = new() { Gap = 24, Left = 120, Right = 120, Top = 380 };
    readonly Label words = new("", TextStyle.Strong)
    {
        IsOutlined = true, TextAlign = Align.Center, IsVisible = false, Least = 36,
    };
    readonly Label start = new("", TextStyle.Head) { IsOutlined = true, TextAlign = Align.Center };
    readonly Label gold = new("", TextStyle.Strong) { IsOutlined = true, Colour = Skin.Brass };
    readonly Button down = new(Localizer.GetString("PRESTIGE_DOWN"), icon: "arrow_down", size: ButtonSize.Large)
    {
        Name = "Down again",
    };
    readonly Bunting bunting = new() { Left = 0, Right = 0, Top = 0 };
    readonly GroupPhoto party = new() { Left = 0, Right = 0, Top = 0, Bottom = 0 };
    readonly Fireworks fireworks = new() { Left = 0, Right = 0, Top = 0, Bottom = 0 };
    readonly Column foot;
    readonly Overlay lamps = PrestigeReturningUI.Cover(Skin.Brass), dark = PrestigeReturningUI.Cover(SKColors.Black);
    readonly Row title = new()
    {
        Top = 150, Height = 176, MinWidth = 620, Padding = (105, 14, 105, 48), Justify = Justify.Center,
        Ground = Skin.Pennant(Skin.Vermilion, hasRod: true), Overhang = 64,
        Children = [new Label(Localizer.GetString("PRESTIGE_HOME"), TextStyle.Big) { IsOutlined = true }],
    };
    readonly List<(Node Cell, Number Amount, double Value)> rewards = [];

    public PrestigeRewardUI()
    {
        (Left, Right, Top, Bottom, Sound, OnClick) = (0, 0, 0, 0, "", () => { });
        foot = new()
        {
            Gap = 20, Left = 220, Right = 220, Bottom = 110,
            Children =
            [
                words, start,
                new Row { Gap = 12, Justify = Justify.Center, Children = [new Icon("gold", 64), gold] }, down,
            ],
        };
        Children =
        [
            town, lamps,
            new Overlay
            {
                Left = 0, Right = 0, Top = 0, Bottom = 0,
                Ground = Skin.Faded(Skin.Ink.WithAlpha(0), Skin.Ink.WithAlpha(50)),
            },
            fireworks, bunting, title, party, cells, foot, dark,
        ];
    }

    /// <param name="Floor">Where it begins, as is the room.</param>
    public readonly record struct NextJourney(string Floor, string Room, string Gold);

    public Listenable<Unit> OnGotoDungeonClick => down.ToListenable();

    /// <param name="ut">Null where the dungeon earns none.</param>
    public void Initialize(
        InGamePrestigeRunner.RewardData? ut, InGamePrestigeRunner.RewardData[] rewards, NextJourney next)
    {
        foreach (var (icon, reward) in Icons.Zip(rewards))
            Add(icon, reward, AsPromised);
        if (ut is { } tokens)
            Add("token_ut", tokens, Numbers.Token, hasCents: true);
        cells.Children =
        [
            .. this.rewards.Select(reward => reward.Cell).Chunk(2).Select(pair => new Row
            {
                Gap = 24, Padding = pair.Length == 1 ? (306, 0) : 0, Children = pair,
            }),
        ];
        start.Text = Localizer.GetStringFormat("PRESTIGE_NEXT_START", next.Floor, next.Room);
        gold.Text = Localizer.GetStringFormat("PRESTIGE_NEXT_GOLD", next.Gold);
        down.OnClick += () => down.IsWaiting = true;
        Run();
    }

    /// <summary>One line more at the foot, which makes room for it.</summary>
    public void Say(string text)
    {
        (words.Text, words.IsVisible) = (text, text.Length > 0);
        (foot.Gap, foot.Bottom) = words.IsVisible ? (14, 60) : (20, 110);
    }

    /// <summary>The party stands below what it has brought. Who is not painted in time comes later.</summary>
    public void Invite(IEnumerable<UserAdventurerData> fighters)
    {
        var looks = fighters.Select(fighter => CharacterModelData.GetLook(new(fighter.Adventurer!))).ToArray();
        MakeRoom(looks.Length);
        Frames.Current.Forget(async () =>
        {
            foreach (var look in looks)
            {
                var pictures = await Portraits.PaintWalkLater(
                    look, GroupPhoto.PersonWidth, GroupPhoto.PersonHeight, count: 1, turn: 12);
                Join(pictures[0]);
            }
        });
    }

    public void MakeRoom(int people)
    {
        party.MakeRoom(people);
        town.Lit = people;
    }

    public void Join(Painting person) => party.Join(person.ToImage());

    /// <summary>The night falls, and with it the view.</summary>
    public void FadeIn() => Play(new Timeline()
        .Then(SecondsToFade, Ease.Linear, part => dark.Opacity = part)
        .Call(() =>
        {
            foreach (var child in Children)
                child.IsVisible = child == dark;
        })
        .Then(SecondsToFade, Ease.Linear, part => dark.Opacity = 1 - part));

    /// <summary>A press shows all at once.</summary>
    void Run()
    {
        foreach (var (cell, amount, _) in rewards)
            (cell.Opacity, amount.Value) = (0, 0);
        (foot.Opacity, bunting.Opacity) = (0, 0);
        // The town is the one that they have walked to. Its light grows calm, and the words come.
        Flare(PrestigeReturningUI.Lamplight, SecondsToFade);
        var show = new Timeline().Then(SecondsToFade, Ease.Linear, part => title.Opacity = part);
        foreach (var (index, reward) in rewards.Index())
            show.Call(FirstReward + Pause * index, () => Bring(reward, index));
        show.Wait(Pause).Call(() =>
        {
            bunting.Opacity = 1;
            bunting.SlideFrom(-150, 0.35f, Ease.OutBack);
            foot.Rise();
            party.Cheer();
            fireworks.Light();
            Flare(0.4f, 0.9f);
            Screen?.OnSound("LevelUpSuccess");
        });
        var showing = Play(show);
        OnClick = showing.Finish;
    }

    void Bring((Node Cell, Number Amount, double Value) reward, int index)
    {
        reward.Cell.Opacity = 1;
        reward.Cell.Pop();
        reward.Amount.CountTo(reward.Value, Pause);
        Screen?.OnSound("Reward");
        reward.Cell.Sparkle();
        party.Hop(index);
        Flare(0.2f, 0.5f);
    }

    /// <summary>For a moment all lamps of the town burn brighter.</summary>
    void Flare(float most, float seconds) => lamps.Tween(seconds, Ease.Out, part => lamps.Opacity = most * (1 - part));

    /// <summary>
    /// Before they left, the player has read from where on there is more. Here he sees what they have.
    /// </summary>
    void Add(string icon, InGamePrestigeRunner.RewardData reward, NumberFormat format, bool hasCents = false)
    {
        var value = (double)reward.Count;
        if (value <= 0)
            return;
        var amount = new Number(TextStyle.Big, (number, letters) =>
        {
            letters[0] = '+';
            return 1 + format(number, letters[1..]);
        })
        {
            Colour = Skin.Good, Value = value, IsPrice = hasCents,
        };
        var cell = new PopupPrestigeRewardCellUI(icon, reward.Name, amount, hasInfo: false)
        {
            Note = Localizer.GetString($"PRESTIGE_USE_{icon}"),
        };
        rewards.Add((cell, amount, value));
    }

    /// <summary>Written as on the way here, so that 1,128 points are 1.12K in both places.</summary>
    static int AsPromised(Amount value, Span<char> letters)
    {
        var text = LargeNumberExtra.ScientificNotation(value.Figures, 0);
        text.CopyTo(letters);
        return text.Length;
    }
}
