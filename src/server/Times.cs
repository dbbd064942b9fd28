using System.Globalization;

namespace OSTREL.Server;

/// <summary>Moments as text: in the file, in headers and in replies. They sort like the moments do.</summary>
public static class Times
{
    const string Form = "yyyy-MM-dd'T'HH:mm:ss'Z'";

    public static readonly CultureInfo Plain = CultureInfo.InvariantCulture;

    /// <summary>For what never ends.</summary>
    public static readonly DateTime Never = new(2999, 12, 31, 0, 0, 0, DateTimeKind.Utc);

    public static string Write(DateTime moment) => moment.ToUniversalTime().ToString(Form, Plain);

    /// <summary>A number the same way on every machine.</summary>
    public static string Write(IFormattable number) => number.ToString(null, Plain);

    public static DateTime Read(string text) =>
        DateTime.Parse(text, Plain, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal);
}
