/*
 * Keeps the levels of the skill board's cells, and can set the whole board back to zero for a
 * given dungeon row.
 */
using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>How far the player has brought a cell of the skill board.</summary>
public sealed record UserDungeonSkillBoardData : DataBankItem
{
    [JsonProperty("user_dungeon_id")] public uint UserDungeonId { get; init; }
    [JsonProperty("skillboard_id")] public uint SkillboardId { get; init; }
    [JsonProperty("level")] public int Level { get; init; }
}

public sealed class UserDungeonSkillBoardBank : DataBank<UserDungeonSkillBoardData>
{
    /// <summary>
    /// Copies every cell, whichever dungeon row it had, and keeps its Id and SkillboardId. A cell
    /// at level 7 under row 3 becomes level 0 under row 4 after ResetData(4).
    /// </summary>
    public void ResetData(uint userDungeonId) =>
        Update(GetAll().Select(cell => cell with { UserDungeonId = userDungeonId, Level = 0 }));

    public bool UpdateData(UserDungeonSkillBoardData row) => Replace(row);
    public void UpdateAllData(IEnumerable<UserDungeonSkillBoardData> rows) => AddOrUpdateData(rows);
}
