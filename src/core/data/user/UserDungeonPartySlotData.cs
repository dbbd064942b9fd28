using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>A slot the player has unlocked, and who stands in it.</summary>
public sealed record UserDungeonPartySlotData : DataBankItem
{
    [JsonProperty("user_dungeon_adventurer")] public UserDungeonAdventurerData? UserDungeonAdventurer { get; init; }
    [JsonProperty("party_slot_id")] public int SlotId { get; init; }
    [JsonProperty("enable")] public bool Enable { get; init; }
    [JsonProperty("level")] public string Level { get; init; } = "";
}

public sealed class UserDungeonPartySlotDataBank : DataBank<UserDungeonPartySlotData>
{
    /// <summary>Replaces all slots and makes the adventurers in them known to the banks that list them.</summary>
    public override void Update(IEnumerable<UserDungeonPartySlotData> newRows)
    {
        base.Update(newRows);
        var placed = GetAll().Select(slot => slot.UserDungeonAdventurer).OfType<UserDungeonAdventurerData>().ToArray();
        if (placed.Length == 0)
            return;
        PlayerData.UserAdventurer.AddOrUpdateData(
            placed.Select(adventurer => adventurer.UserAdventurerData).OfType<UserAdventurerData>());
        PlayerData.UserDungeonAdventurer.AddOrUpdateData(placed);
    }

    public void UpdateByData(IEnumerable<UserDungeonPartySlotData> slots) => Update(slots);

    public void ReplaceUserDungeonAdventurer(UserDungeonAdventurerData record)
    {
        if (GetAll().FirstOrDefault(slot => slot.UserDungeonAdventurer?.Id == record.Id) is { } slot)
            Replace(slot with { UserDungeonAdventurer = record });
    }
}
