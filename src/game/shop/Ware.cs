using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>A kind of thing or of boxes, to be bought or sold.</summary>
public readonly record struct Ware(RewardType Type, uint Id)
{
    public static Ware Of(ItemData thing) => new(RewardType.Item, thing.Id);
    public static Ware Of(ItemBoxData box) => new(RewardType.ItemBox, box.Id);

    /// <summary>Where the shop keeps it: whatever brings somebody has a shelf of its own.</summary>
    public ShopTabInfoUI.TabType Shelf =>
        Type == RewardType.ItemBox ? ShopTabInfoUI.TabType.Adventurers : ShopTabInfoUI.TabType.Items;

    public bool Is(ShopProductData product) => product.GetRewardType() == Type && product.RewardId == Id;
}
