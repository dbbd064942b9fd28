namespace OSTREL.Server;

/// <summary>An event dungeon that comes back is new to everybody.</summary>
static class Season
{
    /// <summary>
    /// A run of another season makes way for a new one, with all that could be used up. If a wrong clock has ended one
    /// of this season, that one goes on.
    /// </summary>
    public static UserDungeonData Begin(Call call, UserDungeonData run)
    {
        if (IsOn(run))
            return run;
        if (EarlierRun.Keep(call, run) is { } earlier && IsOn(earlier.Run))
            return earlier.PutBack(call);
        call.Db.Execute(
            """
            UPDATE user_dungeon SET created_at = @Now WHERE id = @Id;
            UPDATE user_dungeon_management SET reset_count = 0 WHERE user_id = @UserId AND dungeon_id = @DungeonId
            """,
            new { call.Now, run.Id, run.UserId, run.DungeonId });
        if (Runs.All(call).FirstOrDefault(other => other.Dungeon().IsMain) is { } main)
            Party.BringAlong(call, main.Id, run.Id);
        return PrestigeEndpoints.BeginAnew(call, run) with { CreatedAt = call.Now };
    }

    public static bool IsOn(UserDungeonData run) => run.Dungeon().IsOn(run);
}
