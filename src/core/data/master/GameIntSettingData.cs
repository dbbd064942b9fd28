/*
 * Keeps whole-number values of the rules and finds them by label, in a dictionary derived from the
 * rows.
 */
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A whole number of the rules, found by its label.</summary>
public sealed record GameIntSettingData : DataBankItem
{
    [JsonProperty("label")] public string Label { get; init; } = "";
    [JsonProperty("param")] public int Param { get; init; }
}

public sealed class GameIntSettingDataBank : DataBank<GameIntSettingData>
{
    readonly Derived<GameIntSettingData, Dictionary<string, int>> byLabel =
        new(rows => rows.FirstBy(row => row.Label, row => row.Param));

    /// <summary>
    /// There is no fallback: an unknown label throws KeyNotFoundException.
    /// </summary>
    public int GetDataByLabel(string label) => byLabel.Of(this)[label];
}
