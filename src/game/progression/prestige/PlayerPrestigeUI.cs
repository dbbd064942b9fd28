namespace OSTREL.InGame;

/// <summary>
/// The card of the player tab that leads home: what a return would bring now, or how to get more returns. Whoever puts
/// it into a tab keeps it alive with <see cref="PrestigeEntryRunner.Bind"/>.
/// </summary>
public sealed class PlayerPrestigeUI : Row
{
    public enum PrestigeViewType { ReturnToTown, ResetDungeon, RestorePrestige }

    public const string Card = "Way home";

    /// <param name="Ut">Empty where the dungeon earns none.</param>
    /// <param name="Left">Empty where returns are not counted.</param>
    /// <param name="Button">What the return button says, which may be why it does not work yet.</param>
    /// <param name="Price">Of one more return.</param>
    /// <param name="Reason">Told to whoever presses the return button before it works.</param>
    /// <param name="IsEarly">The way home is not open yet, so the button does not ask to be pressed.</param>
    /// <param name="IsUnknown">
    /// A newcomer only hears what it is good for: signs and sums would tell him nothing.
    /// </param>
    public readonly record struct Look(
        PrestigeViewType Variant, string Ap, string Ut, string ElevatorKey, string SkillPoint, string Left,
        string Button, bool IsUsable, string Price, bool IsTooDear, string Reason = "", bool IsEarly = false,
        bool IsUnknown = false);

    readonly InfoSign help = new("PRESTIGE_OR_HALL");
    readonly Label left = new("", TextStyle.Caption) { Colour = Skin.Text2 };
    readonly Label description = new("", TextStyle.Caption) { Colour = Skin.Text2, Lines = 3 };
    readonly Row rewards = new() { Gap = 12, LineGap = 12, Wraps = true };
    readonly Button returnToTown = new(" ", size: ButtonSize.Large) { Width = 300, Name = "Return to town" };
    readonly Icon padlock = new("lock", 64) { Right = -14, Top = -14 };
    readonly Button reset = new(" ", size: ButtonSize.Large) { Width = 300, Name = "Start over" };
    readonly Button restore = new(" ", Skin.Violet, size: ButtonSize.Large) { Width = 300, Name = "More returns" };

    public PlayerPrestigeUI()
    {
        (Name, Gap, Padding, Ground) = (Card, 20, (24, 22, 24, 32), Skin.Card);
        Children =
        [
            new Icon("portal_town", 132),
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 8,
                Children =
                [
                    new Row
                    {
                        Gap = 16,
                        Children =
                        [
                            new Label(Localizer.GetString("INGAME_PopupPrestige_TITLE"), TextStyle.Strong),
                            help, left,
                        ],
                    },
                    rewards, description,
                ],
            },
            returnToTown, reset, restore,
        ];
        returnToTown.Add(padlock);
    }

    public Listenable<Unit> OnReturnToTown => returnToTown.ToListenable();
    public Listenable<Unit> OnResetPrestigeNum => reset.ToListenable();
    public Listenable<Unit> OnRestorePrestigeNum => restore.ToListenable();

    public void Show(Look look)
    {
        var isReturn = look.Variant == PrestigeViewType.ReturnToTown;
        help.IsVisible = isReturn;
        (returnToTown.IsVisible, reset.IsVisible, restore.IsVisible) = (
            isReturn, look.Variant == PrestigeViewType.ResetDungeon, look.Variant == PrestigeViewType.RestorePrestige);
        (returnToTown.Text, returnToTown.IsEnabled, returnToTown.Reason) = (look.Button, look.IsUsable, look.Reason);
        padlock.IsVisible = look.IsEarly;
        returnToTown.Ground = Skin.Slab(look.IsEarly ? Skin.Petrol : Skin.Jade, 40, hasGlint: !look.IsEarly);
        reset.Text = Localizer.GetString("INGAME_Common_RESETPRESTIGE");
        restore.IsEnabled = look.IsUsable;
        restore.Text = Localizer.GetString("INGAME_PlayerPrestigeUI_RESTORE");
        description.Text = Localizer.GetString(look.Variant switch
        {
            PrestigeViewType.ReturnToTown when look.IsUnknown => "INGAME_PlayerPrestigeUI_FAR",
            PrestigeViewType.ReturnToTown => "INGAME_PlayerPrestigeUI_DESCRIPTION",
            PrestigeViewType.ResetDungeon => "INGAME_PlayerPrestigeUI_RESET_DESCRIPTION",
            _ => "INGAME_PlayerPrestigeUI_RESTORE_DESCRIPTION",
        });
        (left.Text, rewards.IsVisible) = (look.Left, !look.IsUnknown);
        (string Icon, string Amount, string Use)[] brings =
        [
            ("ap", look.Ap, "AP"), ("token_ut", look.Ut, "UT"), ("key_elevator", look.ElevatorKey, "ELEVATORKEY"),
            ("skill_point", look.SkillPoint, "SKILLPOINT"),
        ];
        rewards.Children = isReturn
            ? [.. brings.Where(reward => reward.Amount.Length > 0).Select(reward => Explain(
                Coin(reward.Icon, reward.Amount), "RETURN_TO_TOWN_GUIDE_" + reward.Use))]
            : [Coin("token_ut", look.Price, look.IsTooDear).With(price => price.IsVisible = look.Price.Length > 0)];
    }

    /// <summary>Whoever wonders what it is for taps it.</summary>
    static Chip Explain(Chip coin, string use) => coin.With(_ => coin.OnClick = () =>
        coin.Screen!.ShowTooltip(coin, new Tooltip("", Localizer.GetString(use))));

    static Chip Coin(string icon, string amount, bool isTooDear = false) =>
        new(amount, isTooDear ? Skin.Wine.Mid : Skin.Hollow, icon, iconSize: 44, isPrice: true);
}
