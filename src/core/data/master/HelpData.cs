using Newtonsoft.Json;

namespace OSTREL.Database.Master;

public enum HelpDataType { None, category, title, text }

/// <summary>A line of the help: a heading, the title of an entry, or its text.</summary>
public sealed record HelpData : DataBankItem
{
    [JsonProperty("help_type")] public string HelpType { get; init; } = "";
    [JsonProperty("text")] public string Text { get; init; } = "";
}
