using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A cell of the skill board. It hangs on a cell of the row above.</summary>
public sealed record SkillBoardData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("icon_name")] public string IconName { get; init; } = "";
    [JsonProperty("row")] public int Row { get; init; }
    [JsonProperty("column")] public int Column { get; init; }
    [JsonProperty("condition_Floor")] public int ConditionFloor { get; init; }
    [JsonProperty("condition_prev_column")] public int ConditionPrevColumn { get; init; }
    [JsonProperty("condition_prev_column_level")] public int ConditionPrevColumnLevel { get; init; }
    [JsonProperty("group_id")] public uint GroupId { get; init; }
    [JsonProperty("text")] public string Text { get; init; } = "";
}

public sealed class SkillBoardDataBank : DataBank<SkillBoardData>
{
    public IEnumerable<SkillBoardData> GetNextSkillDataList(SkillBoardData target) => GetAll().Where(row =>
        row.Row == target.Row + 1 && row.ConditionPrevColumn == target.Column && row.GroupId == target.GroupId);

    public IEnumerable<SkillBoardData> GetPrevSkillDataList(SkillBoardData target) =>
        GetPrevSkillDataList(target.Row, target.ConditionPrevColumn, target.GroupId);

    public IEnumerable<SkillBoardData> GetPrevSkillDataList(int nowRow, int prevColumn, uint targetGroupId) =>
        GetAll().Where(row => row.Row + 1 == nowRow && row.Column == prevColumn && row.GroupId == targetGroupId);

    /// <summary>A board from top to bottom, each row from left to right.</summary>
    public IEnumerable<SkillBoardData> GetSkillBoardDataList(uint groupId) =>
        GetAll().Where(row => row.GroupId == groupId).OrderBy(row => row.Row).ThenBy(row => row.Column);
}
