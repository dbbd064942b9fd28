namespace OSTREL.Server;

/// <summary>An event dungeon that comes back is new to everybody.</summary>
static class Season
{
    /// <summary>A run that is left from an earlier season starts over, with all that could be used up.</summary>
    public static UserDungeonData Begin(Call call, UserDungeonData run)
    {
        if (!run.Dungeon().IsEvent || 0 == call.Db.Execute(
            "UPDATE user_dungeon SET created_at = @Now WHERE id = @Id AND created_at < @StartAt",
            new { call.Now, run.Id, run.Dungeon().StartAt }))
            return run;
        EarlierRun.Keep(call, run);
        call.Db.Execute(
            """
            UPDATE user_dungeon_management SET reset_count = 0 WHERE user_id = @player AND dungeon_id = @DungeonId
            """,
            new { player = call.Player, run.DungeonId });
        return PrestigeEndpoints.BeginAnew(call, run) with { CreatedAt = call.Now };
    }
}
