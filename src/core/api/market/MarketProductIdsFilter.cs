using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

/// <summary>Asks the market for these listings and no others.</summary>
public sealed class MarketProductIdsFilter : FilterData
{
    [JsonProperty("ids")] public uint[] Ids { get; set; } = [];
}
