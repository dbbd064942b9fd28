using Engine;
using Loomwork;
using OSTREL.Common;
using OSTREL.Database;
using OSTREL.Localization;
using OSTREL.Shared;

namespace OSTREL.InGame;

/// <summary>Home: what the party has brought, one thing after the other, and the way down again.</summary>
public sealed class PrestigeRewardUI : Overlay
{
    const float SecondsToFade = 0.5f, FirstReward = 0.7f, Pause = 0.45f;

    static readonly string[] Icons = ["ap", "skill_point", "key_elevator"];

    public static readonly TimeSpan FadeTime = TimeSpan.FromSeconds(SecondsToFade);

    readonly Column cells = new() { Gap = 24, Left = 120, Right = 120, Top = 1330 };
    readonly Label start = new("", TextStyle.Head) { IsOutlined = true, TextAlign = Align.Center };
    readonly Button down = new(Localizer.GetString("PRESTIGE_DOWN"), icon: "arrow_down", size: ButtonSize.Large)
    {
        Name = "Down again",
    };
    readonly Bunting bunting = new() { Left = 0, Right = 0, Top = 0 };
    readonly Row party = new() { Left = 40, Right = 40, Top = 1800, Height = 280, Justify = Justify.Center };
    readonly Column foot;
    readonly Overlay light = Cover(Skin.Paper);
    readonly Overlay dark = Cover(SKColors.Black).With(cover => cover.Opacity = 0);
    readonly List<(Node Cell, Number Amount, double Value)> rewards = [];

    public PrestigeRewardUI()
    {
        (Left, Right, Top, Bottom, Sound, OnClick) = (0, 0, 0, 0, "", () => { });
        foot = new() { Gap = 28, Left = 220, Right = 220, Bottom = 150, Children = [start, down] };
        Children =
        [
            new TownPicture { Left = 0, Right = 0, Top = 0, Bottom = 0, Night = 1 },
            new Overlay
            {
                Left = 0, Right = 0, Top = 0, Bottom = 0, Ground = Skin.Faded(Skin.Ink.WithAlpha(0), Skin.Ink.WithAlpha(110)),
            },
            bunting,
            new Row
            {
                Top = 250, Height = 176, MinWidth = 620, Padding = (105, 14, 105, 48), Justify = Justify.Center,
                Ground = Skin.Pennant(Skin.Vermilion, hasRod: true), Overhang = 64,
                Children =
                [
                    new Label(Localizer.GetString("PRESTIGE_HOME"), TextStyle.Big) { IsOutlined = true },
                ],
            },
            cells, party, foot, light, dark,
        ];
    }

    public Listenable<Unit> OnGotoDungeonClick => down.ToListenable();

    /// <param name="ut">Without any there is no line for it.</param>
    /// <param name="floor">Where the next run begins, as is the room.</param>
    public void Initialize(LargeNumber ut, InGamePrestigeRunner.RewardData[] rewards, string floor, string room)
    {
        foreach (var (icon, reward) in Icons.Zip(rewards))
            Add(icon, reward.Name, reward.Count, AsPromised);
        if (ut > 0)
            Add("token_ut", Localizer.GetString("INGAME_Common_UT"), ut, Numbers.Token);
        cells.Children =
        [
            .. this.rewards.Select(reward => reward.Cell).Chunk(2).Select(pair => new Row { Gap = 24, Children = pair }),
        ];
        start.Text = Localizer.GetStringFormat("PRESTIGE_NEXT_START", floor, room);
        down.OnClick += () => down.IsWaiting = true;
        Run();
    }

    /// <summary>They stand below what they have brought. Who is not painted in time comes later.</summary>
    public void Invite(IEnumerable<UserAdventurerData> fighters)
    {
        var looks = fighters.Take(6).Select(fighter => CharacterModelData.GetLook(new(fighter.Adventurer!))).ToArray();
        Frames.Current.Forget(async () =>
        {
            foreach (var look in looks)
                Join((await Portraits.PaintWalkLater(look, 210, 280, count: 1, turn: 12))[0]);
        });
    }

    public void Join(Painting person)
    {
        var view = new Picture { Width = 210, Height = 280, Texture = person.ToImage() };
        party.Add(view);
        view.Pop();
    }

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
        var show = new Timeline().Then(SecondsToFade, Ease.Linear, part => light.Opacity = 1 - part)
            .Call(() => light.IsVisible = false);
        foreach (var (index, (cell, amount, value)) in rewards.Index())
            show.Call(FirstReward + Pause * index, () =>
            {
                cell.Opacity = 1;
                cell.Pop();
                amount.CountTo(value, Pause);
                Screen?.OnSound(value > 0 ? "Reward" : "");
                if (value > 0)
                    cell.Sparkle();
            });
        show.Wait(Pause).Call(() =>
        {
            bunting.Opacity = 1;
            bunting.SlideFrom(0, -150, 0.35f, Ease.OutBack);
            foot.Rise();
        });
        var showing = Play(show);
        OnClick = showing.Finish;
    }

    void Add(string icon, string name, LargeNumber count, NumberFormat format)
    {
        var value = (double)count;
        var amount = new Number(TextStyle.Title, (number, letters) =>
        {
            letters[0] = '+';
            return 1 + format(number, letters[1..]);
        })
        {
            Colour = value > 0 ? Skin.Good : Skin.Text2, Value = value,
        };
        rewards.Add((new PopupPrestigeRewardCellUI(icon, name, amount, hasInfo: false) { Note = "" }, amount, value));
    }

    /// <summary>Written as on the way here, so that 1,128 points are 1.12K in both places.</summary>
    static int AsPromised(double value, Span<char> letters)
    {
        var text = LargeNumberExtra.ScientificNotation(value, 0);
        text.CopyTo(letters);
        return text.Length;
    }

    static Overlay Cover(SKColor colour) => new()
    {
        Left = 0, Right = 0, Top = 0, Bottom = 0, Ground = Skin.Plain(colour), IsInert = true,
    };
}
