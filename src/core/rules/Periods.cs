using OSTREL.Database.Master;
using static OSTREL.Database.Master.EventMissionGroupData;

namespace OSTREL.Common;

/// <summary>
/// Since when a mission counts, and until when. Days and weeks begin in Japan, which knows no summer time, some hours
/// after midnight.
/// </summary>
public static class Periods
{
    const int DaysOfWeek = 7;
    static readonly TimeSpan Japan = TimeSpan.FromHours(9);

    /// <summary>When this day of the guild began.</summary>
    public static DateTime DayOf(DateTime now)
    {
        var start = TimeSpan.FromHours(MasterData.GameIntSetting.GetDataByLabel("DAILY_RESET_HOUR")) - Japan;
        return (now - start).Date + start;
    }

    public static DateTime StartOf(EventMissionGroupData group, EventData happening, DateTime now) =>
        group.GetResetTypeEnum switch
        {
            ResetTypeEnum.Daily => DayOf(now),
            ResetTypeEnum.Weekly => WeekOf(DayOf(now)),
            _ => happening.StartTime,
        };

    /// <summary>When the missions of this group begin anew; null if they never do.</summary>
    public static DateTime? EndOf(EventMissionGroupData group, DateTime now) => group.GetResetTypeEnum switch
    {
        ResetTypeEnum.Daily => DayOf(now).AddDays(1),
        ResetTypeEnum.Weekly => WeekOf(DayOf(now)).AddDays(DaysOfWeek),
        _ => null,
    };

    /// <summary>When the Monday before this day began, or this day itself.</summary>
    static DateTime WeekOf(DateTime today) => today.AddDays(
        -(((int)(today + Japan).DayOfWeek - (int)DayOfWeek.Monday + DaysOfWeek) % DaysOfWeek));
}
