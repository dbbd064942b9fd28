namespace OSTREL.InGame;

/// <summary>The guild master: his name, his level, and the price of the next ones.</summary>
public sealed class PlayerStatusUI : Row
{
    /// <param name="Damage">Without the help.</param>
    /// <param name="Help">What party and bonuses add to a tap.</param>
    /// <param name="Next">The level from which on he strikes much harder.</param>
    /// <param name="Kept">The gold that "all" leaves for those who wait to be called back.</param>
    public readonly record struct Look(
        string Name, uint Level, LargeNumber Damage, LargeNumber Help, Jump Next, LevelOffer Offer,
        LargeNumber Kept = default);

    /// <summary>The name by which a finger finds it.</summary>
    public const string LevelButton = "Buy levels";

    readonly Label name = new("", TextStyle.Head) { Shrink = 1 };
    readonly RoundButton edit = new("pencil", Skin.Azure, 68) { Name = "Profile" };
    readonly Label level = new("", TextStyle.Strong);
    readonly Label damage = new("", TextStyle.Small.Bold) { Name = "Own damage" };
    readonly JumpLabel next = new();
    readonly Label kept = new("", TextStyle.Small.Bold) { Name = "Kept", Colour = Skin.Good };
    readonly BuyButton levelUp = new() { Name = LevelButton };

    public PlayerStatusUI()
    {
        (Height, Gap, Padding, Ground) = (232, 24, (22, 22, 22, 30), Skin.Card);
        Children =
        [
            new ItemPicture("emblem", rarity: 3, size: 172),
            new Column
            {
                Grow = 1, Gap = 8,
                Children =
                [
                    new Row { Gap = 16, Children = [name, edit] },
                    new Row
                    {
                        Gap = 16,
                        Children =
                        [
                            new Chip(
                                Localizer.GetString("INGAME_PlayerInfoUI_GUILDMASTER"), Skin.Vermilion.Mid, height: 48),
                            level,
                        ],
                    },
                    new Row { Height = 44, Gap = 8, Children = [damage, kept, new Overlay { Grow = 1 }, next] },
                ],
            },
            levelUp,
        ];
        damage.OnClick = () => Screen!.ShowTooltip(
            damage, new Tooltip("", Localizer.GetString("INGAME_PlayerInfoUI_OWNWHY")));
    }

    public Listenable<Unit> OnLevelUp => levelUp.ToListenable();
    public Listenable<Unit> OnEditClick => edit.ToListenable();

    public void Show(Look look)
    {
        name.Text = look.Name;
        damage.Text = Localizer.GetStringFormat(
            "INGAME_PlayerInfoUI_OWN", Numbers.Short(look.Damage.Shown), Numbers.Short(look.Help.Shown));
        level.Text = Localizer.GetStringFormat("INGAME_PlayerInfoUI_LEVEL", look.Level);
        // There is room for one of them.
        (kept.IsVisible, damage.IsVisible) = (look.Kept > 0, look.Kept <= 0);
        kept.Text = Localizer.GetStringFormat("INGAME_PlayerInfoUI_KEPT", Numbers.Short(look.Kept.Shown));
        next.Show(kept.IsVisible ? default : look.Next);
        look.Offer.ShowOn(levelUp);
    }
}
