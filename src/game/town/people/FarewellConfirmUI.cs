namespace OSTREL.Town;

/// <summary>Who is about to go, what they would leave, and what the player may have overlooked.</summary>
public sealed class FarewellConfirmUI : Column
{
    /// <param name="IsPlanned">Somebody of them stands in a saved line-up.</param>
    /// <param name="KnowsTrade">He has heard that somebody may be sold instead.</param>
    public sealed record Look(
        IReadOnlyList<(AdventurerData Born, string Name)> People, IReadOnlyList<FarewellGiftLook> Gifts, bool IsRare,
        bool IsPlanned, bool KnowsTrade);

    readonly Button stay = new(Localizer.GetString("FAREWELL_STAY"), Skin.Cream, size: ButtonSize.Large);
    readonly Button go = new(Localizer.GetString("TOWN_SAYFAREWELL"), Skin.Wine, size: ButtonSize.Large)
    {
        Name = "Yes",
    };
    readonly Row people = new() { Wraps = true, Justify = Justify.Center, Gap = 20, LineGap = 20 };
    readonly Column gifts = new() { Gap = 16 };
    readonly Row selectEpicAdventurerTextObj = Warning("FAREWELL_WARNRARE");
    readonly Row selectPresetAdventurerTextObj = Warning("FAREWELL_WARNPRESET");

    public FarewellConfirmUI()
    {
        Gap = 32;
        Children =
        [
            people, selectEpicAdventurerTextObj, selectPresetAdventurerTextObj, gifts,
            new ButtonRow(stay, go),
        ];
    }

    public Listenable<Unit> OnOkButton => go.ToListenable();
    public Listenable<Unit> OnStayButton => stay.ToListenable();

    public void Show(Look look)
    {
        people.Children =
        [
            .. look.People.Select(person => new Column
            {
                Width = 230, Gap = 18, Align = Align.Center,
                Children =
                [
                    new ThumbnailUI(212).With(portrait => portrait.Init(person.Born, look.KnowsTrade)),
                    new Label(person.Name, TextStyle.Small.Bold) { MaxWidth = 230, Least = 32 },
                ],
            }),
        ];
        (selectEpicAdventurerTextObj.IsVisible, selectPresetAdventurerTextObj.IsVisible) =
            (look.IsRare, look.IsPlanned);
        gifts.Children =
        [
            new Label(Localizer.GetString("FAREWELL_LEAVES"), TextStyle.Strong) { TextAlign = Align.Center },
            FarewellResultUI.Prizes(look.Gifts),
            // Only a single gift is explained: for several there is no room, and by then the player knows some.
            new Label(look.Gifts is [var only] ? only.Use : "", TextStyle.Small)
            {
                Colour = Skin.Text2, TextAlign = Align.Center, Lines = 3, IsVisible = look.Gifts.Count == 1,
            },
        ];
    }

    static Row Warning(string text) => new()
    {
        Gap = 20, Padding = (28, 20, 28, 24), Ground = Skin.Well,
        Children =
        [
            new Icon("warning", 72),
            new Label(Localizer.GetString(text), TextStyle.Small.Bold)
            {
                Colour = Skin.Bad, Lines = 3, Grow = 1, Shrink = 1,
            },
        ],
    };
}
