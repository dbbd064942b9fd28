namespace OSTREL.InGame;

/// <summary>What the player is about to sell, in one line.</summary>
public sealed class MarketHeadUI : Row
{
    readonly Button details = new(Localizer.GetString("ADVENTURER_LIST_DETAILS"), Skin.Azure, size: ButtonSize.Small);

    public MarketHeadUI(MarketCardUI.Look look)
    {
        (Gap, Padding, Ground, details.IsVisible) = (32, (24, 20, 28, 24), Skin.Well, look.Person is not null);
        Node face = look.Person is { } person
            ? new ThumbnailUI(200).With(portrait =>
            {
                portrait.Init(person.Born);
                portrait.Level = person.Level;
            })
            : new ItemPicture(look.Thing!.Icon, look.Thing.Rarity, "", 200);
        Node about = look.Person is { } fighter
            ? new Row
            {
                Gap = 10,
                Children =
                [
                    new Icon("damage", 48), new Label(Numbers.Short(fighter.Damage), TextStyle.Body.Black), new Space(16),
                    new Icon(fighter.First.Icon, 44), new Label(fighter.First.Text, TextStyle.Small), new Space(16),
                    new Icon(fighter.Second.Icon, 44), new Label(fighter.Second.Text, TextStyle.Small),
                ],
            }
            : new Label(look.Thing!.Text, TextStyle.Small) { Colour = Skin.Text2, Lines = 3 };
        Children =
        [
            face,
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 10,
                Children = [new Label(look.Name, TextStyle.Strong) { Lines = 2, Least = 36 }, about],
            },
            details,
        ];
    }

    /// <summary>Only adventurers have more to tell.</summary>
    public Listenable<Unit> OnDetailClicked => details.ToListenable();
}
