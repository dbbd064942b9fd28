/*
 * Lists which adventurers a dungeon favours and by how much their damage grows. A group may have
 * many rows, each with one condition, and the bank gathers them by group in a lookup that is
 * rebuilt at the first question after the rows have changed.
 */
using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Database.Master;

/// <summary>What a dungeon adds to the damage of the adventurers it favours.</summary>
public sealed record AdventurerDungeonEffectData : DataBankItem
{
    [JsonProperty("group_id")] public uint GroupnId { get; init; }
    [JsonProperty("condition_type")] public string ConditionType { get; init; } = "";
    [JsonProperty("condition_value")] public string ConditionValue { get; init; } = "";
    [JsonProperty("dps_multiplier_increment")] public float DpsMultiplierIncrement { get; init; }

    [JsonIgnore] public AdventurerCondition Condition => new(ConditionType, ConditionValue);
}

public sealed class AdventurerDungeonEffectDataBank : DataBank<AdventurerDungeonEffectData>
{
    readonly Derived<AdventurerDungeonEffectData, ILookup<uint, AdventurerDungeonEffectData>> byGroup =
        new(rows => rows.ToLookup(row => row.GroupnId));

    /// <summary>
    /// Takes the group id of the effects. An unknown group gives an empty sequence, not null, so
    /// callers can loop without asking ExistsByDungeon.
    /// </summary>
    public IEnumerable<AdventurerDungeonEffectData> GetByDungeon(uint groupId) => byGroup.Of(this)[groupId];
    public bool ExistsByDungeon(uint groupId) => byGroup.Of(this).Contains(groupId);
}
