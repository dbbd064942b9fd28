using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A page of such help.</summary>
public sealed record SubTutorialImagesData : DataBankItem
{
    [JsonProperty("group_id")] public int GroupId { get; init; }
    [JsonProperty("img")] public string Image { get; init; } = "";
    [JsonProperty("title")] public string Title { get; init; } = "";
    [JsonProperty("text")] public string Text { get; init; } = "";
}

public sealed class SubTutorialImagesDataBank : DataBank<SubTutorialImagesData>
{
    public IEnumerable<SubTutorialImagesData> GetByGroupId(int groupId) =>
        GetAll().Where(row => row.GroupId == groupId);
}
