using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>An adventurer that a trap has hit.</summary>
public sealed record EffectedUserDungeonAdventurerData : DataBankItem
{
    [JsonProperty("adventurer_status_id")] public uint AdventurerStatusId { get; init; }
    [JsonProperty("adventurer_status_enable_at")] public string AdventurerStatusEnableAt { get; init; } = "";
    [JsonProperty("user_dungeon_id")] public uint UserDungeonId { get; init; }
    [JsonProperty("user_adventurer_id")] public uint UserAdventurerId { get; init; }
}
