using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A page of the tutorial's pictures.</summary>
public sealed record TutorialImagesData : DataBankItem
{
    [JsonProperty("group_id")] public int GroupId { get; init; }
    [JsonProperty("img")] public string Image { get; init; } = "";
    [JsonProperty("title")] public string Title { get; init; } = "";
    [JsonProperty("text")] public string Text { get; init; } = "";
}
