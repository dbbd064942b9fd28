using System.Globalization;

namespace OSTREL.Api;

/// <summary>An operation with everything that this one call of it says.</summary>
/// <param name="CallerName">Names the report of a run. The report itself is written when its turn comes.</param>
public sealed record ApiCall(
    ApiOperation Operation, object[] Ids, (string Key, string Value)[] Query, object? Body, string CallerName)
{
    /// <summary>Later calls wait until the caller has taken over the reply.</summary>
    public bool IsLocking { get; init; }

    /// <summary>Does not look whether the reply announces a completed mission.</summary>
    public bool SkipsMissions { get; init; }

    public string Path
    {
        get
        {
            var path = string.Format(CultureInfo.InvariantCulture, Operation.Path, [.. Ids.Select(Escape)]);
            return Query is []
                ? path
                : $"{path}?{string.Concat(Query.Select(pair => $"{pair.Key}={Escape(pair.Value)}&"))}";
        }
    }

    // Commas separate ids and mean nothing else in an address.
    static string Escape(object value) =>
        Uri.EscapeDataString(Convert.ToString(value, CultureInfo.InvariantCulture)!).Replace("%2C", ",");
}
