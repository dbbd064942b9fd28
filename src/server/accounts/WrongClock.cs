namespace OSTREL.Server;

/// <summary>
/// A clock that was once ahead has left moments behind that have not come yet. Nobody waits for them: what counts from
/// there counts from now.
/// </summary>
static class WrongClock
{
    /// <summary>When something has happened.</summary>
    static readonly (string Table, string Column)[] moments =
    [
        ("user_dungeon", "active_at"), ("user_dungeon", "reach_deepest_progress_at"),
        ("user_dungeon_mimic", "opened_at"), ("user_adventurer", "last_updated_mining_power_at"),
        ("user_dungeon_adventurer", "current_adventurer_status_enable_at"), ("code", "sent_at"),
    ];

    /// <summary>Looks at the days of visits, which every player leaves behind.</summary>
    public static void Correct(Call call)
    {
        if (0 == call.Db.Execute(
            "UPDATE user SET last_visit = '', locked_until = NULL WHERE last_visit > @Now", new { call.Now }))
            return;
        foreach (var (table, column) in moments)
            call.Db.Execute($"UPDATE {table} SET {column} = @Now WHERE {column} > @Now", new { call.Now });
    }
}
