/*
 * Carries the reply to a run update and converts its slim party slots into the slot rows that the
 * rest of the game uses.
 */
using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

/// <summary>The run as the server now holds it.</summary>
public sealed record UpdateDungeonResponse
{
    [JsonProperty("user_dungeon")] public UserDungeonData UserDungeonData { get; init; } = new();

    [JsonProperty("user_dungeon_party_slots")]
    public UpdateDungeonUserDungeonPartySlotData[] UpdateDungeonUserDungeonPartySlotData { get; init; } = [];
}

/// <summary>A slot without the adventurer's record: only its id.</summary>
public sealed record UpdateDungeonUserDungeonPartySlotData : DataBankItem
{
    [JsonProperty("party_slot_id")] public int SlotId { get; init; }
    [JsonProperty("enable")] public bool Enable { get; init; }
    [JsonProperty("level")] public string Level { get; init; } = "";
    /// <summary>
    /// An id alone, so the adventurer's record has to be found elsewhere.
    /// </summary>
    [JsonProperty("user_dungeon_adventurer_id")] public uint UpdateDungeonOnlyDungeonAdventurerId { get; init; }
}

public static class UpdateDungeonHelper
{
    /// <summary>
    /// Runs lazily: each enumeration builds new rows, so store the result before changing any row.
    /// Fields not copied here keep their defaults, and a field added to the slim slot must be added
    /// here too.
    /// </summary>
    public static IEnumerable<UserDungeonPartySlotData> UpdateDungeonSlotDataToPartySlotData(
        UpdateDungeonUserDungeonPartySlotData[] reported) => reported.Select(slot => new UserDungeonPartySlotData
        {
            Id = slot.Id, SlotId = slot.SlotId, Enable = slot.Enable, Level = slot.Level,
            UserDungeonAdventurerId = slot.UpdateDungeonOnlyDungeonAdventurerId,
        });
}
