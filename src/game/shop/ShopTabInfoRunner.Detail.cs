using Loomwork;
using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.Localization;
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
            PopupRunner.OpenMessagePopup(
                world, ShopLooks.TextOf(notice.Title), ShopLooks.TextOf(notice.Content),
                Localizer.GetString("COMMON_Common_OK"), isClose: true);
        else
            world.CreateEntity(new PopupRunner.State { TitleName = "" }, new MerchandiseDetailState(message.Goods, false));
        return Command.None;
    }

    static Command BindDetail(
        MerchandiseDetailState state, ReadOnlyEntity entity, ReadOnlyWorld world, ShopItemDetailUI view)
    {
        var (goods, count, purse) = (state.Goods, 1, ShopLooks.PurseOf(world));
        void Choose(int wanted)
        {
            count = Math.Clamp(wanted, 1, Math.Max(1, ShopLooks.MostOf(goods, purse)));
            view.Show(ShopLooks.DetailOf(goods, count, purse));
        }

        return Command.Batch(
            Render.OnChanged(now => (ShopLooks.PurseOf(now), ShopLooks.TickOf([goods])), (known, _, _) =>
            {
                purse = known.Item1;
                Choose(count);
            }),
            Render.WithEntity<MerchandiseDetailState>(entity.Id).OnChanged(
                (popup, _) => popup.IsWaiting, (isWaiting, _, _) => view.IsWaiting = isWaiting),
            Render.OnEvent(view.OnMinusClick, _ => Choose(count - 1)),
            Render.OnEvent(view.OnPlusClick, _ => Choose(count + 1)),
            Dispatch.OnEvent(view.OnPurchaseClick, _ => new PurchaseProductMessage(entity.Id, goods, count)),
            Dispatch.OnEvent(view.OnBundleSlotClick, (place, _) => place < 0
                ? new OnBundleSlotClicked(goods.Product.RewardType, goods.Product.RewardId)
                : new OnBundleSlotClicked(goods.Parcel[place].RewardType, goods.Parcel[place].RewardId)));
    }

    static Command OnBundleSlotClick(World world, OnBundleSlotClicked message)
    {
        var (name, text) = ConvertToRewardType(message.RewardType) switch
        {
            RewardType.Item when MasterData.Item.TryGetData(message.RewardId, out var item) => (item.Name, item.Text),
            RewardType.ItemBox when MasterData.ItemBoxData.TryGetData(message.RewardId, out var box) =>
                (box.Name, box.Text),
            _ => ("", ""),
        };
        if (name.Length > 0)
            PopupRunner.OpenMessagePopup(
                world, Localizer.GetString(name), Localizer.GetString(text), Localizer.GetString("COMMON_Common_OK"),
                isClose: true);
        return Command.None;
    }
}
