/*
 * Draws one market offer, with one set of nodes for a person and another for a thing, both built
 * in the constructor. Show fills the set that the Look calls for, hides the other, and then sets
 * price, stamps and heart, so a card can be shown again with another offer. Presses on the card or
 * its price go through Choose to OnMerchandiseDetailClicked, while the heart reports on its own
 * through OnFavoriteClicked. The card changes no offer itself; its owner reacts and calls Show
 * again.
 */
using Fact = OSTREL.InGame.PersonFactUI.Look;

namespace OSTREL.InGame;

/// <summary>An offer on the market: an adventurer who would like to see another guild, or a thing.</summary>
public sealed class MarketCardUI : Overlay
{
    public const float Tall = 512;

    public sealed record Person(AdventurerData Born, int Level, double Damage, Fact First, Fact Second);

    /// <param name="Stock">How many are left, or empty.</param>
    public sealed record Thing(string Icon, int Rarity, string Text, string Stock)
    {
        /// <summary>Whose stall it is, or empty for the player's own.</summary>
        public string Seller { get; init; } = "";
    }

    /// <param name="Time">Until the offer ends, or empty.</param>
    public sealed record Look(string Name, string Currency, string Price, string Time, int Hearts)
    {
        /// <summary>
        /// Exactly one of Person and Thing should be set. With both, Show would fill only the
        /// person's nodes yet make both sets visible; with neither, both sets are hidden.
        /// </summary>
        public Person? Person { get; init; }
        public Thing? Thing { get; init; }
        public bool IsLiked { get; init; }
        /// <summary>
        /// Only the heart heeds this: it goes inert for the player's own offer, while the price
        /// looks the same as on others.
        /// </summary>
        public bool IsOwn { get; init; }

        /// <summary>Within the hour.</summary>
        public bool IsEnding { get; init; }

        /// <summary>Too dear, or over.</summary>
        public bool IsOutOfReach { get; init; }
        public bool IsSold { get; init; }
    }

    readonly ThumbnailUI portrait = new(240);
    readonly ItemPicture picture = new(size: 208);
    readonly Label name = new("", TextStyle.Body.Black) { Least = 32, Lines = 2 };
    readonly Label seller = new("", TextStyle.Small.Bold) { Least = 32, Colour = Skin.Azure.Low };
    readonly Label text = new("", TextStyle.Small) { Lines = 4, Least = 32, Colour = Skin.Text2, Shrink = 1 };
    readonly MerchandiseUI.Fact stock = new(), time = new("clock");
    readonly Icon[] traits = [new("", 54), new("", 54), new("", 54)];
    readonly Label damage = new("", TextStyle.Body.Black);
    readonly PersonFactUI first = new(), second = new();
    readonly Row signs;
    /// <summary>
    /// Groups for switching visibility together, not for layout. A node that belongs to one kind of
    /// offer must be in its group, or it stays visible for the other kind.
    /// </summary>
    readonly Node[] ofPerson, ofThing;
    readonly PriceButton price = new() { Grow = 1 };
    readonly LikeButton like = new();
    readonly Overlay soldPerson = MerchandiseUI.Stamp("MARKET_SOLD"), soldThing = MerchandiseUI.Stamp("SHOP_SOLD");
    readonly Emitter<Unit> onClick = new();

    public MarketCardUI()
    {
        // The price opens the same details as the card around it; nothing is bought here.
        price.OnClick = Choose;
        signs = new() { Gap = 10, Children = traits };
        // The portrait must stay first: the layout below puts it on the left and takes
        // ofPerson[1..] for the text column. In the same way ofThing[0] has to be the picture with
        // its stock.
        ofPerson =
        [
            portrait,
            new Row { Gap = 18, Children = [signs, new Row { Gap = 6, Children = [new Icon("damage", 40), damage] }] },
            first, second,
        ];
        ofThing = [new Column { Gap = 4, Align = Align.Center, Children = [picture, stock] }, seller, text];
        Children =
        [
            new Column
            {
                Padding = (20, 20, 20, 30), Ground = Skin.Card, OnClick = Choose,
                Children =
                [
                    new Row
                    {
                        Gap = 20, Grow = 1, Align = Align.Start,
                        Children =
                        [
                            portrait, ofThing[0],
                            new Column
                            {
                                Grow = 1, Shrink = 1, Gap = 6,
                                Children =
                                [
                                    name, .. ofPerson[1..], seller, text, time,
                                ],
                            },
                        ],
                    },
                    new Row { Gap = 16, Children = [price, like] },
                ],
            },
            soldPerson, soldThing,
        ];
    }

    public Listenable<Unit> OnMerchandiseDetailClicked => onClick;
    public Listenable<Unit> OnFavoriteClicked => like.ToListenable();

    public void Show(Look look)
    {
        (name.Text, time.Text) = (look.Name, look.Time);
        if (look.Person is { } person)
            Show(person);
        else if (look.Thing is { } thing)
            (picture.Icon, picture.Rarity, text.Text, stock.Text, seller.Text) =
                (thing.Icon, thing.Rarity, thing.Text, thing.Stock, thing.Seller);
        // Both loops run at each Show, since the card may have held the other kind before.
        foreach (var node in ofPerson)
            node.IsVisible = look.Person is not null;
        foreach (var node in ofThing)
            node.IsVisible = look.Thing is not null;
        // Must follow the loop above, which has just made the seller visible for a thing. For a
        // person it is already hidden, so the check stops before it touches the null Thing. An
        // empty Seller hides the line.
        seller.IsVisible = seller.IsVisible && look.Thing!.Seller.Length > 0;
        time.Colour = look.IsEnding ? Skin.Bad : Skin.Text2;
        price.Show(look.Currency, look.Price);
        // Either reason is enough to disable the price, but the card keeps its own click handler,
        // so a sold offer can still be opened.
        price.IsEnabled = !look.IsOutOfReach && !look.IsSold;
        // Whoever cannot pay may look all the same.
        price.IsInert = !price.IsEnabled;
        // Each kind has a stamp with its own wording, so at most one shows for an offer that holds
        // one kind.
        soldPerson.IsVisible = look.IsSold && look.Person is not null;
        soldThing.IsVisible = look.IsSold && look.Thing is not null;
        like.Show(look.Hearts, look.IsLiked, look.IsOwn);
    }

    /// <summary>
    /// Emits whatever the state of the offer, so a listener has to check for itself whether it is
    /// sold or too dear.
    /// </summary>
    public void Choose() => onClick.Emit();

    void Show(Person person)
    {
        var born = person.Born;
        portrait.Init(born);
        (portrait.Level, damage.Text) = (person.Level, Numbers.Short(person.Damage));
        (traits[0].Image, traits[1].Image, traits[2].Image) =
            ($"{born.Job}_Icon", $"{born.Race}_Icon", $"{born.Alignment}_Icon");
        // The explanation depends on who is shown, so it is set anew for each person along with
        // the three icons.
        PersonFactUI.Explain(signs, born, born.IsNft);
        first.Show(person.First, isNamed: true);
        second.Show(person.Second, isNamed: true);
    }
}
