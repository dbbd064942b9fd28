using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>A player's place in a ranking.</summary>
public sealed record EventRankingUserData : DataBankItem
{
    [JsonProperty("event_ranking_id")] public int EventRankingId { get; init; }
    [JsonProperty("user_id")] public uint UserId { get; init; }
    [JsonProperty("user_name")] public string UserName { get; init; } = "";
    [JsonProperty("rank")] public uint Rank { get; init; }
    [JsonProperty("progress_floor")] public int ProgressFloor { get; init; }
    [JsonProperty("progress_room")] public int ProgressRoom { get; init; }
    [JsonProperty("created_at")] public DateTime CreatedAt { get; init; }
    [JsonProperty("updated_at")] public DateTime UpdatedAt { get; init; }
    [JsonProperty("progress_reached_at")] public DateTime ProgressReachTime { get; init; }
}
