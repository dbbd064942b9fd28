using System.Globalization;
using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>Filters as the device keeps them. A tag in their text says whether they still fit the game.</summary>
static class KeptFilter
{
    public static bool TryGetNumber(Regex tag, string text, out int number)
    {
        number = 0;
        return tag.Match(text) is { Success: true } match
            && int.TryParse(match.Groups[1].ValueSpan, CultureInfo.InvariantCulture, out number);
    }

    /// <summary>Null for a text that holds no filter.</summary>
    public static T? Read<T>(string text) where T : FilterData
    {
        try
        {
            return FilterData.ToFilterObject<T>(text);
        }
        catch (Exception fault) when (fault is FormatException or JsonException)
        {
            return null;
        }
    }
}
