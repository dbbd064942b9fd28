using Newtonsoft.Json;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Generator;

/// <summary>What somebody leaves behind who leaves the guild for good: the rarer he is, the more.</summary>
public sealed record FarewellGift
{
    static readonly Lazy<FarewellGift[]> Rows = new(() => Json.ReadContent<FarewellGift[]>("house/farewells.json"));

    public static IReadOnlyList<FarewellGift> All => Rows.Value;

    [JsonProperty("id")] public uint Id { get; init; }
    [JsonProperty("rarity")] public string Rarity { get; init; } = "";
    [JsonProperty("reward_type")] public string Type { get; init; } = "";

    /// <summary>Which thing of that type.</summary>
    [JsonProperty("reward_id")] public uint RewardId { get; init; }
    [JsonProperty("num")] public int Num { get; init; }

    public static IEnumerable<FarewellGift> Of(AdventurerData adventurer) =>
        All.Where(gift => gift.Rarity == adventurer.Rarity);
}
