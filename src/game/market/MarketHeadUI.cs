namespace OSTREL.InGame;

/// <summary>Whom the player is about to sell, in one line.</summary>
public sealed class MarketHeadUI : Row
{
    readonly Button details = new(Localizer.GetString("ADVENTURER_LIST_DETAILS"), Skin.Azure, size: ButtonSize.Small);

    public MarketHeadUI(string name, MarketCardUI.Person person)
    {
        (Gap, Padding, Ground) = (32, (24, 20, 28, 24), Skin.Well);
        var portrait = new ThumbnailUI(200);
        portrait.Init(person.Born);
        portrait.Level = person.Level;
        Children =
        [
            portrait,
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 10,
                Children =
                [
                    new Label(name, TextStyle.Strong) { Lines = 2, Least = 36 },
                    new Row
                    {
                        Gap = 10,
                        Children =
                        [
                            new Icon("damage", 48),
                            new Label(Localizer.GetString("ADVENTURER_SHEET_BASE"), TextStyle.Small)
                            {
                                Colour = Skin.Text2,
                            },
                            new Label(Numbers.Short(person.Damage), TextStyle.Body.Black),
                        ],
                    },
                    FactOf(person.First), FactOf(person.Second),
                ],
            },
            details,
        ];
    }

    public Listenable<Unit> OnDetailClicked => details.ToListenable();

    static PersonFactUI FactOf(PersonFactUI.Look fact) =>
        new PersonFactUI(44, TextStyle.Small).With(view => view.Show(fact, isNamed: true));
}
