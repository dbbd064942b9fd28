namespace OSTREL.Common;

/// <summary>What a wallet can hold. MATIC also stands for the token that the server calls bt.</summary>
public enum AssetType { UT, MATIC, GT, Adventurer, Item, ItemBox, ExchangeTicket, None }

/// <summary>How an amount is written: short, as a fee that is rounded up, or with all its digits.</summary>
public enum WalletToStringType { Normal, Gas, Max }

/// <summary>The names of what a wallet holds.</summary>
public static partial class SpendingWalletContents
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

    /// <summary>The name that requests use.</summary>
    public static string AssetTypeToInputString(AssetType type) => type switch
    {
        AssetType.UT => "asset_ut",
        AssetType.MATIC => "asset_bt",
        AssetType.GT => "asset_gt",
        AssetType.Adventurer => "adventurer",
        AssetType.Item => "item",
        AssetType.ItemBox => "item_box",
        AssetType.ExchangeTicket => "exchange_ticket",
        _ => $"{type}",
    };

    /// <summary>Collections have names of their own, so what has no kind is a token too.</summary>
    public static bool IsNft(AssetType type) => type > AssetType.GT;

    public static string GetAssetIconPath(AssetType type) => type switch
    {
        AssetType.UT => "Icon_TokenUT_01",
        AssetType.MATIC => "Icon_TokenBT_01",
        AssetType.GT => "Icon_TokenGT_01",
        _ => "",
    };
}
