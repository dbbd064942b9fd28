using Newtonsoft.Json;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>The damage boost of a slot from a level on. The slot is named by its order.</summary>
public sealed record PartySlotBoostData : DataBankItem
{
    [JsonProperty("party_slot_id")] public int PartySlotId { get; init; }
    [JsonProperty("condition_level")] public ulong PartySlotLevel { get; init; }
    [JsonProperty("boost_param")] public string Boost { get; init; } = "";
}

public sealed class PartySlotBoostDataBank : DataBank<PartySlotBoostData>
{
    readonly Derived<PartySlotBoostData, Dictionary<int, BoostSteps>> bySlot = new(rows => rows
        .GroupBy(row => row.PartySlotId)
        .ToDictionary(slot => slot.Key, slot => new BoostSteps(slot.Select(row => (row.PartySlotLevel, row.Boost)))));

    public LargeNumber GetBoost(int slotId, LargeNumber currentLevel) =>
        bySlot.Of(this).TryGetValue(slotId, out var steps)
            ? steps.At(currentLevel)
            : throw new InvalidOperationException($"There is no boost for slot {slotId}.");

    /// <summary>The last level within reach at which the boost rises, or else the next one, if there is any.</summary>
    public LargeNumber? GetNextLevel(int slotId, LargeNumber currentLevel, LargeNumber reach = default) =>
        bySlot.Of(this).GetValueOrDefault(slotId)?.After(currentLevel, reach);
}
