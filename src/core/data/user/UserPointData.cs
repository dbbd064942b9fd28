using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Database;

public sealed record UserPointData
{
    [JsonProperty("balance")] public string Balance { get; init; } = "";
    [JsonProperty("assetName")] public string AssetName { get; init; } = "";

    public AssetType GetAssetType() => SpendingWalletContents.ToAssetType(AssetName);
}
