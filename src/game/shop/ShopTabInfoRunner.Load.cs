using OSTREL.Town;
using static OSTREL.Database.GivenResourceData;
using static OSTREL.InGame.ShopTabInfoUI;

namespace OSTREL.InGame;

/// <summary>Asks the server what is on a shelf.</summary>
public sealed partial class ShopTabInfoRunner
{
    const int DearestPlain = 18;

    /// <param name="HasTrade">Otherwise nothing stands there that takes a permit or caravan coins.</param>
    /// <param name="HasHearth">Otherwise nobody tells him of urns that he could not open yet.</param>
    /// <param name="HasTired">Otherwise he has never heard of stamina, and tonics would only be in the way.</param>
    /// <param name="IsRegular">
    /// He has been home more than once. Whoever sees the whole shop for the first time has enough to read without
    /// shards.
    /// </param>
    /// <param name="IsNewcomer">He finds what helps now, all on one shelf.</param>
    /// <param name="Wanted">What he has come for is there, whatever it is.</param>
    readonly record struct Customer(
        bool HasTrade, bool HasHearth, bool HasTired, bool IsRegular, bool IsNewcomer, Ware? Wanted)
    {
        public static Customer Of(ReadOnlyWorld world, Ware? wanted) => new(
            TownDoors.HasTrade(world), TownDoors.LampsFor(world, MintContentsRunner.ContentsType.Ashe) == 0,
            PlayerData.UserAdventurer.GetAll().Any(Recovery.NeedsRest),
            !DebutRunner.IsNewcomer(world) || PlayerData.UserDungeon.GetAll().Any(run => run.PrestigeNum > 1),
            TownDoors.IsNewcomer(world), wanted);

        /// <summary>There he has read that the shop has urns.</summary>
        static bool KnowsHearth => TownDoors.HasBeenIn(MintContentsRunner.ContentsType.Ashe);

        public bool Sees(ShopProductData product) =>
            Wanted?.Is(product) == true
            || (IsNewcomer
                ? HelpsAsItIs(product) || HasLockFor(product)
                    || (KnowsHearth && Ware.Of(product).IsForHearth && IsPlain(product) && IsCheap(product))
                : (HasTrade || IsPlain(product)) && (HasHearth || !Ware.Of(product).IsForHearth)
                    && (HasTired || !IsTonic(product)) && (IsRegular || !IsShard(product)));
    }

    /// <summary>Null when the shop is closed or does not answer.</summary>
    static async Task<Shelf?> Load(TabType tab, Customer customer, uint run, CancellationToken cancel)
    {
        var isNewcomer = customer.IsNewcomer;
        if (!await ShopMarketInfoRunner.IsOpen(ShopMarketInfoUI.TabType.Shop, cancel))
            return null;
        var bought = PlayerData.UserShopProducts.SyncFromServer(cancel);
        var news = tab == TabType.PickUp && !isNewcomer ? LoadNews(cancel) : Task.FromResult<MerchandiseData[]>([]);
        var (own, others) = ListsFor(tab, isNewcomer);
        var replies = await Task.WhenAll(own.Concat(others).Select(list => ApiList.GetShopProduct(list, cancel)));
        if (replies.Any(reply => !reply.IsSuccessful))
            return null;

        var unpacked = await Task.WhenAll(ProductsOf(replies[..own.Length])
            .Where(customer.Sees)
            .OrderBy(product => product.Order).ThenBy(product => product.SellStartAt).ThenBy(product => product.Id)
            .Select(product => Unpack(product, run, cancel)));
        await bought;
        MerchandiseData[] goods =
        [
            .. unpacked.OfType<MerchandiseData>()
                .Select(ware => ware with { KeyPrice = PriceOfKey(ware.Product, ProductsOf(replies)) }),
        ];
        var advertised = isNewcomer ? goods
            : tab == TabType.PickUp
                ? ProductsOf(replies[own.Length..]).Select(product => new MerchandiseData(product, []))
            : [];
        return new(await news, goods, isNewcomer) { Helps = [.. advertised.Where(ware => HelpsAsItIs(ware.Product))] };
    }

    /// <summary>What anybody can buy for UT; null if the shop is closed or has none of it.</summary>
    internal static async Task<ShopProductData?> FindPlainOffer(Ware ware, CancellationToken cancel)
    {
        if (!await ShopMarketInfoRunner.IsOpen(ShopMarketInfoUI.TabType.Shop, cancel))
            return null;
        var bought = PlayerData.UserShopProducts.SyncFromServer(cancel);
        var (own, _) = ListsFor(ware.Shelf, isNewcomer: false);
        var replies = await Task.WhenAll(own.Select(list => ApiList.GetShopProduct(list, cancel)));
        await bought;
        return ProductsOf(replies).FirstOrDefault(product => ware.Is(product) && IsPlain(product));
    }

