namespace OSTREL.InGame;

/// <summary>The relics of which one will be found, and the price of looking for it.</summary>
public sealed class DiscoverLegacyItemInfoUI : Column
{
    public readonly record struct Relic(uint Id, string Icon, int Rarity);

    readonly Label which = new("", TextStyle.Body) { TextAlign = Align.Center, Lines = 2 };
    readonly Label later = new("", TextStyle.Small)
    {
        Colour = Skin.Text2, TextAlign = Align.Center, Lines = 2,
    };
    readonly Row relics = new() { Wraps = true, Gap = 24, LineGap = 30, Justify = Justify.Center };
    readonly Button discover = new(Localizer.GetString("RELIC_DISCOVER"), size: ButtonSize.Large)
    {
        Name = "Discover now",
    };
    readonly Emitter<uint> onRelic = new();

    public DiscoverLegacyItemInfoUI()
    {
        Gap = 36;
        Children =
        [
            which, new ScrollView(relics) { Inset = (0, 12, 0, 24), Grow = 0, Shrink = 1 }, later, discover,
        ];
    }

    public Listenable<Unit> OnDiscoverClick => discover.ToListenable();

    /// <summary>The id of the relic that was pressed.</summary>
    public Listenable<uint> OnLegacyItemButtonClicked => onRelic;

    public bool IsWaiting { set => discover.IsWaiting = value; }

    /// <param name="more">How many come into sight once all of these have been found.</param>
    public void Show(IReadOnlyList<Relic> candidates, int more, string price)
    {
        which.Text = Localizer.GetString(candidates.Count == 1 ? "RELIC_LAST_OF_THESE" : "RELIC_ONE_OF_THESE");
        (later.Text, later.IsVisible) = (Localizer.GetStringFormat("RELIC_MORE", more), more > 0);
        relics.Children =
        [
            .. candidates.Select(relic => new Portrait(212)
            {
                Rarity = relic.Rarity, OnClick = () => onRelic.Emit(relic.Id),
                Children = [new Icon(relic.Icon, 140) { Self = Align.Center }],
            }),
        ];
        discover.ShowPrice("ap", price);
    }
}
