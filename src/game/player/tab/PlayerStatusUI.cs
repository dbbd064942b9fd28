namespace OSTREL.InGame;

/// <summary>The guild master: his name, his level, and the price of the next ones.</summary>
public sealed class PlayerStatusUI : Row
{
    /// <param name="Damage">His own, without what party and bonuses add to a tap.</param>
    /// <param name="Next">The level from which on he strikes much harder.</param>
    /// <param name="Leap">A level that one press can buy.</param>
    /// <param name="LeapReason">Why it cannot be had although the gold would last.</param>
    /// <param name="Kept">The gold that "all" leaves for those who wait to be called back.</param>
    public readonly record struct Look(
        string Name, uint Level, LargeNumber Damage, Target Next, LevelOffer Offer, LargeNumber Kept = default,
        Target Leap = default, LargeNumber LeapPrice = default, bool CanLeap = true,
        string LeapReason = "");

    /// <param name="Level">0 where there is none.</param>
    /// <param name="Gain">What it adds to each tap; 0 where that would not be felt.</param>
    /// <param name="Opens">With skills nothing else is said.</param>
    public readonly record struct Target(uint Level, LargeNumber Gain, LevelOpens Opens = default);

    /// <summary>What a level is good for besides stronger taps.</summary>
    public enum LevelOpens { Nothing, Skill, AllSkills }

    /// <summary>The names by which a finger finds them.</summary>
    public const string LevelButton = "Buy levels", LeapButton = "Leap";

    readonly Label name = new("", TextStyle.Head) { Shrink = 1 };
    readonly RoundButton edit = new("pencil", Skin.Azure, 68) { Name = "Profile" };
    readonly Label level = new("", TextStyle.Strong) { Colour = Skin.Text2 };
    readonly Label damage = new("", TextStyle.Small.Bold) { Name = "Own damage" };
    readonly Label next = new("", TextStyle.Small.Bold) { Colour = Skin.Text2, Shrink = 1, Least = 28 };
    readonly Label kept = new("", TextStyle.Small.Bold) { Name = "Kept", Colour = Skin.Good };
    readonly BuyButton levelUp = new() { Name = LevelButton };
    readonly Button leap = new("", Skin.Marigold, size: ButtonSize.Small)
    {
        Name = LeapButton, Height = 104, Padding = (22, 6, 22, 18), Sound = "UseGold",
    };
    readonly Label leapPrice = new("", TextStyle.Small.Black) { IsOutlined = true };
    readonly Column facts;
    (uint Level, Promise<uint> Leap) read;

    public PlayerStatusUI()
    {
        (Height, Gap, Padding, Ground) = (232, 24, (22, 22, 22, 30), Skin.Card);
        facts = new()
        {
            Gap = 8,
            Children =
            [
                new Row
                {
                    Gap = 16,
                    Children =
                    [
                        new Chip(
                            Localizer.GetString("INGAME_PlayerInfoUI_GUILDMASTER"), Skin.Vermilion.Mid, height: 48),
                        damage,
                    ],
                },
                new Row { Height = 44, Gap = 8, Children = [kept, next] },
            ],
        };
        Children =
        [
            new ItemPicture("emblem", rarity: 3, size: 172),
            new Column
            {
                Grow = 1, Gap = 8,
                Children =
                [
                    new Row { Gap = 16, Children = [name, level, edit] }, facts, leap,
                ],
            },
            levelUp,
        ];
        leap.Add(new Icon("gold", 44));
        leap.Add(leapPrice);
        damage.OnClick = () => Screen!.ShowTooltip(
            damage, new Tooltip("", Localizer.GetString("INGAME_PlayerInfoUI_OWNWHY")));
    }

    public Listenable<Unit> OnLevelUp => levelUp.ToListenable();
    public Listenable<Unit> OnLeap => leap.ToListenable();

    /// <summary>The level that the player has had time to read, whatever his gold has just made possible.</summary>
    public uint LeapLevel => read.Leap.ReadAt(Now);

    public Listenable<Unit> OnEditClick => edit.ToListenable();

    public void Show(Look look)
    {
        name.Text = look.Name;
        damage.Text = Localizer.GetStringFormat("INGAME_PlayerInfoUI_OWN", Numbers.Short(look.Damage.Shown));
        level.Text = Localizer.GetStringFormat("INGAME_PlayerInfoUI_LEVEL", look.Level);
        if (look.Level != read.Level || read.Leap.Now == 0)
            read = (look.Level, new(look.Leap.Level));
        else if (look.Leap.Level != read.Leap.Now)
            read.Leap = read.Leap.Change(look.Leap.Level, Now);
        (leap.IsVisible, facts.IsVisible) = (look.Leap.Level > 0, look.Leap.Level == 0);
        leap.Text = look.Leap.Opens != LevelOpens.Nothing
                ? Localizer.GetStringFormat($"INGAME_PlayerInfoUI_LEAP_{look.Leap.Opens}", look.Leap.Level)
            : look.Leap.Gain > 0 ? WhatItAdds(look.Leap)
            : Localizer.GetStringFormat("INGAME_PlayerInfoUI_LEAPTO", look.Leap.Level);
        (leap.IsEnabled, leap.Reason) = (look.CanLeap, look.LeapReason);
        leapPrice.Text = Numbers.Short(look.LeapPrice.Shown);
        // Gold stands for what pays.
        var enamel = look.Leap.Opens != LevelOpens.Nothing || look.Leap.Gain > 0 ? Skin.Marigold : Skin.Petrol;
        if (leap.Enamel != enamel)
            (leap.Enamel, leap.Sound) = (enamel, "UseGold");
        // There is room for one of the two lines.
        kept.IsVisible = look.Kept > 0;
        kept.Text = Localizer.GetStringFormat("INGAME_PlayerInfoUI_KEPT", Numbers.Short(look.Kept.Shown));
        next.Text = kept.IsVisible || look.Next.Gain == 0 ? "" : WhatItAdds(look.Next);
        look.Offer.ShowOn(levelUp);
    }

    double Now => Screen?.Time ?? 0;

    static string WhatItAdds(Target target) =>
        Localizer.GetStringFormat("INGAME_PlayerInfoUI_LEAP", target.Level, Numbers.Short(target.Gain.Shown));
}
