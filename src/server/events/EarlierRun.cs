using Newtonsoft.Json.Linq;

namespace OSTREL.Server;

/// <summary>
/// A run that another season has ended. That may have been a wrong clock's doing, so until the next season the run is
/// kept as it was.
/// </summary>
/// <param name="Things">The rows of what belongs to it alone, by table.</param>
sealed record EarlierRun(UserDungeonData Run, int Resets, Dictionary<string, JObject[]> Things)
{
    const string Slots = "user_dungeon_party_slot";

    static readonly string[] Tables =
    [
        "user_dungeon_legacy_item", "user_dungeon_skillboard", "user_dungeon_mimic", "user_dungeon_active_skill", Slots,
    ];

    /// <returns>The run that was kept until now, if there is one.</returns>
    public static EarlierRun? Keep(Call call, UserDungeonData run)
    {
        var last = call.Db.ExecuteScalar<string?>(
            "SELECT content FROM user_dungeon_earlier WHERE user_dungeon_id = @Id", run);
        var resets = call.Db.ExecuteScalar<int>(
            "SELECT reset_count FROM user_dungeon_management WHERE user_id = @UserId AND dungeon_id = @DungeonId", run);
        var things = Tables.ToDictionary(table => table, table => call.Db
            .Query($"SELECT * FROM {table} WHERE user_dungeon_id = @Id", run).Select(JObject.FromObject).ToArray());
        call.Db.Execute(
            "INSERT OR REPLACE INTO user_dungeon_earlier VALUES (@Id, @content)",
            new { run.Id, content = Json.Write(new EarlierRun(run, resets, things)) });
        return last is null ? null : Json.ReadWire<EarlierRun>(last);
    }

    public UserDungeonData PutBack(Call call)
    {
        Runs.Save(call, Run, isPlayed: false);
        call.Db.Execute(
            """
            UPDATE user_dungeon SET created_at = @CreatedAt, awaits_entry = 1 WHERE id = @Id;
            UPDATE user_dungeon_management SET reset_count = @Resets WHERE user_id = @UserId AND dungeon_id = @DungeonId
            """,
            new { Run.CreatedAt, Run.Id, Resets, Run.UserId, Run.DungeonId });
        foreach (var (table, rows) in Things)
            if (table == Slots)
                // Who stands there may have left the guild meanwhile.
                foreach (var slot in rows)
                    call.Db.Execute(
                        $"UPDATE {table} SET level = @level, enable = @enable WHERE id = @id", Values(slot));
            else
                PutBack(call, table, rows);
        return Runs.Find(call, Run.Id);
    }

    void PutBack(Call call, string table, JObject[] rows)
    {
        call.Db.Execute($"DELETE FROM {table} WHERE user_dungeon_id = @Id", Run);
        foreach (var row in rows)
        {
            row.Remove("id"); // it may be somebody else's by now
            var columns = row.Properties().Select(column => column.Name).ToArray();
            call.Db.Execute(
                $"INSERT INTO {table} ({string.Join(", ", columns)}) VALUES (@{string.Join(", @", columns)})",
                Values(row));
        }
    }

    static DynamicParameters Values(JObject row) => new(row.ToObject<Dictionary<string, object?>>());
}
