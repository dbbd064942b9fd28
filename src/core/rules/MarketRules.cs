using OSTREL.Common;
using OSTREL.Database.Master;

namespace OSTREL.Database;

/// <summary>How the market trades, whoever sells.</summary>
public static class MarketRules
{
    public const decimal LowestPrice = 0.01m, HighestPrice = 999999;

    /// <summary>For so many days something can be on offer.</summary>
    public static readonly uint[] Durations = [1, 3, 7];

    /// <summary>In which token these goods are paid.</summary>
    public static AssetType TokenOf(MarketProductType type, uint id) => type switch
    {
        MarketProductType.adventurers => AssetType.MATIC,
        MarketProductType.items when MasterData.Item.TryGetData(id, out var item) => TokenOf(item.MarketFtType),
        MarketProductType.item_boxes when MasterData.ItemBoxData.TryGetData(id, out var box) =>
            TokenOf(box.MarketFtType),
        _ => AssetType.UT,
    };

    /// <summary>The part of a price that the market keeps.</summary>
    public static float FeeOf(AssetType token) =>
        MasterData.GameFloatSetting.GetDataByLabel(token == AssetType.UT ? "MARKET_FEE_UT" : "MARKET_FEE_BT");

    static AssetType TokenOf(string name) => name == "bt" ? AssetType.MATIC : AssetType.UT;
}
