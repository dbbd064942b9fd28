using OSTREL.Town;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>One offer from near: what is in it, whether the player can have it, and how many.</summary>
public sealed partial class ShopTabInfoRunner
{
    Updater DetailUpdater() => Updater.Batch(
        Updater.CaseOf<ClickedMerchandiseMessage>(OnClickedMerchandise),
        Updater.CaseOf<OnBundleSlotClicked>(OnBundleSlotClick));

    static Command OnClickedMerchandise(World world, ClickedMerchandiseMessage message)
    {
        if (message.Goods.Notice is { } notice)
        {
            world.CreateEntity(new PopupRunner.State { TitleName = "" }, new NewsState(notice));
            return Command.FromTask(cancel => ApiList.SpecifiedNotifications(notice.Id, cancel));
        }
        world.CreateEntity(new PopupRunner.State { TitleName = "" }, new MerchandiseDetailState(message.Goods));
        return Command.None;
    }

    Command BindDetail(
        MerchandiseDetailState state, ReadOnlyEntity entity, ReadOnlyWorld world, ShopItemDetailUI view)
    {
        var (goods, count, purse, bag, hasTrade) = (
            state.Goods, 1, ShopLooks.PurseOf(world), InGameInventoryItemRunner.ItemsOf(world),
            TownDoors.HasTrade(world));
        void Choose(int wanted)
        {
            count = Math.Clamp(wanted, 1, Math.Max(1, ShopLooks.MostOf(goods, purse)));
            view.Show(ShopLooks.DetailOf(goods, count, purse, bag, hasTrade));
        }

        return Command.Batch(
            Render.OnChanged(
                now => (ShopLooks.PurseOf(now), ShopLooks.TickOf([goods.Product.SellEndAt])), (known, _, _) =>
                {
                    purse = known.Item1;
                    if (!popups.IsClosing(entity.Id))
                        Choose(count);
                }),
            Orders.BindWaiting(entity.Id, isWaiting => view.Order.IsWaiting = isWaiting),
            Render.OnEvent(view.Order.OnMinusClick, _ => Choose(count - 1)),
            Render.OnEvent(view.Order.OnPlusClick, _ => Choose(count + 1)),
            Render.OnEvent(view.Order.OnAllClick, _ => Choose(int.MaxValue)),
            Dispatch.OnEvent(view.Order.OnPurchaseClick, _ => new PurchaseProductMessage(entity.Id, goods, count)),
            Dispatch.OnEvent(view.OnBundleSlotClick, (place, _) => place < 0
                ? new OnBundleSlotClicked(goods.Product.RewardType, goods.Product.RewardId, Count: 1)
                : new OnBundleSlotClicked(
                    goods.Parcel[place].RewardType, goods.Parcel[place].RewardId, goods.Parcel[place].Num)));
    }

    static Command OnBundleSlotClick(World world, OnBundleSlotClicked message) =>
        ConvertToRewardType(message.RewardType) is var type && type == RewardType.Item
            // A shard also tells which skills it may bring.
            ? Dispatch.Just(_ => new InGameInventoryItemRunner.OnClickSlotItemMessage(
                new() { ItemId = message.RewardId, Count = $"{message.Count}" }))
            : Dispatch.Just(_ => new InGameInventoryItemRunner.OpenItemsDetailPreviewUIEmitMessage(
                type, message.RewardId));
}
