namespace OSTREL.Common;

/// <summary>What a wallet can hold. MATIC also stands for the token that the server calls bt.</summary>
public enum AssetType { UT, MATIC, GT, Adventurer, Item, ItemBox, ExchangeTicket, None }

public static class SpendingWalletContents
{
    /// <summary>The kind behind a server's name for it, in whatever letter case.</summary>
    public static AssetType ToAssetType(string text) => text.ToLowerInvariant() switch
    {
        "ut" or "asset_ut" => AssetType.UT,
        "bt" or "asset_bt" or "matic" or "asset_matic" => AssetType.MATIC,
        "gt" or "asset_gt" => AssetType.GT,
        "adventurer" => AssetType.Adventurer,
        "item" => AssetType.Item,
        "item_box" => AssetType.ItemBox,
        "exchange_ticket" => AssetType.ExchangeTicket,
        _ => AssetType.None,
    };

    public static bool IsNft(AssetType type) => type > AssetType.GT;
}
