/*
 * Keeps fractional values of the rules as text and finds them by label, in a dictionary that holds
 * each one as float and as double.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A broken number of the rules, written as text.</summary>
public sealed record GameFloatSettingData : DataBankItem
{
    [JsonProperty("label")] public string Label { get; init; } = "";
    [JsonProperty("param")] public string Param { get; init; } = "";
}

public sealed class GameFloatSettingDataBank : DataBank<GameFloatSettingData>
{
    /// <summary>
    /// With the invariant culture "1,234.5" reads as 1234.5, whatever the machine's locale.
    /// </summary>
    const NumberStyles Style = NumberStyles.Float | NumberStyles.AllowThousands;

    /// <summary>
    /// The double is parsed from the text itself: widening the float 0.1 would give about
    /// 0.1000000015.
    /// </summary>
    readonly Derived<GameFloatSettingData, Dictionary<string, (float, double)>> byLabel =
        new(rows => rows.FirstBy(row => row.Label, row => (
            float.Parse(row.Param, Style, CultureInfo.InvariantCulture),
            double.Parse(row.Param, Style, CultureInfo.InvariantCulture))));

    /// <summary>
    /// An unknown label throws KeyNotFoundException.
    /// </summary>
    public float GetDataByLabel(string label) => byLabel.Of(this)[label].Item1;
    public double GetDoubleDataByLabel(string label) => byLabel.Of(this)[label].Item2;
}
