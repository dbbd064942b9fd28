namespace OSTREL.InGame;

/// <summary>One trade: what, with whom and when, and the price.</summary>
public sealed class LogCellUI : Overlay
{
    public const float Tall = 176;

    /// <param name="With">The other guild, or what became of it instead.</param>
    /// <param name="Price">With its sign: what came in is good news. Empty when nobody has bought it.</param>
    public readonly record struct Look(
        string Name, string Icon, int Rarity, string With, string Day, string Currency, string Price, bool IsSale)
    {
        /// <summary>Null for a thing.</summary>
        public AdventurerData? Born { get; init; }

        /// <summary>The number by which everybody knows him.</summary>
        public string Token { get; init; } = "";

        /// <summary>It happened since the player last looked.</summary>
        public bool IsNew { get; init; }
    }

    readonly ItemPicture picture = new(size: 124);
    readonly ThumbnailUI portrait = new(128);
    readonly Label name = new("", TextStyle.Body.Black) { Least = 32 };
    readonly Label with = new("", TextStyle.Small) { Colour = Skin.Text2, Least = 32 };
    readonly Label token = new("", TextStyle.Note) { Colour = Skin.Text2, Least = 32 };
    readonly Label price = new("", TextStyle.Strong);
    readonly Icon currency = new("", 56);
    readonly Label day = new("", TextStyle.Caption) { Colour = Skin.Text2, TextAlign = Align.End };
    readonly Badge news = new();

    public LogCellUI() => Children =
    [
        new Row
        {
            Gap = 24, Padding = (24, 18, 32, 28), Ground = Skin.Card,
            Children =
            [
                picture, portrait, new Column { Grow = 1, Shrink = 1, Gap = 2, Children = [name, with, token] },
                new Column
                {
                    Align = Align.End, Gap = 4, Children = [new Row { Gap = 8, Children = [currency, price] }, day],
                },
            ],
        },
        news,
    ];

    public void Show(Look look)
    {
        (picture.IsVisible, portrait.IsVisible) = (look.Born is null, look.Born is not null);
        if (look.Born is { } born)
            portrait.Init(born);
        (picture.Icon, picture.Rarity, name.Text, with.Text) = (look.Icon, look.Rarity, look.Name, look.With);
        (token.Text, token.IsVisible) = (look.Token, look.Token.Length > 0);
        (currency.Image, price.Text, day.Text) = (look.Price.Length > 0 ? look.Currency : "", look.Price, look.Day);
        price.Colour = look.IsSale ? Skin.Good : Skin.Bad;
        news.Count = look.IsNew ? -1 : 0;
    }
}
