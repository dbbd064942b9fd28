namespace OSTREL.SpendingWallet;

/// <summary>What a token is, how one comes by it, and what it buys. The help says the same.</summary>
public static class TokenTip
{
    public static void Show(Node node, AssetType token) => node.Screen?.ShowTooltip(node, For(token));

    public static Tooltip For(AssetType token) =>
        new(Localizer.GetString($"{LabelOf(token)}_TITLE"), Localizer.GetString($"{LabelOf(token)}_TEXT"));

    /// <summary>The token's full name, with the two letters that stand for it elsewhere.</summary>
    public static string NameOf(AssetType token) => Localizer.GetStringFormat(
        "MARKET_TOKEN", Localizer.GetString($"{LabelOf(token)}_TITLE"), WalletTexts.AssetTypeToString(token));

    static string LabelOf(AssetType token) => token == AssetType.UT ? "HELP_004_32" : "HELP_004_35";
}
