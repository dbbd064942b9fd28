using Newtonsoft.Json;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>The boost of the guild master's taps from a level on.</summary>
public sealed record PlayerBoostData : DataBankItem
{
    [JsonProperty("condition_level")] public ulong PlayerLevel { get; init; }
    [JsonProperty("boost_param")] public string Boost { get; init; } = "";
}

public sealed class PlayerBoostDataBank : DataBank<PlayerBoostData>
{
    readonly Derived<PlayerBoostData, BoostSteps> steps =
        new(rows => new(rows.Select(row => (row.PlayerLevel, row.Boost))));

    public LargeNumber GetBoost(LargeNumber currentLevel) => steps.Of(this).At(currentLevel);

    /// <summary>The last level within reach at which the boost rises, or else the next one, if there is any.</summary>
    public LargeNumber? GetNextLevel(LargeNumber currentLevel, LargeNumber reach = default) =>
        steps.Of(this).After(currentLevel, reach);
}
