using OSTREL.SpendingWallet;

namespace OSTREL.InGame;

/// <summary>What the player's stall has sold lately, and what that has brought, in one line.</summary>
public sealed class SalesLine : Row
{
    /// <param name="Icon">Of the rarest thing.</param>
    /// <param name="Sums">One for each currency.</param>
    public sealed record Look(string Icon, int Rarity, string Things, IReadOnlyList<Sum> Sums)
    {
        /// <summary>Who has gone to another guild.</summary>
        public IReadOnlyList<(string Name, AdventurerData Born)> People { get; init; } = [];

        /// <summary>The money first: of many things the last may be cut off.</summary>
        public string InShort => Localizer.FactsOf(
            [.. Sums.Select(sum => $"+{sum.Amount} {WalletTexts.AssetTypeToString(sum.Currency)}"), Things]);
    }

    public readonly record struct Sum(AssetType Currency, string Amount);

    public SalesLine(Look look)
    {
        Gap = 24;
        Children =
        [
            new ItemPicture(look.Icon, look.Rarity, size: 116),
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 2,
                Children =
                [
                    new Label(Localizer.GetString("MARKET_SALES"), TextStyle.Small.Bold) { Colour = Skin.Text2 },
                    new Label(look.Things, TextStyle.Body.Black) { Lines = 2, Least = 32 },
                ],
            },
            new Column
            {
                Align = Align.End, Gap = 2,
                Children =
                [
                    .. look.Sums.Select(sum => new Row
                    {
                        Gap = 10,
                        Children =
                        [
                            new Label($"+{sum.Amount}", TextStyle.Strong) { Colour = Skin.Good },
                            new Icon(ShopLooks.IconOf(sum.Currency), 56),
                        ],
                    }),
                ],
            },
        ];
    }
}
