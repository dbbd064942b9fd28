using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Database.Master;

/// <summary>A collection of tokens. One row named none stands for no collection.</summary>
public sealed record NftCollectionData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("description")] public string Description { get; init; } = "";
    [JsonProperty("asset_name")] public string AssetName { get; init; } = "";
    [JsonProperty("asset_type")] public string AssetType { get; init; } = "";
    [JsonProperty("contract_address")] public string ContractAddress { get; init; } = "";

    [JsonIgnore] public bool IsNone => Name == "none";

    public AssetType GetAssetType() => SpendingWalletContents.ToAssetType(AssetType);
}

public sealed class NftCollectionDataBank : DataBank<NftCollectionData>
{
    public NftCollectionData? GetDataByAssetName(string assetName) =>
        GetAll().FirstOrDefault(row => row.AssetName == assetName);

    public NftCollectionData? GetDataByAssetType(string assetType) =>
        GetAll().FirstOrDefault(row => row.AssetType == assetType);
}
