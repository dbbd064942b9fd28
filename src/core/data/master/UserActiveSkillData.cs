using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>How far the player has brought an active skill in one dungeon.</summary>
public sealed record UserActiveSkillData : DataBankItem
{
    [JsonProperty("user_dungeon_id")] public uint UserDungeonId { get; init; }
    [JsonProperty("active_skill_id")] public uint ActiveSkillId { get; init; }
    [JsonProperty("level")] public uint SkillLevel { get; init; }
}
