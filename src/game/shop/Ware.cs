using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>A kind of thing or of boxes, to be bought or sold.</summary>
public readonly record struct Ware(RewardType Type, uint Id)
{
    public static Ware Of(ItemData thing) => new(RewardType.Item, thing.Id);
    public static Ware Of(ItemBoxData box) => new(RewardType.ItemBox, box.Id);

    /// <summary>Where the shop keeps it: whatever brings somebody has a shelf of its own.</summary>
    public ShopTabInfoUI.TabType Shelf => Type == RewardType.ItemBox || IsForHearth
        ? ShopTabInfoUI.TabType.Adventurers
        : ShopTabInfoUI.TabType.Items;

    /// <summary>An urn, or the key to one: only the hearth calls somebody home from it.</summary>
    public bool IsForHearth
    {
        get
        {
            var ware = this;
            return MasterData.ItemBoxData.GetDatasFromDisplayType(ItemBoxData.DisplayItemBoxType.adventurers_ashe)
                .Any(urn => ware == Of(urn) || (ware.Type == RewardType.Item && ware.Id == urn.KeyItemId));
        }
    }

    public static Ware Of(ShopProductData product) => new(product.GetRewardType(), product.RewardId);

    public bool Is(ShopProductData product) => Of(product) == this;
}
