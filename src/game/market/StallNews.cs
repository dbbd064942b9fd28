using System.Globalization;

namespace OSTREL.InGame;

/// <summary>What the player's stall has sold. Whoever comes first tells it, and nobody tells it again.</summary>
static class StallNews
{
    /// <summary>Null when there is nothing new.</summary>
    public static SalesLine.Look? Take()
    {
        var told = Read(InGameContents.TOLD_SALE_TIME);
        ProductHistoryData[] sales =
        [
            .. PlayerData.UserSoldProductLogs.GetAll()
                .Where(sale => sale.CreatedAt > told && !MarketLooks.IsUnsold(sale)),
        ];
        if (sales.Length == 0)
            return null;
        Write(InGameContents.TOLD_SALE_TIME, sales.Max(sale => sale.CreatedAt));
        return MarketLooks.SalesOf(sales);
    }

    /// <summary>Up to when the player knows his sales. Who never asked begins now, with none.</summary>
    public static DateTime Read(string key)
    {
        if (!DateTime.TryParse(
            Preferences.GetString(key), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var known))
            Write(key, known = GameTimer.Now);
        return known;
    }

    public static void Write(string key, DateTime known) =>
        Preferences.SetString(key, known.ToString("O", CultureInfo.InvariantCulture));
}
