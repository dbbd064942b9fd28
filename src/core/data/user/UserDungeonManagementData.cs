/*
 * Keeps one reset count for each dungeon and answers by dungeon id, not by row id. A dungeon
 * without a row counts as never reset.
 */
using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>How often the player has bought back the returns of a dungeon.</summary>
public sealed record UserDungeonManagementData : DataBankItem
{
    [JsonProperty("dungeon_id")] public uint DungeonId { get; init; }
    [JsonProperty("reset_count")] public int ResetCount { get; init; }
}

public sealed class UserDungeonManagementDataBank : DataBank<UserDungeonManagementData>
{
    public void UpdateData(UserDungeonManagementData row) => ReplaceFirst(old => old.DungeonId == row.DungeonId, row);

    /// <summary>
    /// Null when the dungeon has no row; GetDungeonResetCount turns that into 0, so callers who
    /// only want the number need no check.
    /// </summary>
    public UserDungeonManagementData? GetDataFromDungeonId(uint dungeonId) =>
        GetAll().FirstOrDefault(row => row.DungeonId == dungeonId);

    public int GetDungeonResetCount(uint dungeonId) => GetDataFromDungeonId(dungeonId)?.ResetCount ?? 0;
}
