using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace OSTREL.SpendingWallet;

/// <summary>One thing that can be moved: a token, or a person or thing with its number.</summary>
/// <param name="AssetName">As the server calls it.</param>
/// <param name="Id">Of the token, or in the safe that of the player's own row. Empty for what has no number.</param>
/// <param name="Detail">How many there are, or which one this is.</param>
public sealed record TransferAsset(
    string AssetName, string Id, string Name, string Icon, string Detail = "", AdventurerData? Adventurer = null)
{
    public AssetType Type => SpendingWalletContents.ToAssetType(AssetName);
    public bool IsNft => SpendingWalletContents.IsNft(Type);

    public static TransferAsset Of(AssetType token) => new(
        SpendingWalletContents.AssetTypeToInputString(token), "", WalletTexts.AssetTypeToString(token),
        WalletTexts.IconOf(token));
}

/// <summary>What lies in the wallet, and what could go there.</summary>
static class WalletAssets
{
    /// <summary>The only tokens that move between safe and wallet.</summary>
    public static readonly AssetType[] Tokens = [AssetType.UT, AssetType.MATIC];

    public static TransferAsset[] AdventurersInWallet(UserDataState data) =>
    [
        .. InWallet(data, AssetType.Adventurer)
            .SelectMany(
                same => same.Tokens.TokenIds.Zip(same.Tokens.Names),
                (same, token) => (same.Collection, Id: token.First, Name: token.Second))
            .OrderBy(token => uint.Parse(token.Id))
            .Select(token => new TransferAsset(
                token.Collection.AssetName, token.Id, token.Name, "adventurer", "#" + token.Id,
                MasterData.AdventurerData.GetDataByTokenId(uint.Parse(token.Id)))),
    ];

    /// <summary>One of each kind stands for all, for they are alike.</summary>
    public static TransferAsset[] ThingsInWallet(UserDataState data, params AssetType[] types) =>
    [
        .. types.SelectMany(type => InWallet(data, type)).Select(same =>
        {
            var (name, icon) = WalletTexts.OfCollection(same.Collection.AssetName);
            var tokens = same.Tokens.TokenIds;
            return new TransferAsset(same.Collection.AssetName, tokens[0], name, icon, $"×{tokens.Length}");
        }),
    ];

    public static TransferAsset[] AdventurersInSafe(UserDataState data) =>
    [
        .. data.UserAdventurerDatas.Where(row => row.Adventurer is not null).Select(row => new TransferAsset(
            "adventurer", $"{row.Id}", row.Name, "adventurer",
            Localizer.GetString($"RARITY_{row.Adventurer!.Rarity}"), row.Adventurer)),
    ];

    public static TransferAsset[] ThingsInSafe() =>
    [
        .. from row in PlayerData.UserItems.GetAll()
           let item = MasterData.Item.TryGetData(row.ItemId, out var found) ? found : null
           where item is { IsNft: true }
           select new TransferAsset(
               "item", $"{row.Id}", Localizer.GetString(item.Name), item.IconName, $"×{row.Count}"),
        .. from row in PlayerData.UserItemBoxes.GetAll()
           where row.IsUntouched
           group row by row.Item_Box_Id into same
           let box = MasterData.ItemBoxData.TryGetData(same.Key, out var found) ? found : null
           where box is { IsNft: true }
           select new TransferAsset(
               "item_box", $"{same.First().Id}", Localizer.GetString(box.Name), box.IconName, $"×{same.Count()}"),
    ];

    static IEnumerable<(NftCollectionData Collection, BCGOnChainNftIdsResponse Tokens)> InWallet(
        UserDataState data, AssetType type) =>
        from same in data.BCGTokenIds
        let collection = MasterData.NftCollectionData.GetDataByAssetName(same.Key)
        where collection?.GetAssetType() == type && same.Value.TokenIds.Length > 0
        orderby collection.Id
        select (collection, same.Value);
}
