using Microsoft.Data.Sqlite;

namespace OSTREL.Server;

/// <summary>
/// Times in which the guild or a part of it is closed. They stand in a table that an administrator fills.
/// </summary>
static class Maintenance
{
    /// <summary>All that are open or to come.</summary>
    public static MaintenanceResponse Windows(SqliteConnection db, DateTime now) => new()
    {
        MaintenanceData =
        [
            .. db.Query<string>(
                """
                SELECT json_object(
                    'enable', enable, 'all_maintenance', all_maintenance,
                    'shop_part_maintenance', shop_part_maintenance, 'market_part_maintenance', market_part_maintenance,
                    'trade_part_maintenance', trade_part_maintenance, 'priority', priority,
                    'start_at', start_at, 'end_at', end_at, 'content', json(content), 'labels', json(labels))
                FROM maintenance WHERE enable AND end_at > @now ORDER BY id
                """,
                new { now }).Select(Json.ReadWire<MaintenanceData>),
        ],
    };

    /// <summary>Refuses what is closed at this moment.</summary>
    public static void Check(ApiOperation operation, SqliteConnection db, DateTime now)
    {
        // Whoever stands before the closed gate still has to read why.
        if (operation is { IsOpen: true, IsRead: true })
            return;
        var window = Windows(db, now).EnableMaintenanceData();
        Reasons.WholeServiceClosed.Unless(!window.IsAllMaintenance);
        if (operation.Route.Contains("shop_products"))
            Reasons.ShopClosed.Unless(!window.IsShopPartMaintenance);
        if (operation.Route.Contains("market_products"))
            Reasons.MarketClosed.Unless(
                !window.IsMarketPartMaintenance && (operation.IsRead || !window.IsTradePartMaintenance));
    }
}
