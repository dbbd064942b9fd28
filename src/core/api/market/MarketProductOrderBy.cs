using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

/// <summary>By price or by date, never by both.</summary>
public sealed class MarketProductOrderBy : FilterData
{
    [JsonProperty("price")] public OrderBy Price { get; set; } = OrderBy.none;
    [JsonProperty("date")] public OrderBy Date { get; set; } = OrderBy.none;

    public static MarketProductOrderBy GetDefaultData() => new() { Date = OrderBy.asc };
}
