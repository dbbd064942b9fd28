/*
 * Keeps the player's relics and their levels. Rows have two ids: searching goes by the kind of
 * relic, LegacyItemId, but adding and removing go by the row's own Id.
 */
using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>A relic of the player.</summary>
public sealed record UserLegacyItemData : DataBankItem
{
    [JsonProperty("legacy_item_id")] public uint LegacyItemId { get; init; }
    [JsonProperty("level")] public int Level { get; init; }
}

public sealed class UserLegacyItemDataBank : DataBank<UserLegacyItemData>
{
    public void UpdateToLegacyItemDataArray(IEnumerable<UserLegacyItemData> rows) => Update(rows);

    public UserLegacyItemData? GetUserLegacyItemData(uint legacyItemId) =>
        GetAll().FirstOrDefault(row => row.LegacyItemId == legacyItemId);

    public void UpdateLevel(UserLegacyItemData row) => Replace(row);

    /// <summary>
    /// Leaves a row that is already there untouched, level included. Use UpdateLevel to change one.
    /// </summary>
    public void AddItemData(UserLegacyItemData row)
    {
        if (!TryGetData(row.Id, out _))
            AddData(row);
    }

    /// <summary>
    /// Expects the row's Id; a LegacyItemId passed here could remove another relic.
    /// </summary>
    public void RemoveItemData(uint id) => RemoveFirst(row => row.Id == id);
}
