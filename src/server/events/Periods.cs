namespace OSTREL.Server;

/// <summary>
/// Since when a mission counts. Days and weeks begin in Japan, which knows no summer time, by the server's clock alone.
/// </summary>
static class Periods
{
    const int DaysOfWeek = 7;
    static readonly TimeSpan japan = TimeSpan.FromHours(9);

    public static DateTime StartOf(EventMissionGroupData group, EventData happening, DateTime today) =>
        group.GetResetTypeEnum switch
        {
            EventMissionGroupData.ResetTypeEnum.Daily => today,
            EventMissionGroupData.ResetTypeEnum.Weekly => WeekOf(today),
            _ => happening.StartTime,
        };

    /// <summary>When the Monday before this day began, or this day itself.</summary>
    static DateTime WeekOf(DateTime today) => today.AddDays(
        -(((int)(today + japan).DayOfWeek - (int)DayOfWeek.Monday + DaysOfWeek) % DaysOfWeek));
}
