/*
 * Tracks one beginner mission of the player, with clearing it and receiving for it as separate
 * flags.
 */
using Newtonsoft.Json;

namespace OSTREL.Database;

public sealed record UserBeginnerMission : DataBankItem
{
    [JsonProperty("beginner_mission_id")] public uint BeginnerMissionId { get; init; }
    [JsonProperty("cleared")] public bool Cleared { get; init; }
    [JsonProperty("received")] public bool Received { get; init; }
}
