using System.Globalization;

namespace OSTREL.Server;

/// <summary>
/// Moments, to the second, and how the file, headers and replies write them. Such texts sort like the moments do.
/// </summary>
public static class Times
{
    const string Form = "yyyy-MM-dd'T'HH:mm:ss'Z'";

    public static readonly CultureInfo Plain = CultureInfo.InvariantCulture;

    /// <summary>For what never ends.</summary>
    public static readonly DateTime Never = new(2999, 12, 31, 0, 0, 0, DateTimeKind.Utc);

    public static DateTime ToSecond(DateTime moment) => moment.AddTicks(-(moment.Ticks % TimeSpan.TicksPerSecond));

    /// <summary>The first second at which something holds that stays true.</summary>
    /// <param name="early">So many seconds after the start it did not hold yet.</param>
    /// <param name="late">So many seconds after the start it did.</param>
    public static DateTime FirstSecond(DateTime start, long early, long late, Func<DateTime, bool> isTrue)
    {
        while (late - early > 1)
        {
            var middle = (early + late) / 2;
            if (isTrue(start.AddSeconds(middle)))
                late = middle;
            else
                early = middle;
        }
        return start.AddSeconds(late);
    }

    public static string Write(DateTime moment) => moment.ToUniversalTime().ToString(Form, Plain);

    /// <summary>A number the same way on every machine.</summary>
    public static string Write(IFormattable number) => number.ToString(null, Plain);

    public static DateTime Read(string text) =>
        DateTime.Parse(text, Plain, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal);
}
