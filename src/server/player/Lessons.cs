namespace OSTREL.Server;

/// <summary>How far the player has been taught. Their gold is the client's to add and to report.</summary>
static class Lessons
{
    /// <summary>Never back, and to nothing that does not exist.</summary>
    /// <param name="next">The lesson that comes now.</param>
    public static void Advance(Call call, uint next)
    {
        if (MasterData.TutorialDatas.TryGetData(next, out _))
            call.Db.Execute(
                """
                UPDATE user SET current_tutorial_id = @next
                WHERE id = @player AND ifnull(current_tutorial_id, 0) < @next
                """,
                new { next, player = call.Player });
    }
}
