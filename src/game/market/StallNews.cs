using System.Globalization;

namespace OSTREL.InGame;

/// <summary>What the player's stall has sold. Whoever comes first tells it, and nobody tells it again.</summary>
static class StallNews
{
    public static bool IsThere => Untold.Length > 0;

    /// <summary>Null when there is nothing new.</summary>
    public static SalesLine.Look? Take()
    {
        if (Untold is not { Length: > 0 } sales)
            return null;
        Write(InGameContents.TOLD_SALE_TIME, sales.Max(sale => sale.CreatedAt));
        return MarketLooks.SalesOf(sales);
    }

    static ProductHistoryData[] Untold
    {
        get
        {
            var told = Read(InGameContents.TOLD_SALE_TIME);
            return [.. Since(told).Where(sale => !MarketLooks.IsUnsold(sale))];
        }
    }

    public static IEnumerable<ProductHistoryData> Since(DateTime time) =>
        PlayerData.UserSoldProductLogs.GetAll().Where(sale => IsNew(sale, time));

    /// <summary>A clock that was ahead has left sales of the future, which would be news for ever.</summary>
    /// <param name="known">Up to when the player knows his sales.</param>
    public static bool IsNew(ProductHistoryData sale, DateTime known) =>
        sale.CreatedAt > known && sale.CreatedAt <= GameTimer.Now;

    /// <summary>
    /// Up to when the player knows his sales. Who never asked begins now, with none, and so does whose clock was ahead.
    /// </summary>
    public static DateTime Read(string key)
    {
        if (!DateTime.TryParse(
            Preferences.GetString(key), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var known)
            || known > GameTimer.Now)
            Write(key, known = GameTimer.Now);
        return known;
    }

    public static void Write(string key, DateTime known) =>
        Preferences.SetString(key, known.ToString("O", CultureInfo.InvariantCulture));
}
