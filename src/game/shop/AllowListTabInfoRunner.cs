using static OSTREL.Localization.ConvertDateTime;

namespace OSTREL.InGame;

/// <summary>The player's permits: first those that he can use.</summary>
public sealed class AllowListTabInfoRunner(ShopMarketInfoUI hub) : IShopPage
{
    /// <summary>There while the player looks at his permits.</summary>
    /// <param name="NowDateTime">What has ended by then is over.</param>
    public record struct State(DateTime NowDateTime) : IState;

    /// <summary>The player has other permits than before.</summary>
    public readonly record struct UpdateAllowListMessage : IMessage;

    public ShopMarketInfoUI.TabType Tab => ShopMarketInfoUI.TabType.AllowList;

    public void Open(World world) => world.CreateEntity(
        new ShopMarketInfoRunner.TabInfoState(),
        new State(ShopMarketInfoRunner.HubOf(world).NowDateTime));

    public Updater GetUpdater() => Updater.FromCommand(Spawner<State>.Spawn(
        Spawnable.FromTemplate(() => new AllowListTabInfoUI(), hub.Window), (page, _, world, view) =>
        {
            var offers = ShopNotificationRunner.StateOf(world).ShopProductData;
            var permits = InOrder(PlayerData.UserAllowListElements.GetAll(), page.NowDateTime);
            view.ShowPermit = (row, place) => row.Show(
                LookOf(permits[place], page.NowDateTime, offers));
            view.Show(permits.Length);
            return Command.None;
        }));

    static UserAllowListElementData[] InOrder(
        IReadOnlyList<UserAllowListElementData> permits, DateTime now)
    {
        var known = permits
            .Where(permit => MasterData.ShopAllowListDatas.TryGetData(permit.ShopAllowListElementId, out _))
            .ToLookup(permit => permit.CanBeUsed(now));
        return
        [
            .. known[true].OrderBy(permit => permit.CreatedAt).ThenBy(permit => permit.PurchasableNum)
                .ThenBy(permit => permit.Id),
            .. known[false].OrderByDescending(permit => permit.CreatedAt).ThenBy(permit => permit.PurchasableNum)
                .ThenBy(permit => permit.Id),
        ];
    }

    static AllowListUI.Look LookOf(UserAllowListElementData permit, DateTime now, ShopProductData[] offers)
    {
        var offer = offers.FirstOrDefault(one => ShopRules.PermitFor(one) == permit.ShopAllowListElementId);
        var kind = MasterData.ShopAllowListDatas.GetData(permit.ShopAllowListElementId);
        return new(
            Localizer.GetString(kind.Name), kind.IconName, permit.PurchasableNum, permit.MaxPurchasableNum,
            LocalTimeStringFormat(permit.EndAt.ToLocalTime(), DisplayMode.Data),
            IsOver: !permit.CanBeUsed(now), IsEnding: ShopNotificationRunner.IsEndingSoon(permit),
            For: offer is null
                ? ""
                : Localizer.GetStringFormat("SHOP_PERMIT_FOR", ShopLooks.TextOf(offer.ProductName)));
    }
}
