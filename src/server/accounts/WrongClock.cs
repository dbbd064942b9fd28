namespace OSTREL.Server;

/// <summary>
/// A clock that was once ahead has left moments behind that have not come yet. Nobody waits for them: what counts from
/// there counts from now.
/// </summary>
static class WrongClock
{
    /// <summary>Columns that say when something has happened.</summary>
    internal static readonly (string Table, string Column)[] Moments =
    [
        ("user_dungeon", "active_at"), ("user_dungeon", "reach_deepest_progress_at"),
        ("user_dungeon_mimic", "opened_at"), ("user_adventurer", "last_updated_mining_power_at"),
        ("user_dungeon_adventurer", "current_adventurer_status_enable_at"), ("user_adventurer", "joined_at"),
        ("ledger_transfer", "done_at"), ("event_ranking_result", "progress_reached_at"),
        ("user", "created_at"), ("user_notification", "read_at"), ("user_event_already_read", "read_at"),
    ];

    /// <summary>Mends all moments if somebody has come or played in the future.</summary>
    public static void Correct(Call call)
    {
        var isAhead = call.Db.ExecuteScalar<bool>(
            """
            SELECT EXISTS (SELECT 1 FROM user WHERE last_visit > @Now)
                OR EXISTS (SELECT 1 FROM session WHERE expires_at > @latest)
            """,
            new { call.Now, latest = call.Now + Session.Life });
        if (!isAhead)
            return;
        call.Db.Execute("UPDATE user SET last_visit = '' WHERE last_visit > @Now", new { call.Now });
        foreach (var (table, column) in Moments)
            call.Db.Execute($"UPDATE {table} SET {column} = @Now WHERE {column} > @Now", new { call.Now });
        ShortenWaits(call);
    }

    /// <summary>What was begun in the future lasts as long as if it began now.</summary>
    static void ShortenWaits(Call call)
    {
        foreach (var kind in MasterData.ItemBoxData.GetAll().Where(kind => kind.IsTimed))
            call.Db.Execute(
                "UPDATE user_item_box SET openable_at = @end WHERE item_box_id = @Id AND openable_at > @end",
                new { kind.Id, end = call.Now + TimeSpan.FromSeconds(kind.OpenTime!.Value) });
        const string shift = "unixepoch(@Now) - unixepoch(opened_at), 'unixepoch')";
        call.Db.Execute(
            $"""
            UPDATE market_product SET opened_at = @Now, visits = 0, -- others come by now
                ends_at = strftime('%Y-%m-%dT%H:%M:%SZ', unixepoch(ends_at) + {shift},
                due_at = strftime('%Y-%m-%dT%H:%M:%SZ', unixepoch(due_at) + {shift}
            WHERE opened_at > @Now
            """,
            new { call.Now });
    }
}
