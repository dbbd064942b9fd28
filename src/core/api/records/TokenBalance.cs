using System.Globalization;

namespace OSTREL.Api;

static class TokenBalance
{
    /// <summary>An amount such as 1,000.25. What is none counts as nothing, so one bad row hides no other.</summary>
    public static decimal Read(string? text) =>
        decimal.TryParse(text, NumberStyles.Number, CultureInfo.InvariantCulture, out var amount) ? amount : 0;
}
