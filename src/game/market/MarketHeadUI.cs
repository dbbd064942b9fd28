namespace OSTREL.InGame;

/// <summary>Whom or what the player is about to sell, in one line: he has just chosen it.</summary>
public sealed class MarketHeadUI : Row
{
    const float PictureSize = 200;

    readonly Button details = new(Localizer.GetString("ADVENTURER_LIST_DETAILS"), Skin.Azure, size: ButtonSize.Small);

    public MarketHeadUI(string name, MarketCardUI.Person person) : this(
        new ThumbnailUI(PictureSize).With(portrait =>
        {
            portrait.Init(person.Born);
            portrait.Level = person.Level;
        }),
        name,
        new Row
        {
            Gap = 10,
            Children =
            [
                new Icon("damage", 48),
                new Label(Localizer.GetString("ADVENTURER_SHEET_BASE"), TextStyle.Small) { Colour = Skin.Text2 },
                new Label(Numbers.Short(person.Damage), TextStyle.Body.Black),
            ],
        },
        FactOf(person.First), FactOf(person.Second))
    {
    }

    /// <param name="hasMore">There is more to know about it than fits here.</param>
    public MarketHeadUI(string name, MarketCardUI.Thing thing, bool hasMore) : this(
        new ItemPicture(thing.Icon, thing.Rarity, size: PictureSize), name,
        new Label(thing.Text, TextStyle.Small) { Colour = Skin.Text2, Lines = 3 }) => details.IsVisible = hasMore;

    MarketHeadUI(Node picture, string name, params Node[] facts)
    {
        (Gap, Padding, Ground) = (32, (24, 20, 28, 24), Skin.Well);
        Children =
        [
            picture,
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 10,
                Children = [new Label(name, TextStyle.Strong) { Lines = 2, Least = 36 }, .. facts],
            },
            details,
        ];
    }

    public Listenable<Unit> OnDetailClicked => details.ToListenable();

    static PersonFactUI FactOf(PersonFactUI.Look fact) =>
        new PersonFactUI(44, TextStyle.Small).With(view => view.Show(fact, isNamed: true));
}
