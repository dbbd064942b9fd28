using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A text of the game in both languages.</summary>
public sealed record LocalizationData : DataBankItem
{
    [JsonProperty("label")] public string Label { get; init; } = "";
    [JsonProperty("japanese")] public string Japanese { get; init; } = "";
    [JsonProperty("english")] public string English { get; init; } = "";
}

public sealed class LocalizationDataBank : DataBank<LocalizationData>
{
    // Of rows with the same label the last one counts here.
    readonly Derived<LocalizationData, Dictionary<string, LocalizationData>> byLabel = new(rows =>
    {
        var texts = new Dictionary<string, LocalizationData>();
        foreach (var row in rows)
            if (row.Label != "")
                texts[row.Label] = row;
        return texts;
    });

    /// <summary>Whether the texts are all there: not yet, or no longer while they are asked for anew.</summary>
    public bool IsReady { get; set; }

    public LocalizationData? GetLocalizedString(string label) => byLabel.Of(this).GetValueOrDefault(label);

    public bool CheckData() => byLabel.Of(this).Count > 0;

    public override void Update(IEnumerable<LocalizationData> newRows)
    {
        base.Update(newRows);
        IsReady = GetCount > 0;
    }
}
