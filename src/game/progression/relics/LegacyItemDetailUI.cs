namespace OSTREL.InGame;

/// <summary>All about one relic: what it does now and next, and what the player would get for it.</summary>
public sealed class LegacyItemDetailUI : Column
{
    /// <param name="Share">Of all relic points that the player ever had.</param>
    /// <param name="CanGo">Some relics stay.</param>
    /// <param name="Price">In UT.</param>
    public readonly record struct Farewell(double Share, bool CanGo, string PointsBack, string Price, bool IsPayable);

    /// <param name="Effect">With markup.</param>
    /// <param name="PartyShare">What the party adds to the effect; 0.06 for 6 %.</param>
    /// <param name="EffectWithParty">As it works now.</param>
    /// <param name="Farewell">Null for a relic that nobody has found yet.</param>
    public readonly record struct Look(
        string Name, string Icon, int Rarity, string Level, string Effect, double PartyShare, string EffectWithParty,
        string Story, double Damage, double NextDamage, Farewell? Farewell)
    {
        /// <summary>Which skill it waits for; empty for what works at once.</summary>
        public string Later { get; init; } = "";

        /// <summary>What all relics together add to all damage, as a share.</summary>
        public double Shelf { get; init; }

        /// <summary>What the next level does all in all, as its button says.</summary>
        public Worth Gain { get; init; }
    }

    readonly Button dismantle = new(Localizer.GetString("RELIC_LET_GO"), Skin.Violet)
    {
        Name = "Let go", Reason = Localizer.GetString("INGAME_PopupMessage_UTMISSINGERROR"),
    };

    public LegacyItemDetailUI() => Gap = 28;

    public Listenable<Unit> OnDismantleClick => dismantle.ToListenable();

    public void Show(Look look)
    {
        Children =
        [
            Head(look),
            Line(
                new Label(look.Effect, TextStyle.Strong.Medium) { IsMarkup = true, Least = 36 },
                new Label(
                    Localizer.GetStringFormat("RELIC_PARTY", look.EffectWithParty, look.PartyShare), TextStyle.Small)
                {
                    IsVisible = look.PartyShare > 0, Colour = Skin.Text2, Least = 32,
                },
                new Label(look.Later, TextStyle.Small)
                {
                    IsVisible = look.Later.Length > 0, Colour = Skin.Text2, Lines = 3,
                }),
            Line(
                new Label(
                    Localizer.GetStringFormat(
                        look.NextDamage > look.Damage ? "RELIC_DAMAGE_STEP" : "RELIC_DAMAGE_ALL", look.Damage,
                        look.NextDamage),
                    TextStyle.Strong.Medium)
                {
                    IsMarkup = true, Least = 36,
                },
                new Label(Localizer.GetString("HELP_002_13_TEXT"), TextStyle.Small) { Colour = Skin.Text2, Lines = 3 },
                new Label(Localizer.GetStringFormat("RELIC_DAMAGE_SUM", look.Shelf), TextStyle.Small.Bold)
                {
                    Colour = Skin.Text2, IsVisible = look.Shelf > look.Damage,
                }),
            Line(
                new Row
                {
                    Gap = 12,
                    Children = [new Label(Localizer.GetString("RELIC_NEXT"), TextStyle.Small), new WorthUI(look.Gain)],
                },
                new Label(WorthUI.Explain(look.Gain.Benefit), TextStyle.Small) { Colour = Skin.Text2, Lines = 3 })
                .With(gain => gain.IsVisible = look.Gain.Benefit != Benefit.None),
        ];
        if (look.Farewell is { } farewell)
            Show(farewell);
    }

    void Show(Farewell farewell)
    {
        if (farewell.Share > 0)
            Add(new Label(Localizer.GetStringFormat("RELIC_SHARE", farewell.Share), TextStyle.Small)
            {
                Colour = Skin.Text2,
            });
        if (!farewell.CanGo)
        {
            Add(new Label(Localizer.GetString("RELIC_STAYS"), TextStyle.Small.Bold));
            return;
        }
        dismantle.IsEnabled = farewell.IsPayable;
        dismantle.ShowPrice("token_ut", farewell.Price);
        Add(new Row
        {
            Gap = 20, Padding = (28, 20), Ground = Skin.Well,
            Children =
            [
                new Icon("ap", 84),
                new Label(Localizer.GetStringFormat("RELIC_POINTS_BACK", farewell.PointsBack), TextStyle.Body)
                {
                    Grow = 1, Shrink = 1, Lines = 2,
                },
                dismantle,
            ],
        });
    }

    static Row Head(Look look) => new()
    {
        Gap = 32,
        Children =
        [
            new Portrait(260)
            {
                Rarity = look.Rarity, Children = [new Icon(look.Icon, 180) { Self = Align.Center }],
            },
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 12, Align = Align.Start,
                Children =
                [
                    new Label(look.Name, TextStyle.Title) { Lines = 2, Least = 44 },
                    new Chip(Localizer.GetStringFormat("RELIC_LEVEL", look.Level)),
                    new Label(look.Story, TextStyle.Small) { Colour = Skin.Text2, Lines = 4 },
                ],
            },
        ],
    };

    static Column Line(params Node[] labels) => new() { Padding = (28, 16), Ground = Skin.Well, Children = labels };
}