    /// <summary>
    /// The server's lists of what stands on a shelf, and others to look into: for keys, and for what helps.
    /// </summary>
    static (ShopTabType[] Own, ShopTabType[] Others) ListsFor(TabType tab, bool isNewcomer) => tab switch
    {
        _ when isNewcomer => ([ShopTabType.pickup_top, ShopTabType.adventurers, ShopTabType.items], []),
        TabType.PickUp => (
            [ShopTabType.pickup_top, ShopTabType.pickup], [ShopTabType.adventurers, ShopTabType.items]),
        TabType.Adventurers => ([ShopTabType.adventurers], [ShopTabType.items]),
        _ => ([ShopTabType.items], []),
    };

    static IEnumerable<ShopProductData> ProductsOf(IEnumerable<ApiResult> replies) =>
        replies.SelectMany(reply => (reply.Response as GetShopProductResponse)?.ShopProductDatas ?? []);

    static LargeNumber PriceOfKey(ShopProductData product, IEnumerable<ShopProductData> all) =>
        ShopLooks.KeyFor(product) is { } key && all.FirstOrDefault(other =>
            other.GetRewardType() == RewardType.Item && other.RewardId == key.Id && IsPlain(other)) is { } offer
                ? LargeNumberExtra.Parse(ShopRules.PriceOf(offer))
                : 0;

    internal static bool IsPlain(ShopProductData product) =>
        SpendingWalletContents.ToAssetType(product.ShopFtType) == AssetType.UT && ShopRules.PermitFor(product) is null;

    /// <summary>Shards and tonics are for whoever knows what his people can do, and how tired they get.</summary>
    static bool HelpsNow(ShopProductData product) => IsCheap(product) && !IsTonic(product) && !IsShard(product);

    /// <summary>It can be paid from what is earned on the first floor.</summary>
    static bool IsCheap(ShopProductData product) =>
        LargeNumberExtra.Parse(ShopRules.PriceOf(product)) <= DearestPlain;

    static bool IsShard(ShopProductData product) =>
        ShopLooks.ThingIn(product)?.ItemType == ItemData.ItemTypeEnum.adventurer_skill_shard;

    /// <summary>It gives tired people rest.</summary>
    static bool IsTonic(ShopProductData product) => ShopLooks.ThingIn(product)?.Effect == "mining_power";

    static bool HelpsAsItIs(ShopProductData product) =>
        IsPlain(product) && HelpsNow(product) && !ShopLooks.TakesKeyOrIsOne(product);

    /// <summary>A key for a chest that the player has.</summary>
    static bool HasLockFor(ShopProductData product) =>
        product.GetRewardType() == RewardType.Item && PlayerData.UserItemBoxes.GetAll().Any(box =>
            MasterData.ItemBoxData.TryGetData(box.Item_Box_Id, out var kind) && kind.KeyItemId == product.RewardId);

    /// <summary>Null for a parcel of which nobody knows what is in it.</summary>
    static async Task<MerchandiseData?> Unpack(ShopProductData product, uint run, CancellationToken cancel)
    {
        if (product.GetRewardType() != RewardType.Bundle)
            return new(product, []);
        var result = await ApiList.GetShopBundleGroup(product.RewardId, cancel);
        if (result.Response is not ShopBundlesDataResponse { ShopBundlesData: { Length: > 0 } parcel })
            return null;
        if (parcel.All(part => part.GetRewardType() != RewardType.Ap))
            return new(product, parcel);
        // Relic points are worth as much as a return to town would bring now.
        var points = (await ApiList.GetPrestigeGiveAp(run, cancel)).Response is GetPrestigeGiveApResponse reply
            ? LargeNumberExtra.Parse(reply.PrestigeGiveAp)
            : 1;
        return new(product, [.. parcel.Select(part =>
            part.GetRewardType() == RewardType.Ap ? part with { Num = part.Num * points } : part)]);
    }

    static async Task<MerchandiseData[]> LoadNews(CancellationToken cancel)
    {
        var pictures = (await ApiList.GetShopPickupImages(cancel)).Response as GetShopPickupImagesResponse;
        if (pictures is not { ShopPickupImages.Length: > 0 })
            return [];
        // All notices at once: the server marks a single one that is asked for as read.
        var notices = (await ApiList.GetNotifications(cancel)).Response as GetNotificationsResponse;
        return
        [
            .. from picture in pictures.ShopPickupImages
               join notice in notices?.Notifications ?? [] on picture.Link equals $"{notice.Id}"
               select new MerchandiseData(new(), []) { Notice = notice, Picture = picture.imgName },
        ];
    }
}
