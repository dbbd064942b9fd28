/*
 * Holds the pages of mission hints, and the bank collects those that share a group.
 */
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A page of the hint to a mission.</summary>
public sealed record BeginnerMissionImageData : DataBankItem
{
    [JsonProperty("group_id")] public int GroupId { get; init; }
    [JsonProperty("img")] public string Image { get; init; } = "";
    [JsonProperty("title")] public string Title { get; init; } = "";
    [JsonProperty("text")] public string Text { get; init; } = "";
}

public sealed class BeginnerMissionImageDataBank : DataBank<BeginnerMissionImageData>
{
    /// <summary>
    /// Filtered while being enumerated, in the order of GetAll. A group without pages gives an
    /// empty sequence, not null.
    /// </summary>
    public IEnumerable<BeginnerMissionImageData> GetByGroupId(int groupId) =>
        GetAll().Where(row => row.GroupId == groupId);
}
