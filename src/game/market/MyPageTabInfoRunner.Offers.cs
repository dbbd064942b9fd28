using OSTREL.DEBUG;
using static OSTREL.InGame.ShopTabInfoRunner;

namespace OSTREL.InGame;

/// <summary>An own offer from near. What nobody has bought yet can be taken back.</summary>
public sealed partial class MyPageTabInfoRunner
{
    Updater OfferUpdater() => Updater.Batch(
        Updater.CaseOf<ClickedMerchandiseMessage>(OnClickedMerchandise),
        Updater.CaseOf<SuspendProductMessage>(OnSuspendProduct),
        Updater.CaseOf<SuspendProductCompletedMessage>(OnSuspendProductCompleted));

    static Command OnClickedMerchandise(World world, ClickedMerchandiseMessage message)
    {
        world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString("SHOP_TAB_MINE") },
            new MerchandiseDetailState(message.Offer, IsWaiting: false));
        return Command.None;
    }

    Command DetailPopup() => PopupRunner.SpawnContent<MerchandiseDetailState, Overlay>(
        popups, () => new Overlay { Shrink = 1 }, (state, entity, world, window) =>
        {
            var (offer, id) = (state.Offer, entity.Id);
            var (goods, binding) = MarketGoodsUI.Of(world, offer);
            var view = new MarketDetailUI(goods);
            window.Children = [view];
            return Command.Batch(
                binding,
                Render.OnChanged(_ => ShopLooks.TimeUntil(offer.SellEndAt), (_, _, _) =>
                    view.Show(MarketLooks.DetailOf(offer) with { IsOwn = true })),
                Render.WithEntity<MerchandiseDetailState>(id).OnChanged(
                    (popup, _) => popup.IsWaiting, (isWaiting, _, _) => view.IsWaiting = isWaiting),
                Dispatch.OnEvent(view.OnSuspendClick, _ => new SuspendProductMessage(id, offer)));
        });

    Command OnSuspendProduct(World world, SuspendProductMessage message)
    {
        if (!world.Entities.Get<MerchandiseDetailState>(message.EntityId).TryGet(out var popup) || popup.IsWaiting)
            return Command.None;
        SetWaiting(world, message.EntityId, true);
        return Dispatch.FromTask(async (now, cancel) =>
        {
            using var mask = ApiMask.On();
            var name = MarketLooks.NameOf(message.Offer);
            if (!await ShopMarketInfoRunner.IsOpen(ShopMarketInfoUI.TabType.MyPage, cancel))
                return new SuspendProductCompletedMessage(message.EntityId, name, 0, Delivery.ShopClosed);
            var afterRefusal = Command.Batch(
                PopupRunner.ClosePopup(popups, message.EntityId),
                Dispatch.Just(_ => new OnSelectedTabMessage(
                    (MyPageTabInfoUI.TabType)Preferences.GetInt(TabKey), IsForce: true)));
            var result = await ApiList.SuspendMarketProduct(cancel, message.Offer.Id, afterRefusal);
            if (result.Response is not SuspensionMarketProductResponse reply)
                return new SuspendProductCompletedMessage(
                    message.EntityId, name, 0,
                    ShopMarketInfoRunner.CheckMaintenanceError(result) ? Delivery.ShopClosed : Delivery.Refused);
            await SyncStall(cancel);
            return new SuspendProductCompletedMessage(
                message.EntityId, name, reply.CancelMarketProduct.Quantity, Delivery.Done);
        });
    }

    Command OnSuspendProductCompleted(World world, SuspendProductCompletedMessage message)
    {
        SetWaiting(world, message.EntityId, false);
        if (message.Delivery == Delivery.ShopClosed)
            return Dispatch.Just(_ => new ShopMarketInfoRunner.CheckMaintenanceMessage(message.EntityId));
        if (message.Delivery == Delivery.Refused)
            return Command.None;
        PopupRunner.OpenMessagePopup(
            world, "", ShopMarketInfoRunner.SuspendTip(message.Name, message.Quantity),
            Localizer.GetString("COMMON_Common_OK"), OkCommand: PopupRunner.ClosePopup(popups, message.EntityId));
        return RefreshGoods;
    }

    /// <summary>What the player has is not what it was, neither in his bag nor in his purse.</summary>
    static Command RefreshGoods => Command.Batch(
        Dispatch.Just<InGameInventoryItemRunner.RefreshItemStateMessage>(),
        Dispatch.Just<InGameInventoryItemRunner.RequestGetItemBoxMessage>(),
        Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.None)));

    static Task SyncStall(CancellationToken cancel) => Task.WhenAll(
        PlayerData.UserSellAdventurerProducts.SyncFromServer(cancel),
        PlayerData.UserSellItemProducts.SyncFromServer(cancel), PlayerData.UserSoldProductLogs.SyncFromServer(cancel));

    static void SetWaiting(World world, EntityId popup, bool isWaiting) =>
        world.Entities.Get(popup).Inspect(entity =>
            entity.Inspect((ref MerchandiseDetailState state) => state.IsWaiting = isWaiting));
}
