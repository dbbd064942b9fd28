using OSTREL.DEBUG;

namespace OSTREL.InGame;

/// <summary>An order: sent once, paid by the server, and told to everybody who counts what the player owns.</summary>
public sealed partial class ShopTabInfoRunner
{
    Updater PurchaseUpdater() => Updater.Batch(
        Updater.CaseOf<PurchaseProductMessage>(OnPurchaseProduct),
        Updater.CaseOf<PurchaseCompletedMessage>(OnPurchaseCompleted));

    Command OnPurchaseProduct(World world, PurchaseProductMessage message)
    {
        if (!world.Entities.Get<MerchandiseDetailState>(message.EntityId).TryGet(out var popup) || popup.IsWaiting)
            return Command.None;
        SetWaiting(world, message.EntityId, true);
        return Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            return new PurchaseCompletedMessage(
                message.EntityId, message.Goods, message.Quantity, await Purchase(message, cancel));
        });
    }

    async Task<Delivery> Purchase(PurchaseProductMessage message, CancellationToken cancel)
    {
        if (!await ShopMarketInfoRunner.IsOpen(ShopMarketInfoUI.TabType.Shop, cancel))
            return Delivery.ShopClosed;
        // Whoever was refused has seen an offer that is no longer the server's.
        var afterRefusal = Command.Batch(
            PopupRunner.ClosePopup(popups, message.EntityId), Dispatch.Just<RefreshCurrentTabMessage>());
        var result = await ApiList.ShopProductPurchase(
            message.Goods.Product.Id, message.Quantity, cancel, afterRefusal);
        if (result.IsSuccessful)
            await PlayerData.UserDungeon.SyncFromServer(cancel);
        if (ShopRules.PermitFor(message.Goods.Product) is not null)
            await PlayerData.UserAllowListElements.SyncFromServer(cancel);
        return result.IsSuccessful ? Delivery.Done
            : ShopMarketInfoRunner.CheckMaintenanceError(result) ? Delivery.ShopClosed
            : Delivery.Refused;
    }

    Command OnPurchaseCompleted(World world, PurchaseCompletedMessage message)
    {
        SetWaiting(world, message.EntityId, false);
        if (message.Delivery == Delivery.ShopClosed)
            return Dispatch.Just(_ => new ShopMarketInfoRunner.CheckMaintenanceMessage(message.EntityId));
        if (message.Delivery == Delivery.Refused)
            return Command.None;
        PopupRunner.OpenMessagePopup(
            world, "",
            ShopMarketInfoRunner.PurchaseTip(ShopLooks.TextOf(message.Goods.Product.ProductName), message.Quantity),
            Localizer.GetString("COMMON_Common_OK"), OkCommand: PopupRunner.ClosePopup(popups, message.EntityId));
        TakePoints(world);
        SE.Play(SEType.CoinDrop);
        hub.Frame.Place.Say(Localizer.GetString("SHOP_GOODBYE"));
        return Command.Batch(
            Dispatch.Just<InGameInventoryItemRunner.RefreshItemStateMessage>(),
            Dispatch.Just<RefreshCurrentTabMessage>(),
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.ShopPurchase)),
            Dispatch.Just<AllowListTabInfoRunner.UpdateAllowListMessage>());
    }

    static void TakePoints(World world)
    {
        var dungeon = world.Entities.First<MintContentsShopRunner.State>().WithDefault(default).DungeonId;
        if (PlayerData.UserDungeon.GetAll().FirstOrDefault(run => run.DungeonId == dungeon) is { } run)
            world.Entities.InspectFirst<PlayerState>((ref player) =>
                (player.Ap, player.SkillPoint) = (LargeNumberExtra.Parse(run.Ap), run.SkillPoint));
    }

    static void SetWaiting(World world, EntityId popup, bool isWaiting) =>
        world.Entities.Get(popup).Inspect(entity =>
            entity.Inspect((ref MerchandiseDetailState state) => state.IsWaiting = isWaiting));
}
