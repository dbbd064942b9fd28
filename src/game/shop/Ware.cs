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
            var (type, id) = (Type, Id);
            return MasterData.ItemBoxData.GetAll().Any(box =>
                box.GetDisplayType == ItemBoxData.DisplayItemBoxType.adventurers_ashe
                && id == (type == RewardType.ItemBox ? box.Id : type == RewardType.Item ? box.KeyItemId : null));
        }
    }

    public static Ware Of(ShopProductData product) => new(product.GetRewardType(), product.RewardId);

    public bool Is(ShopProductData product) => Of(product) == this;
}
