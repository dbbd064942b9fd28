using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>One offer from near, and its purchase. Whoever comes too late sees what has become of it.</summary>
public sealed partial class MarketTabInfoRunner
{
    Updater DetailUpdater() => Updater.Batch(
        Updater.CaseOf<ClickedMerchandiseMessage>(OnClickedMerchandise),
        Updater.CaseOf<PurchaseProductMessage>(OnPurchaseProduct),
        Updater.CaseOf<PurchaseCompletedMessage>(OnPurchaseCompleted));

    static Command OnClickedMerchandise(World world, ClickedMerchandiseMessage message)
    {
        world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString("SHOP_TAB_MARKET") },
            new MerchandiseDetailState(message.Offer));
        return Command.None;
    }

    Command BindDetail(EntityId id, MarketProductData offer, MarketDetailUI view)
    {
        var count = 1;
        void Choose(ReadOnlyWorld now, int wanted)
        {
            offer = AsListed(now, offer);
            count = Math.Clamp(wanted, 1, Math.Max(1, MostOf(now, offer)));
            view.Show(DetailOf(now, offer, count));
        }

        return Command.Batch(
            Render.OnChanged(
                now => (ShopLooks.PurseOf(now), ShopLooks.TimeUntil(offer.SellEndAt), AsListed(now, offer),
                    PlayerData.UserFavoriteMarketProducts.Edition),
                (_, _, now) =>
                {
                    if (!popups.IsClosing(id))
                        Choose(now, count);
                }),
            Render.OnEvent(view.Order.OnMinusClick, now => Choose(now, count - 1)),
            Render.OnEvent(view.Order.OnPlusClick, now => Choose(now, count + 1)),
            Render.OnEvent(view.Order.OnAllClick, now => Choose(now, int.MaxValue)),
            Dispatch.OnEvent(view.Order.OnPurchaseClick, _ => new PurchaseProductMessage(id, offer, count)),
            Dispatch.OnEvent(view.OnEarn, _ => new TownWays.LeadToMessage(TownPlace.Stall)),
            Dispatch.OnEvent(view.OnFavoriteSwitch, _ => new ClickedFavoriteMessage(offer)));
    }

    /// <summary>Hearts and stock change while the player looks at it.</summary>
    static MarketProductData AsListed(ReadOnlyWorld world, MarketProductData offer) =>
        world.Entities.First<State>().Unwrap(tab => tab.Offers?.FirstOrDefault(one => one.Id == offer.Id), null)
            ?? offer;

    static bool IsOwn(ReadOnlyWorld world, MarketProductData offer) =>
        world.Entities.First<UserState>().Unwrap(user => user.Hash == offer.SellerUserHash, false);

    static bool IsOver(MarketProductData offer) => offer.SellEndAt <= GameTimer.Now;

    static int MostOf(ReadOnlyWorld world, MarketProductData offer) =>
        IsOwn(world, offer) || IsOver(offer) ? 0 : (int)LargeNumber.Min(
            LargeNumber.Floor(ShopLooks.PurseOf(world).Of(MarketLooks.TokenOf(offer)) / MarketLooks.PriceOf(offer)),
            offer.Quantity);

    static MarketDetailUI.Look DetailOf(ReadOnlyWorld world, MarketProductData offer, int count)
    {
        var most = MostOf(world, offer);
        var isTooDear = most == 0 && !IsOwn(world, offer) && !IsOver(offer) && offer.Quantity > 0;
        return MarketLooks.DetailOf(offer) with
        {
            Count = count,
            Most = most,
            CanEarn = isTooDear && MarketLooks.TokenOf(offer) != AssetType.UT,
            Advice = most > 0 ? "" : Localizer.GetString(
                IsOwn(world, offer) ? "MARKET_OWN"
                : IsOver(offer) ? "MARKET_PRODUCT_NOTFOUND"
                : offer.Quantity < 1 ? "MARKET_GONE"
                : MarketLooks.TokenOf(offer) == AssetType.UT ? "SHOP_ADVICE_UT"
                : "SHOP_ADVICE_COINS"),
        };
    }

    Command OnPurchaseProduct(World world, PurchaseProductMessage message) =>
        Orders.Place(world, message.EntityId, async cancel =>
        {
            // Whoever was refused has seen an offer that is no longer the server's.
            var afterRefusal = Command.Batch(
                PopupRunner.ClosePopup(popups, message.EntityId),
                Dispatch.FromTask((_, cancelled) => ReadAgain(message.Offer, cancelled)));
            var (delivery, result) = await Orders.Send(ShopMarketInfoUI.TabType.Market, cancel, () =>
                ApiList.MarketProductPurchase(cancel, message.Offer.Id, message.Quantity, afterRefusal));
            return new PurchaseCompletedMessage(
                message.EntityId,
                (result.Response as MarketProductPurchaseResponse)?.MarketProductData ?? message.Offer,
                message.Quantity, delivery);
        });

    static async Task<UpdatedMerchandiseMessage> ReadAgain(MarketProductData offer, CancellationToken cancel)
    {
        var result = await ApiList.GetMarketProductIds(
            cancel, 1, new MarketProductIdsFilter { Ids = [offer.Id] }.ToBase64String(),
            MarketProductOrderBy.GetDefaultData().ToBase64String(), excludeSoldOut: false);
        // Without an answer nothing has changed.
        return new(offer.Id, result.Response is GetMarketProductResponse reply
            ? reply.MarketProductDatas.FirstOrDefault()
            : offer);
    }

    Command OnPurchaseCompleted(World world, PurchaseCompletedMessage message) =>
        Orders.Receive(world, message.EntityId, message.Delivery, () =>
        {
            SE.Play(SEType.CoinDrop);
            hub.Frame.Place.Say(Localizer.GetString("MARKET_GOODBYE"));
            return Command.Batch(
                PopupRunner.ClosePopup(popups, message.EntityId),
                MarketPopup.HandOver(world, message.Offer, message.Quantity),
                Dispatch.Just(_ => new UpdatedMerchandiseMessage(message.Offer.Id, message.Offer)),
                Orders.ReadBelongings(ChangeUtType.MarketPurchase));
        });
}
