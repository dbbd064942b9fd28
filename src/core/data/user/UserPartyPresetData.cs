/*
 * Keeps the player's saved line-ups, renames them and tells whether an adventurer stands in one of
 * them. Rows cannot be changed in place, so a new name means a copy that replaces the old row.
 */
using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>A line-up that the player has saved.</summary>
public sealed record UserPartyPresetData : DataBankItem
{
    [JsonProperty("preset_num")] public int PresetNum { get; init; }
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("user_party_preset_slots")] public UserPartyPresetInfoData[] PresetInfos { get; init; } = [];
}

/// <summary>Who stands where in it; nobody in an empty slot.</summary>
public sealed record UserPartyPresetInfoData
{
    [JsonProperty("party_slot_id")] public uint PartySlotId { get; init; }
    [JsonProperty("user_adventurer_id")] public uint? UserAdventurerId { get; init; }
}

public sealed class UserPartyPresetDataBank : DataBank<UserPartyPresetData>
{
    /// <summary>
    /// An unknown id is passed over silently, and the slots are carried over unchanged.
    /// </summary>
    public void UpdatePresetName(uint presetId, string name)
    {
        if (TryGetData(presetId, out var preset))
            Replace(preset with { Name = name });
    }

    /// <summary>
    /// Empty slots hold null, which equals no id, so they never count as a match.
    /// </summary>
    public bool IsExistPresetAdventurer(uint userAdventurerId) =>
        GetAll().Any(preset => preset.PresetInfos.Any(slot => slot.UserAdventurerId == userAdventurerId));
}
