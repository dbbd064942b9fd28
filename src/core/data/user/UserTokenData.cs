using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>The player in short: name, tokens, and where he stands in the tutorial.</summary>
public sealed record UserTokenData
{
    [JsonProperty("name")] public string UserName { get; init; } = "";
    [JsonProperty("ut")] public string UtToken { get; init; } = "";
    [JsonProperty("gt")] public string GtToken { get; init; } = "";
    [JsonProperty("tutorial_end")] public bool IsTutorialCompleted { get; init; }
    [JsonProperty("current_tutorial_id")] public int? CurrentTutorialId { get; init; }
    [JsonProperty("entered_dungeon_id")] public int EnteredDungeonId { get; init; }
    [JsonProperty("beginner_mission_end")] public bool BeginnerMissionEnd { get; init; }
    [JsonProperty("user_hash")] public string UserHash { get; init; } = "";
}
