namespace OSTREL.InGame;

/// <summary>Before there are relics: from where on, what they are good for, and a look at some of them.</summary>
sealed class LockedRelicsUI : Column
{
    const int Shown = 20;

    readonly Label from = new("", TextStyle.Strong) { IsOutlined = true };
    readonly Row relics = new() { Wraps = true, Gap = 40, LineGap = 60, Justify = Justify.Center };

    public LockedRelicsUI()
    {
        // On the low panel there is room for the words alone.
        (Left, Right, Top, Gap) = (0, 0, 64, 108);
        Children =
        [
            new Row
            {
                Justify = Justify.Center, Gap = 24,
                Children =
                [
                    new Icon("lock", 132),
                    new Column
                    {
                        Justify = Justify.Center, Gap = 8,
                        Children =
                        [
                            from,
                            new Label(Localizer.GetString("INGAME_FooterUI_RELICS_LOCKED"), TextStyle.Small.Bold)
                            {
                                Colour = Skin.Mist,
                            },
                        ],
                    },
                ],
            },
            relics,
        ];
    }

    public void Show(string floor, string room)
    {
        from.Text = Localizer.GetStringFormat("INGAME_Common_LIMIIT", floor, room);
        if (relics.Children.Count == 0)
            relics.Children =
            [
                .. MasterData.Legacy.GetAll().Take(Shown).Select(Draw),
            ];
    }

    Portrait Draw(LegacyData relic)
    {
        var portrait = new Portrait(212)
        {
            Rarity = relic.Rarity, Children = [new Icon(relic.IconName, 140) { Self = Align.Center }],
        };
        portrait.OnClick = () => Screen!.ShowTooltip(
            portrait, new Tooltip(
                Localizer.GetString(relic.Name), $"{Localizer.GetString(relic.Effect)}\n{from.Text}"));
        return portrait;
    }
}
