namespace OSTREL.InGame;

/// <summary>A purchase: paid by the server, and told to everybody who counts what the player owns.</summary>
public sealed partial class ShopTabInfoRunner
{
    Updater PurchaseUpdater() => Updater.Batch(
        Updater.CaseOf<PurchaseProductMessage>(OnPurchaseProduct),
        Updater.CaseOf<PurchaseCompletedMessage>(OnPurchaseCompleted));

    Command OnPurchaseProduct(World world, PurchaseProductMessage message) =>
        Orders.Place(world, message.EntityId, async cancel =>
        {
            // Whoever was refused has seen an offer that is no longer the server's.
            var afterRefusal = Command.Batch(
                PopupRunner.ClosePopup(popups, message.EntityId), Dispatch.Just<RefreshCurrentTabMessage>());
            var product = message.Goods.Product;
            var (delivery, result) = await Orders.Send(ShopMarketInfoUI.TabType.Shop, cancel, () =>
                ApiList.ShopProductPurchase(product.Id, message.Quantity, cancel, afterRefusal));
            if (ShopRules.PermitFor(product) is not null)
                await PlayerData.UserAllowListElements.SyncFromServer(cancel);
            return new PurchaseCompletedMessage(
                message.EntityId, ShopLooks.TextOf(product.ProductName),
                (result.Response as ShopProductPurchaseResponse)?.GivenResources ?? [], delivery);
        });

    Command OnPurchaseCompleted(World world, PurchaseCompletedMessage message) =>
        Orders.Receive(world, message.EntityId, message.Delivery, () =>
        {
            SE.Play(SEType.CoinDrop);
            hub.Frame.Place.Say(string.Format(Turns.Next("SHOP_GOODBYE", "Shop/Goodbye"), message.Bought));
            return Command.Batch(
                PopupRunner.ClosePopup(popups, message.EntityId), InGameInventoryItemRunner.Receive(message.Given),
                Orders.ReadBelongings(ChangeUtType.ShopPurchase), Dispatch.Just<RefreshCurrentTabMessage>(),
                Dispatch.Just<AllowListTabInfoRunner.UpdateAllowListMessage>());
        });
}
