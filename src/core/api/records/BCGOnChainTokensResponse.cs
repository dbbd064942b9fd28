using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Api;

/// <summary>What lies in the player's own wallet.</summary>
public sealed record BCGOnChainTokensResponse
{
    [JsonProperty("tokens")] public Data[] Tokens { get; init; } = [];
    [JsonProperty("walletAddress")] public string WalletAddress { get; init; } = "";

    /// <summary>Other guilds that the player knows by now, so that he need not ask for their addresses.</summary>
    [JsonProperty("neighbours")] public Neighbour[] Neighbours { get; init; } = [];

    public decimal GetBalance(AssetType type) =>
        TokenBalance.Read(Tokens.FirstOrDefault(row => row.GetAssetType() == type)?.Balance);

    public decimal GetBalance(int type) => GetBalance((AssetType)type);

    public decimal GetBalance(string assetName) =>
        TokenBalance.Read(Tokens.FirstOrDefault(row => row.AssetName == assetName)?.Balance);

    /// <summary>The names of all collections that the wallet holds something of, unknown ones too.</summary>
    public string[] GetNftsAssetName() =>
    [
        .. Tokens.Where(row => SpendingWalletContents.IsNft(row.GetAssetType())).Select(row => row.AssetName),
    ];

    public sealed record Data
    {
        [JsonProperty("balance")] public string Balance { get; init; } = "";
        [JsonProperty("assetName")] public string AssetName { get; init; } = "";

        public AssetType GetAssetType() => SpendingWalletContents.ToAssetType(AssetName);
    }

    public sealed record Neighbour
    {
        [JsonProperty("name")] public string Name { get; init; } = "";
        [JsonProperty("address")] public string Address { get; init; } = "";
    }
}
