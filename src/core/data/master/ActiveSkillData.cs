/*
 * Describes a skill of the guild master and turns its row id into the enum by number.
 */
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

public enum ActiveSkillType { None, FatalAssault, GoldenTouch, Blaze, Rally, MirrorBlade }

/// <summary>A skill of the guild master. Its id is its <see cref="ActiveSkillType"/>.</summary>
public sealed record ActiveSkillData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("icon_name")] public int IconName { get; init; }
    [JsonProperty("condition_player_level")] public int SkillUnlockPlayerLevel { get; init; }
    [JsonProperty("text")] public string Text { get; init; } = "";
    [JsonProperty("duration")] public int ActiveDuration { get; init; }
    [JsonProperty("max_level")] public uint MaxLevel { get; init; }

    /// <summary>
    /// Ids are cast to the members' numbers, and anything past MirrorBlade gives None: 5 is
    /// MirrorBlade, 6 is None. A member added after it must take its place in this bound.
    /// </summary>
    [JsonIgnore]
    public ActiveSkillType GetActiveSkillType =>
        Id <= (uint)ActiveSkillType.MirrorBlade ? (ActiveSkillType)Id : ActiveSkillType.None;
}
