namespace OSTREL.InGame;

/// <summary>The choice between going home and going on: what it brings, and where the next run would begin.</summary>
public sealed class PopupPrestige : Column
{
    /// <param name="Amount">Empty while a return brings none.</param>
    public readonly record struct Reward(string Amount, string Note);

    /// <param name="To">Nothing while the way home is closed.</param>
    /// <param name="Ut">Null where the dungeon earns none.</param>
    /// <param name="Button">What the button says: go, or what has to happen first.</param>
    /// <param name="Reason">Told to whoever presses it before it works.</param>
    /// <param name="Sum">How the next start comes about.</param>
    public readonly record struct Look(
        string From, string Deepest, string To, Reward Ap, Reward? Ut, Reward ElevatorKey, Reward SkillPoint,
        string Button, bool IsUsable, string Reason = "", string Sum = "");

    readonly Label from = new("", TextStyle.Strong) { Least = 36 }, to = new("", TextStyle.Strong) { Least = 36 };
    readonly Label deepest = new("", TextStyle.Caption) { Colour = Skin.Text2 };
    readonly Label sum = new("", TextStyle.Caption)
    {
        Colour = Skin.Text2, Least = 26, Lines = 2, TextAlign = Align.Center,
    };
    readonly Cell ap = new("ap", "INGAME_Common_AP"), ut = new("token_ut", "INGAME_Common_UT"),
        key = new("key_elevator", "INGAME_PopupPrestige_EV"), skill = new("skill_point", "INGAME_Common_SKILLPOINT");
    readonly Label terms = new("", TextStyle.Small) { Grow = 1, Shrink = 1, Lines = 4 };
    readonly Button returnToTown = new(" ", icon: "portal_town", size: ButtonSize.Large)
    {
        Grow = 1, Name = "To town",
    };
    readonly RoundButton hint = new("help", Skin.Azure) { Name = "Why" };

    public PopupPrestige()
    {
        Gap = 32;
        Children =
        [
            new TownPicture(isBanner: true) { Height = 430, Radius = 36, Margin = (-26, 0) },
            new Row
            {
                Gap = 20, Align = Align.Stretch,
                Children =
                [
                    Place("PRESTIGE_FROM", from, deepest),
                    new Column { Justify = Justify.Center, Children = [new Icon("arrow_next", 84)] },
                    new Overlay
                    {
                        Grow = 1, Children =
                        [
                            Place("PRESTIGE_TO", to, sum),
                            new InfoSign("PRESTIGE_TO_RULE") { Right = 10, Top = 10 },
                        ],
                    },
                ],
            },
            new Column
            {
                Gap = 24,
                Children =
                [
                    new Row { Gap = 24, Children = [ap.View, ut.View] },
                    new Row { Gap = 24, Children = [key.View, skill.View] },
                ],
            },
            new Row
            {
                Gap = 16, Padding = (22, 16), Ground = Skin.Plain(new(0xFFFFE7B0), 24),
                Children = [new Icon("warning", 68), terms],
            },
            new Row { Gap = 24, Children = [returnToTown, hint] },
        ];
    }

    public Listenable<Unit> OnClickReturnToTown => returnToTown.ToListenable();
    public Listenable<Unit> OnClickApInfo => ap.View.InfoButton;
    public Listenable<Unit> OnClickElevatorKeyInfo => key.View.InfoButton;
    public Listenable<Unit> OnClickUtInfo => ut.View.InfoButton;
    public Listenable<Unit> OnClickSkillInfo => skill.View.InfoButton;
    public Listenable<Unit> OnClickPrestigeHintButton => hint.ToListenable();

    public void Show(Look look)
    {
        (from.Text, deepest.Text, to.Text, sum.Text) = (look.From, look.Deepest, look.To, look.Sum);
        ap.Show(look.Ap);
        ut.Show(look.Ut ?? default);
        ut.View.IsVisible = look.Ut is not null;
        key.Show(look.ElevatorKey);
        skill.Show(look.SkillPoint);
        terms.Text = Localizer.GetString("INGAME_PlayerPrestigeUI_DESCRIPTION")
            + (look.Ut is { Amount.Length: > 0 } ? "\n" + Localizer.GetString("PRESTIGE_CARRIERS") : "");
        (returnToTown.Text, returnToTown.IsEnabled, hint.IsVisible) = (look.Button, look.IsUsable, !look.IsUsable);
        returnToTown.Reason = look.Reason;
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        TownPicture.Prepare(Screen!);
    }

    /// <summary>The player has decided, and once is enough.</summary>
    public void DisableButton() => returnToTown.IsWaiting = true;

    static Column Place(string label, params Node[] lines) => new()
    {
        Grow = 1, Padding = 18, Align = Align.Center, Justify = Justify.Center, Ground = Skin.Well,
        Children = [new Label(Localizer.GetString(label), TextStyle.Small.Bold) { Colour = Skin.Text2 }, .. lines],
    };

    sealed class Cell
    {
        readonly Label amount = new("", TextStyle.Title) { Least = 36, IsPrice = true };

        public Cell(string icon, string name) => View = new(icon, Localizer.GetString(name), amount) { Name = name };

        public PopupPrestigeRewardCellUI View { get; }

        public void Show(Reward reward)
        {
            (amount.Text, amount.Colour) = reward.Amount is { Length: > 0 } brought
                ? (brought, Skin.Good)
                : (Localizer.GetString("PRESTIGE_NOT_YET"), Skin.Text2);
            View.Note = reward.Note ?? "";
        }
    }
}
