namespace OSTREL.InGame;

/// <summary>The relic tab: the points to spend, the way to new relics, and those that the player has.</summary>
public sealed class LegacyItemShopUI : Column
{
    /// <param name="Damage">What all relics together add to all damage, as a share.</param>
    /// <param name="Discovery">Whether another relic can be found now.</param>
    /// <param name="Gain">The share that any new relic adds to the damage that the party has now.</param>
    public readonly record struct Look(
        double Points, int Owned, int All, double Damage, Offer Discovery, double Price, double Gain);

    public const string DiscoverButton = "Discover";

    const float SecondsToRelic = 0.4f;

    /// <summary>So far above the lower edge of the list nothing fades.</summary>
    const float Below = 48;

    readonly RelicPointsUI points = new() { Grow = 1 };
    readonly Label owned = new("", TextStyle.Strong) { IsOutlined = true };
    readonly Label damage = new("", TextStyle.Small) { Colour = Skin.Mist, IsMarkup = true };
    readonly Button discover = new(Localizer.GetString("RELIC_NEW"), size: ButtonSize.Large)
    {
        Width = 360, Name = DiscoverButton, Reason = Localizer.GetString("RELIC_NO_POINTS"),
    };

    /// <summary>What any new relic adds to all damage. What else it can do is the surprise.</summary>
    readonly GainChip gain = new(Localizer.GetStringFormat("UNIT_PERCENT", "") + " + ?") { Top = -38 };
    readonly EmptyState noItemTip = new(
        "relic_chalice relic_lantern relic_mask relic_harp relic_horn", Localizer.GetString("RELIC_NONE"),
        Localizer.GetString("INGAME_LegacyItemShopUI_NOITEMTIP"));
    readonly Repeat<LegacyItemUI> rows;
    readonly ScrollView list;
    readonly Emitter<int> onLevelUp = new();
    readonly Emitter<int> onInfo = new();

    public LegacyItemShopUI()
    {
        (Grow, Gap, Padding) = (1, 24, (0, 64, 0, 0));
        discover.Add(gain);
        rows = new(MakeRow, (row, place) => ShowRow?.Invoke(row, place)) { RowHeight = 232 };
        Children =
        [
            new Row { Gap = 24, Padding = (32, 0), Children = [points, BuyCount] },
            new Row
            {
                Gap = 24, Padding = (40, 22, 28, 28), Margin = (32, 0), Ground = Skin.DeepWell,
                Children =
                [
                    new Row
                    {
                        Children =
                        [
                            new Icon("relic_chalice", 92), new Icon("relic_horn", 92) { Margin = (-20, 0, 0, 0) },
                            new Icon("relic_unknown", 92) { Margin = (-20, 0, 0, 0) },
                        ],
                    },
                    new Column { Grow = 1, Shrink = 1, Gap = 4, Children = [owned, damage] }, discover,
                ],
            },
            list = new(noItemTip, rows) { Inset = (32, 32, 32, 72) },
        ];
    }

    public BuyCountUI BuyCount { get; } = new(InGameContents.BUYCOUNT_LEGACYITEMSHOP_KEY);

    /// <summary>Fills the row of the relic at this place. Only rows that can be seen are asked for.</summary>
    public Action<LegacyItemUI, int>? ShowRow { get; set; }

    /// <summary>The place of the relic whose button was pressed.</summary>
    public Listenable<int> OnLevelUpClick => onLevelUp;
    public Listenable<int> OnInfoClick => onInfo;
    public Listenable<Unit> OnCostClick => discover.ToListenable();

    public void Show(Look look)
    {
        points.Show(look.Points);
        owned.Text = Localizer.GetStringFormat("RELIC_FOUND", look.Owned, look.All);
        damage.Text = Localizer.GetStringFormat("RELIC_ALL_DAMAGE", look.Damage);
        discover.IsEnabled = look.Discovery == Offer.Payable;
        discover.ShowPrice("ap", look.Discovery == Offer.Maximum
            ? Localizer.GetString("COMMON_Common_MAX")
            : Numbers.Short(look.Price));
        (gain.IsVisible, gain.Value) = (look.Discovery != Offer.Maximum, look.Gain * 100);
        (noItemTip.IsVisible, rows.Count) = (look.Owned == 0, look.Owned);
        rows.Refresh();
    }

    /// <summary>Goes down from the top as far as to the relic at this place, if it lies below.</summary>
    public void Reveal(int place) => Tween(SecondsToRelic, Ease.Out, part =>
    {
        if (!float.IsNaN(rows.Bounds.Top))
            list.Offset = (rows.Bounds.Top + rows.TopOf(place + 1) + Below - list.Size.Height) * part;
    });

    LegacyItemUI MakeRow()
    {
        var row = new LegacyItemUI();
        row.OnLevelUpClick.Listen(_ => onLevelUp.Emit(rows.EntryOf(row)));
        row.OnEarlyLevelUp = () => onLevelUp.Emit(rows.EntryOf(row));
        row.OnInfoClick.Listen(_ => onInfo.Emit(rows.EntryOf(row)));
        return row;
    }
}
