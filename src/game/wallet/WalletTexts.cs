using System.Globalization;

namespace OSTREL.SpendingWallet;

/// <summary>The words that several pages of the wallet share.</summary>
static class WalletTexts
{
    /// <summary>How much of both ends tells one address from another.</summary>
    const int End = 6;

    public static string AssetTypeToString(AssetType type) => type switch
    {
        AssetType.UT => LocalLocalizer.Localize("INGAME_Common_UT"),
        AssetType.MATIC => LocalLocalizer.Localize("WALLET_Common_MATIC"),
        _ => $"{type}",
    };

    /// <summary>Both ends of an address or of the number of a transaction.</summary>
    public static string Shorten(string address) =>
        address.Length <= 2 * End + 2 ? address : $"{address[..(End + 2)]}…{address[^End..]}";

    /// <summary>The icon as everywhere in the game, and not the sign of the token's own network.</summary>
    public static string IconOf(AssetType type) =>
        type == AssetType.MATIC ? "coin_chain" : SpendingWalletContents.GetAssetIconPath(type);

    /// <summary>1,284.50 as in town, and all further decimals that can move.</summary>
    public static string Balance(decimal balance) =>
        SpendingWalletContents.TruncateDecimal(balance, SpendingWalletContents.DECIMAL_PLACES_NORMAL)
            .ToString("#,0.00######", CultureInfo.InvariantCulture);

    public static string Amount(decimal amount, AssetType type) =>
        $"{Balance(amount)} {AssetTypeToString(type)}";

    /// <summary>Rounded up, for a fee must not look smaller than it is.</summary>
    public static string Fee(decimal fee, AssetType type) => Amount(
        decimal.Parse(SpendingWalletContents.WalletRoundToString(fee), CultureInfo.InvariantCulture), type);

    /// <summary>Something has gone well, and nobody has to answer.</summary>
    public static void Say(string label, string icon)
    {
        if (GameContext.Current.Find<Screen>() is { } screen)
            _ = screen.ShowToast(LocalLocalizer.Localize(label), icon);
    }

    /// <summary>For a button: what it copies is too long to be typed.</summary>
    public static void Copy(string text)
    {
        GameContext.Current.Get<Screen>().Clipboard.Write(text);
        Say("COMMON_Common_COPIED", "copy");
    }

    /// <summary>What a collection is called and looks like. Things take both from their own table.</summary>
    public static (string Name, string Icon) OfCollection(string assetName)
    {
        if (MasterData.NftCollectionData.GetDataByAssetName(assetName) is not { } collection)
            return (assetName, "nft_badge");
        return collection.GetAssetType() switch
        {
            AssetType.Item when MasterData.Item.GetDataByNftCollectionId(collection.Id) is { } item =>
                (Localizer.GetString(item.Name), item.IconName),
            AssetType.ItemBox when MasterData.ItemBoxData.GetDataByNftCollectionId(collection.Id) is { } box =>
                (Localizer.GetString(box.Name), box.IconName),
            AssetType.ExchangeTicket
                when MasterData.ExchangeTicketDatas.GetDataByNftCollectionId(collection.Id) is { } ticket =>
                (Localizer.GetString(ticket.Name), ticket.IconName),
            _ => (Localizer.GetString(collection.Name), "adventurer"),
        };
    }
}
