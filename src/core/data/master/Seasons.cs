using Newtonsoft.Json.Linq;

namespace OSTREL.Database.Master;

/// <summary>
/// What ends comes back. A row of a table is written for its days in one month and holds on the same days of every
/// month after it.
/// </summary>
public static class Seasons
{
    /// <summary>What ends in this year or later never ends.</summary>
    const int Never = 2099;

    /// <summary>The row as it holds now, or the next time when it is over.</summary>
    public static JObject At(JObject row, DateTime now)
    {
        if (EndOf(row) is not { } end)
            return row;
        var months = MonthsUntil(end, now);
        if (months == 0)
            return row;
        var current = (JObject)row.DeepClone();
        foreach (var moment in current.Descendants().Where(value => value.Type == JTokenType.Date).ToArray())
            moment.Replace(((DateTime)moment).AddMonths(months));
        return current;
    }

    public static bool IsOn(JObject row, DateTime now) =>
        At(row, now) is var current && (DateTime)current["start_at"]! <= now
        && now <= (EndOf(current) ?? DateTime.MaxValue);

    /// <summary>When the row ends as it is written, or null when it holds for ever.</summary>
    public static DateTime? EndOf(JObject row) =>
        (DateTime?)(row["end_at"] ?? row["aggregate_end_at"] ?? row["sell_end_at"]) is { Year: < Never } end
            ? end
            : null;

    /// <summary>The first of these ends, or of those that follow them month by month, that is not past.</summary>
    public static DateTime NextEnd(IEnumerable<DateTime> ends, DateTime now) =>
        ends.Select(end => end.AddMonths(MonthsUntil(end, now))).DefaultIfEmpty(DateTime.MaxValue).Min();

    static int MonthsUntil(DateTime end, DateTime now)
    {
        var months = Math.Max((now.Year - end.Year) * 12 + now.Month - end.Month, 0);
        return end.AddMonths(months) < now ? months + 1 : months;
    }
}
