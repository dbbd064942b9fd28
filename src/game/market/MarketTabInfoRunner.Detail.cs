using OSTREL.DEBUG;
using static OSTREL.InGame.ShopTabInfoRunner;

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
            new MerchandiseDetailState(message.Offer, IsWaiting: false));
        return Command.None;
    }

    Command DetailPopup() => PopupRunner.SpawnContent<MerchandiseDetailState, Overlay>(
        popups, () => new Overlay { Shrink = 1 }, (state, entity, world, window) =>
        {
            var (offer, count, id) = (state.Offer, 1, entity.Id);
            var (goods, binding) = MarketGoodsUI.Of(world, offer);
            var view = new MarketDetailUI(goods);
            window.Children = [view];
            void Choose(ReadOnlyWorld now, int wanted)
            {
                count = Math.Clamp(wanted, 1, Math.Max(1, MostOf(now, offer)));
                view.Show(DetailOf(now, offer, count));
            }

            return Command.Batch(
                binding,
                Render.OnChanged(
                    now => (ShopLooks.PurseOf(now), ShopLooks.TimeUntil(offer.SellEndAt),
                        PlayerData.UserFavoriteMarketProducts.Edition),
                    (_, _, now) => Choose(now, count)),
                Render.WithEntity<MerchandiseDetailState>(id).OnChanged(
                    (popup, _) => popup.IsWaiting, (isWaiting, _, _) => view.IsWaiting = isWaiting),
                Render.OnEvent(view.OnMinusClick, now => Choose(now, count - 1)),
                Render.OnEvent(view.OnPlusClick, now => Choose(now, count + 1)),
                Dispatch.OnEvent(view.OnPurchaseClick, _ => new PurchaseProductMessage(id, offer, count)),
                Dispatch.OnEvent(view.OnFavoriteSwitch, _ => new ClickedFavoriteMessage(offer.Id)));
        });

    static bool IsOwn(ReadOnlyWorld world, MarketProductData offer) =>
        world.Entities.First<UserState>().Unwrap(user => user.Hash == offer.SellerUserHash, false);

    static int MostOf(ReadOnlyWorld world, MarketProductData offer) => IsOwn(world, offer) ? 0 : (int)LargeNumber.Min(
        LargeNumber.Floor(ShopLooks.PurseOf(world).Of(MarketLooks.TokenOf(offer)) / MarketLooks.PriceOf(offer)),
        offer.Quantity);

    static MarketDetailUI.Look DetailOf(ReadOnlyWorld world, MarketProductData offer, int count)
    {
        var (token, most) = (MarketLooks.TokenOf(offer), MostOf(world, offer));
        return MarketLooks.DetailOf(offer, count) with
        {
            Count = count, Most = most,
            Advice = most > 0 ? "" : Localizer.GetString(
                IsOwn(world, offer) ? "MARKET_OWN"
                : offer.Quantity < 1 ? "MARKET_GONE"
                : token == AssetType.UT ? "SHOP_ADVICE_UT"
                : "SHOP_ADVICE_COINS"),
        };
    }

    Command OnPurchaseProduct(World world, PurchaseProductMessage message)
    {
        if (!world.Entities.Get<MerchandiseDetailState>(message.EntityId).TryGet(out var popup) || popup.IsWaiting)
            return Command.None;
        SetWaiting(world, message.EntityId, true);
        return Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            var (delivery, left) = await Purchase(message, cancel);
            return new PurchaseCompletedMessage(message.EntityId, left, message.Quantity, delivery);
        });
    }

    async Task<(Delivery, MarketProductData)> Purchase(PurchaseProductMessage message, CancellationToken cancel)
    {
        if (!await ShopMarketInfoRunner.IsOpen(ShopMarketInfoUI.TabType.Market, cancel))
            return (Delivery.ShopClosed, message.Offer);
        // Whoever was refused has seen an offer that is no longer the server's.
        var afterRefusal = Command.Batch(PopupRunner.ClosePopup(popups, message.EntityId), Refresh(message.Offer.Id));
        var result = await ApiList.MarketProductPurchase(cancel, message.Offer.Id, message.Quantity, afterRefusal);
        return result.Response is MarketProductPurchaseResponse reply
            ? (Delivery.Done, reply.MarketProductData)
            : (ShopMarketInfoRunner.CheckMaintenanceError(result) ? Delivery.ShopClosed : Delivery.Refused, message.Offer);
    }

    /// <summary>Asks for this one offer again.</summary>
    static Command Refresh(uint offer) => Dispatch.FromTask(async (_, cancel) =>
    {
        var result = await ApiList.GetMarketProductIds(
            cancel, 1, new MarketProductIdsFilter { Ids = [offer] }.ToBase64String(),
            MarketProductOrderBy.GetDefaultData().ToBase64String(), excludeSoldOut: false);
        return new UpdatedMerchandiseMessage(
            offer, (result.Response as GetMarketProductResponse)?.MarketProductDatas.FirstOrDefault());
    });

    Command OnPurchaseCompleted(World world, PurchaseCompletedMessage message)
    {
        SetWaiting(world, message.EntityId, false);
        if (message.Delivery == Delivery.ShopClosed)
            return Dispatch.Just(_ => new ShopMarketInfoRunner.CheckMaintenanceMessage(message.EntityId));
        if (message.Delivery == Delivery.Refused)
            return Command.None;
        PopupRunner.OpenMessagePopup(
            world, "", ShopMarketInfoRunner.PurchaseTip(MarketLooks.NameOf(message.Offer), message.Quantity),
            Localizer.GetString("COMMON_Common_OK"), OkCommand: PopupRunner.ClosePopup(popups, message.EntityId));
        SE.Play(SEType.CoinDrop);
        hub.Frame.Place.Say(Localizer.GetString("MARKET_GOODBYE"));
        return Command.Batch(
            Dispatch.Just(_ => new UpdatedMerchandiseMessage(message.Offer.Id, message.Offer)),
            Dispatch.Just<InGameInventoryItemRunner.RefreshItemStateMessage>(),
            Dispatch.Just<InGameInventoryItemRunner.RequestGetItemBoxMessage>(),
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.MarketPurchase)));
    }

    static void SetWaiting(World world, EntityId popup, bool isWaiting) =>
        world.Entities.Get(popup).Inspect(entity =>
            entity.Inspect((ref MerchandiseDetailState state) => state.IsWaiting = isWaiting));
}
