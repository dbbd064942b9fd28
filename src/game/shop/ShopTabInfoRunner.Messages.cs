using static OSTREL.InGame.ShopTabInfoUI;

namespace OSTREL.InGame;

public sealed partial class ShopTabInfoRunner
{
    /// <summary>Something on a shelf.</summary>
    /// <param name="Parcel">What is in it, if it is one.</param>
    public sealed record MerchandiseData(ShopProductData Product, ShopBundlesData[] Parcel)
    {
        /// <summary>For a mere picture: what it tells. Nobody can buy that.</summary>
        public NotificationData? Notice { get; init; }
        public string Picture { get; init; } = "";

        /// <summary>The price of the key that opens it, in UT. 0 where it needs none, or none is sold.</summary>
        public LargeNumber KeyPrice { get; init; }
    }

    /// <param name="News">Pictures that come before everything else.</param>
    /// <param name="Goods">In the order in which they stand there.</param>
    /// <param name="IsPlain">All that a newcomer needs, and no other shelf beside it.</param>
    public sealed record Shelf(MerchandiseData[] News, MerchandiseData[] Goods, bool IsPlain = false)
    {
        /// <summary>
        /// What the player sees first. Nobody advertises what can no longer be had, or on a shelf that one sees whole.
        /// </summary>
        public MerchandiseData[] Pickups { get; } =
        [
            .. News,
            .. Goods.Where(goods => !IsPlain && goods.Product.TabType == ShopTabType.pickup_top
                && !new ShopOffer(goods.Product, default).IsGone),
        ];

        /// <summary>What helps as it is from the other shelves: nobody should have to search for it.</summary>
        public MerchandiseData[] Helps { get; init; } = [];

        /// <summary>
        /// The dearest of it that he can pay: two rows, and no gap in them. Who comes again finds each thing where it
        /// was, for he may press there without reading. Only the place of one that has gone is free for another.
        /// </summary>
        MerchandiseData[] HandyFor(ShopLooks.Purse purse, uint[] before)
        {
            MerchandiseData[] found =
            [
                .. Helps.Where(ware => ShopLooks.MostOf(ware, purse) > 0)
                    .OrderByDescending(ware => before.Contains(ware.Product.Id))
                    .ThenByDescending(ware => ware.Parcel.Length) // cheaper than what is in it
                    .ThenByDescending(ware => new ShopOffer(ware.Product, purse).Price).Take(4),
            ];
            if (found.Length > 1)
                found = found[..(found.Length / 2 * 2)];
            var added = new Queue<MerchandiseData>(found.Where(ware => !before.Contains(ware.Product.Id)));
            return
            [
                .. before.Select(id => Array.Find(found, ware => ware.Product.Id == id)
                    ?? (added.TryDequeue(out var ware) ? ware : null)).OfType<MerchandiseData>(),
                .. added,
            ];
        }

        /// <summary>
        /// What is handy comes first, then the rest of the shelf. That stands there at every visit as it did before,
        /// and only what is gone for good makes way.
        /// </summary>
        /// <param name="seen">Whoever has bought something finds all of it where it was; nothing at first.</param>
        /// <param name="before">What was handy at his last visit.</param>
        public (MerchandiseData[] Goods, int Handy) ArrangeFor(
            ShopLooks.Purse purse, (MerchandiseData[] Goods, int Handy) seen, uint[] before)
        {
            int PlaceOf(MerchandiseData ware) =>
                Array.FindIndex(seen.Goods, known => known.Product.Id == ware.Product.Id);
            var handy = seen.Goods.Length == 0
                ? HandyFor(purse, before)
                : [.. Helps.Where(ware => PlaceOf(ware) is >= 0 and var place && place < seen.Handy).OrderBy(PlaceOf)];
            return (
                [
                    .. handy,
                    .. Goods.Except(handy).OrderBy(PlaceOf).ThenBy(ware => new ShopOffer(ware.Product, purse).IsGone),
                ],
                handy.Length);
        }

        public IEnumerable<DateTime?> Ends => Goods.Select(goods => goods.Product.SellEndAt);

        /// <summary>How many offers have ended since the shelf was filled.</summary>
        public int Ended => Ends.Count(end => end <= GameTimer.Now);
    }

    /// <summary>There while the player stands before the shelves.</summary>
    /// <param name="Request">Counts how often he has asked for one. Only the last answer counts.</param>
    /// <param name="Shelf">Null while it is on its way.</param>
    /// <param name="Wanted">What he has come for.</param>
    public record struct State(TabType CurrentSelectedType, int Request, Shelf? Shelf, Ware? Wanted) : IState;

    /// <summary>The popup that shows an offer from near.</summary>
    public record struct MerchandiseDetailState(MerchandiseData Goods) : IState;

    /// <summary>The popup with a notice.</summary>
    public record struct NewsState(NotificationData Notice) : IState;

    /// <param name="IsForce">Also when the player stands there already.</param>
    public readonly record struct OnSelectedTabMessage(TabType SelectedType, bool IsForce) : IMessage;

    /// <param name="Shelf">Null when the shop is closed.</param>
    public readonly record struct LoadMerchandiseMessage(int Request, Shelf? Shelf) : IMessage;

    /// <summary>The offers on the server are not those on the shelf.</summary>
    public readonly record struct RefreshCurrentTabMessage : IMessage;

    public readonly record struct ClickedMerchandiseMessage(MerchandiseData Goods) : IMessage;

    /// <summary>The player wants to know more about a thing.</summary>
    public readonly record struct OnBundleSlotClicked(string RewardType, uint RewardId, LargeNumber Count) : IMessage;

    /// <param name="EntityId">The popup in which the player has ordered it.</param>
    public readonly record struct PurchaseProductMessage(
        EntityId EntityId, MerchandiseData Goods, int Quantity) : IMessage;

    public readonly record struct PurchaseCompletedMessage(
        EntityId EntityId, string Bought, GivenResourceData[] Given, Delivery Delivery) : IMessage;
}
