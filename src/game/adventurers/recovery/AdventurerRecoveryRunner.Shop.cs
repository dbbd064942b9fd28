using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>Whoever has no cure left buys it where he needs it. Often that is cheaper than the cure for UT.</summary>
public sealed partial class AdventurerRecoveryRunner
{
    /// <summary>Cures to be bought first.</summary>
    public sealed record CureOrder(uint Product, int Count);

    readonly record struct CureOnSaleMsg(ShopProductData? Product) : IMessage;

    /// <summary>What the shop asked when such a window opened last.</summary>
    ShopProductData? cureOnSale;

    Command OnCureOnSale(World world, CureOnSaleMsg message)
    {
        cureOnSale = message.Product;
        return Command.None;
    }

    static Command AskShop(World world) => !IsShopOpen(world)
        ? Dispatch.Just(_ => new CureOnSaleMsg(null))
        : Dispatch.FromTask(async (_, cancel) =>
        {
            var shelf = (await ApiList.GetShopProduct(ShopTabType.items, cancel)).Response as GetShopProductResponse;
            var cure = Ware.Of(MasterData.Item.GetData(Recovery.CureItem));
            return new CureOnSaleMsg(shelf?.ShopProductDatas.FirstOrDefault(
                product => cure.Is(product) && ShopTabInfoRunner.IsPlain(product)));
        });

    /// <summary>Whether the player can buy there. Newcomers have not found the shop yet.</summary>
    static bool IsShopOpen(ReadOnlyWorld world) =>
        TownDoors.LampsFor(world, MintContentsRunner.ContentsType.Shop) == 0
        && !ShopMarketInfoRunner.IsClosed(ShopMarketInfoUI.TabType.Shop);

    /// <summary>Without the goods nobody is cured, and the player has been told why.</summary>
    static async Task<ApiResult> Pay(object cost, CancellationToken cancel, Func<object, Task<ApiResult>> cure)
    {
        if (cost is not CureOrder order)
            return await cure(cost);
        var (delivery, refusal) = await Orders.Send(ShopMarketInfoUI.TabType.Shop, cancel, () =>
            ApiList.ShopProductPurchase(order.Product, order.Count, cancel, Command.None));
        if (delivery != Delivery.Done)
            return refusal;
        var bag = (await ApiList.GetUserItems(cancel)).Response as GetUserItemResponse;
        return bag?.UserItems.FirstOrDefault(row => row.ItemId == Recovery.CureItem) is { } bought
            ? await cure(bought.Id)
            : default;
    }
}
