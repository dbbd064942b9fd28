using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>A slot the player has unlocked, and who stands in it.</summary>
public sealed record UserDungeonPartySlotData : DataBankItem
{
    readonly UserDungeonAdventurerData? sent;

    /// <summary>0 for nobody.</summary>
    [JsonIgnore] public uint UserDungeonAdventurerId { get => sent?.Id ?? field; init; }

    /// <summary>The adventurer who was sent with the slot, or else the current one in the bank.</summary>
    [JsonProperty("user_dungeon_adventurer", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public UserDungeonAdventurerData? UserDungeonAdventurer
    {
        get => sent ?? (PlayerData.UserDungeonAdventurer.TryGetData(UserDungeonAdventurerId, out var row) ? row : null);
        init => sent = value;
    }

    [JsonProperty("party_slot_id")] public int SlotId { get; init; }
    [JsonProperty("enable")] public bool Enable { get; init; }
    [JsonProperty("level")] public string Level { get; init; } = "";
}

public sealed class UserDungeonPartySlotDataBank : DataBank<UserDungeonPartySlotData>
{
    public void UpdateByData(IEnumerable<UserDungeonPartySlotData> slots) => Update(slots);

    protected override UserDungeonPartySlotData Keep(UserDungeonPartySlotData slot)
    {
        if (slot.UserDungeonAdventurer is { } adventurer)
            PlayerData.UserDungeonAdventurer.AddOrUpdateData(adventurer);
        return slot with { UserDungeonAdventurerId = slot.UserDungeonAdventurerId, UserDungeonAdventurer = null };
    }
}
