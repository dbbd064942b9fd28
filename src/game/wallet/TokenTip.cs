namespace OSTREL.SpendingWallet;

/// <summary>What a token is, how one comes by it, and what it buys. The help says the same.</summary>
public static class TokenTip
{
    public static void Show(Node node, AssetType token)
    {
        var label = token == AssetType.UT ? "HELP_004_32" : "HELP_004_35";
        node.Screen?.ShowTooltip(
            node, new Tooltip(Localizer.GetString($"{label}_TITLE"), Localizer.GetString($"{label}_TEXT")));
    }
}
