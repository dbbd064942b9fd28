namespace OSTREL.InGame;

/// <summary>A relic: what it does on the left, the price of its next levels on the right.</summary>
public sealed class LegacyItemUI : Row
{
    /// <param name="MaxLevel">0 where there is none.</param>
    /// <param name="Damage">The share that it adds to all damage, whatever else it does.</param>
    /// <param name="Effect">With markup.</param>
    /// <param name="Levels">That a press buys.</param>
    /// <param name="Gain">What they do for the whole party, so that relics compare.</param>
    public readonly record struct Look(
        string Name, string Icon, int Rarity, int Level, int MaxLevel, double Damage, string Effect, Offer Offer,
        int Levels, double Price, Worth Gain);

    readonly Icon icon = new("", 112) { Self = Align.Center };
    readonly Portrait frame = new(172);
    readonly Label name = new("", TextStyle.Strong) { Grow = 1, Shrink = 1 };
    readonly Chip level = new("");
    readonly Label damage = new("", TextStyle.Small.Bold);
    readonly Label effect = new("", TextStyle.Small) { IsMarkup = true, Least = 28 };
    readonly RoundButton info = new("info", Skin.Azure, 68);
    readonly BuyButton levelUp = new("ap", gainUnit: Localizer.GetStringFormat("UNIT_PERCENT", ""));

    public LegacyItemUI()
    {
        (Height, Gap, Padding, Ground) = (232, 24, (22, 22, 22, 30), Skin.Card);
        frame.Add(icon);
        Children =
        [
            frame,
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 8,
                Children =
                [
                    new Row { Gap = 8, Children = [name, info] }, effect,
                    new Row { Gap = 8, Children = [level, new Icon("damage", 44), damage] },
                ],
            },
            levelUp,
        ];
    }

    public Listenable<Unit> OnInfoClick => info.ToListenable();
    public Listenable<Unit> OnLevelUpClick => levelUp.ToListenable();
    public Action OnEarlyLevelUp { set => levelUp.OnEarlyTap = value; }
    public bool IsWaiting { set => levelUp.IsWaiting = value; }
    public void ShowFresh(bool isFresh, bool isRefused) => levelUp.ShowFresh(isFresh, isRefused);

    public void Show(Look look)
    {
        (icon.Image, frame.Rarity, name.Text, effect.Text) = (look.Icon, look.Rarity, look.Name, look.Effect);
        level.Text = Localizer.GetStringFormat(
            "RELIC_LEVEL", look.MaxLevel > 0 ? $"{look.Level}/{look.MaxLevel}" : look.Level);
        damage.Text = Localizer.GetStringFormat("RELIC_DAMAGE", look.Damage);
        levelUp.GainIcon = WorthUI.IconOf(look.Gain.Benefit);
        levelUp.Show(
            look.Offer,
            look.Offer == Offer.Maximum
                ? Localizer.GetString("COMMON_Common_MAX")
                : Localizer.GetStringFormat("RELIC_LEVEL_UP", look.Levels),
            look.Price, look.Gain.Share * 100);
    }
}
