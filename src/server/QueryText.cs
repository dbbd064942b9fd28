namespace OSTREL.Server;

/// <summary>
/// Reads a query whose values may be Base64, sent as they are: "+" stays a plus and only the first "=" parts name and
/// value. Values that come percent-encoded read the same.
/// </summary>
public static class QueryText
{
    public static Dictionary<string, string> Read(string? query)
    {
        var values = new Dictionary<string, string>();
        foreach (var pair in (query ?? "").TrimStart('?').Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = pair.Split('=', 2);
            values[Uri.UnescapeDataString(parts[0])] = parts.Length > 1 ? Uri.UnescapeDataString(parts[1]) : "";
        }
        return values;
    }
}
