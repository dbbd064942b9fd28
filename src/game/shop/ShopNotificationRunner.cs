using OSTREL.Town;
using static OSTREL.Common.InGameContents;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>
/// What is new in shop and market, for all who show it: the tabs there, the shop's door in the hall, and the footer of
/// the dungeon.
/// </summary>
public sealed class ShopNotificationRunner : IInGameRunner, IMintContentsRunner
{
    const double DaysOfWarning = 7;

    /// <param name="ShopProductData">What the shop advertises now.</param>
    /// <param name="IsUpdateNotification">Counts how often the answers below may have changed.</param>
    public record struct State(ShopProductData[] ShopProductData, int IsUpdateNotification) : IState;

    public readonly record struct CreatePickUpShopProductDataStateMessage(ShopProductData[] ShopProductData) : IMessage;

    public InGameOrder Order => InGameOrder.ShopNotification;
    public MintContentsOrder MintOrder => MintContentsOrder.ShopNotification;

    public Updater GetUpdater() => Updater.Batch(
        // Each scene shows these news, and has others to do first.
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((_, _) => Ask()),
        Updater.CaseOf<MintContentsRunner.RequestedUserDataMessage>((_, _) => Ask()),
        Updater.CaseOf<CreatePickUpShopProductDataStateMessage>((world, message) =>
        {
            SetProducts(world, message.ShopProductData);
            return Command.None;
        }));

    public static State StateOf(ReadOnlyWorld world) => world.Entities.First<State>().WithDefault(new([], 0));

    /// <summary>Has everybody who shows news read them again.</summary>
    public static void TellOfChange(World world) =>
        world.Entities.InspectFirst<State>((ref state) => state.IsUpdateNotification++);

    public static void SetProducts(World world, ShopProductData[] products)
    {
        if (world.Entities.Count<State>() == 0)
            world.CreateEntity(new State(products, IsUpdateNotification: 1));
        else
            world.Entities.InspectFirst<State>((ref state) => state = new(products, state.IsUpdateNotification + 1));
    }

    /// <summary>
    /// Adventurers are on offer that the player has not seen yet. A newcomer does not find them there.
    /// </summary>
    public static bool GetPickUpAdventurerNotification(ReadOnlyWorld world) =>
        TownDoors.HasTrade(world)
        && PreferencesHelper.GetPreferencesArray<uint>(READED_ADVENTURER_SHOP_PRODUCT_IDS, out var seen)
        && AdventurerSales(world).Except(seen).Any();

    /// <summary>The player sees these adventurers now.</summary>
    public static void SetAdventurerSaleRead(ReadOnlyWorld world)
    {
        if (PreferencesHelper.GetPreferencesArray<uint>(READED_ADVENTURER_SHOP_PRODUCT_IDS, out var seen)
            && AdventurerSales(world).Except(seen).ToArray() is { Length: > 0 } unseen)
            PreferencesHelper.SavePreferencesArray<uint>(READED_ADVENTURER_SHOP_PRODUCT_IDS, [.. seen, .. unseen]);
    }

    /// <summary>A permit that can still be used ends soon.</summary>
    public static bool GetAllowListNotification() => PlayerData.UserAllowListElements.GetAll().Any(IsEndingSoon);

    public static bool IsEndingSoon(UserAllowListElementData permit) =>
        permit.CanBeUsed(GameTimer.Now) && (permit.EndAt - GameTimer.Now).TotalDays <= DaysOfWarning;

    /// <summary>Something was sold since the player last looked.</summary>
    public static bool GetMyPageNotification() => StallNews.Since(ReadMyPageTime).Any();

    /// <summary>When the player last looked at what he has sold.</summary>
    public static DateTime ReadMyPageTime
    {
        get => StallNews.Read(READ_MYPAGE_TIME);
        set => StallNews.Write(READ_MYPAGE_TIME, value);
    }

    static Command Ask() => Dispatch.FromTask(async (_, cancel) =>
    {
        var products = Task.WhenAll(
            ApiList.GetShopProduct(ShopTabType.pickup_top, cancel), ApiList.GetShopProduct(ShopTabType.pickup, cancel));
        await Task.WhenAll(
            PlayerData.UserAllowListElements.SyncFromServer(cancel),
            PlayerData.UserSoldProductLogs.SyncFromServer(cancel));
        return new CreatePickUpShopProductDataStateMessage([.. (await products).SelectMany(
            result => (result.Response as GetShopProductResponse)?.ShopProductDatas ?? [])]);
    });

    /// <summary>Parcels with a chest in it: this is how adventurers are sold.</summary>
    static IEnumerable<uint> AdventurerSales(ReadOnlyWorld world) => StateOf(world).ShopProductData
        .Where(product => product.GetRewardType() == RewardType.Bundle
            && MasterData.ShopBundlesData.GetGroup(product.RewardId)
                .Any(part => part.GetRewardType() == RewardType.ItemBox))
        .Select(product => product.Id);
}
