/*
 * Looks up a balance in the server's token rows, which TokenBalance turns into a decimal.
 */
using Newtonsoft.Json;
using OSTREL.Common;
using OSTREL.Database;

namespace OSTREL.Api;

/// <summary>What the player can spend in the game.</summary>
public sealed record BCGGetPointsResponse
{
    [JsonProperty("tokens")] public UserPointData[] UserPoints { get; init; } = [];

    /// <summary>
    /// The first row of that type counts; without one, Read gets null.
    /// </summary>
    public decimal GetBalance(AssetType type) =>
        TokenBalance.Read(UserPoints.FirstOrDefault(row => row.GetAssetType() == type)?.Balance);

    public decimal GetBalance(int type) => GetBalance((AssetType)type);
}
