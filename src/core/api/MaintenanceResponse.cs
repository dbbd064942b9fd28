using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Api;

/// <summary>
/// All windows that are open or to come. Which one counts is worked out anew each time, so they begin and end by
/// themselves.
/// </summary>
public sealed record MaintenanceResponse
{
    [JsonProperty("maintenances")] public MaintenanceData[] MaintenanceData { get; init; } = [];

    /// <summary>The most important window of this moment, or one that closes nothing.</summary>
    public MaintenanceData EnableMaintenanceData()
    {
        var now = GameTimer.Now;
        return MaintenanceData
            .Where(window => window.Enable
                && window.StartAt.ToUniversalTime() <= now && now < window.EndAt.ToUniversalTime())
            .MaxBy(window => window.Priority) ?? OSTREL.MaintenanceData.Default();
    }

    public GamePhase GetNowPhase() => EnableMaintenanceData().GetPhase();
}
