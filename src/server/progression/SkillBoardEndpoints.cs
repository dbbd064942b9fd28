namespace OSTREL.Server;

/// <summary>Skill points and what they are spent on.</summary>
public sealed class SkillBoardEndpoints : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetSkillBoards, call => new GetSkillboardResponse
        {
            UserDungeonSkillBoards = Cells(call, Runs.Find(call).Id),
        });
        routes.Map(ApiTable.LevelUpSkillBoard, LevelUp);
        routes.Map(ApiTable.ResetSkillBoard, Reset);
    }

    /// <summary>Each cell names the level to reach. The client books its own sum, so another one is refused.</summary>
    static LevelUpSkillBoardResponse LevelUp(Call call)
    {
        var request = call.Read<LevelUpSkillBoardRequest>();
        var run = Runs.Find(call);
        var group = run.Dungeon().DungeonDetailData.SkillBoardGroupId;
        var wanted = request.UserDungeonSkillBoards
            .Select(cell =>
                MasterData.SkillBoard.TryGetData(cell.SkillBoardId, out var master) && master.GroupId == group
                    ? (Cell: master, cell.Level)
                    : throw new Refusal(Reasons.NotFound))
            .OrderBy(step => step.Cell.Row) // a cell may open the one below it
            .ToArray();

        var levels = Cells(call, run.Id).ToDictionary(cell => cell.SkillboardId, cell => cell.Level);
        var cost = 0;
        foreach (var (cell, level) in wanted)
        {
            var old = levels.GetValueOrDefault(cell.Id);
            if (level <= old)
                continue;
            Reasons.NotAllowed.Unless(cell.IsOpen(run.DeepestReachFloor, levels.GetValueOrDefault));
            cost += CostOf(cell.Id, old, level);
            levels[cell.Id] = level;
            call.Db.Execute(
                """
                INSERT INTO user_dungeon_skillboard (user_dungeon_id, skillboard_id, level) VALUES (@run, @Id, @level)
                ON CONFLICT DO UPDATE SET level = @level
                """,
                new { run = run.Id, cell.Id, level });
        }
        Reasons.NotAllowed.Unless(cost == request.CostSkillPoint && cost <= run.SkillPoint);
        Runs.Save(call, run with { SkillPoint = run.SkillPoint - cost });
        return new()
        {
            UserDungeonSkillBoards =
                [.. Cells(call, run.Id).Where(row => wanted.Any(step => step.Cell.Id == row.SkillboardId))],
        };
    }

    /// <summary>Refuses a level that the cell does not have.</summary>
    static int CostOf(uint cell, int from, int to)
    {
        var steps = MasterData.SkillBoardLevels.GetAll()
            .Where(step => step.SkillBoardId == cell && step.SkillLevel > from && step.SkillLevel <= to).ToArray();
        Reasons.NotAllowed.Unless(steps.Length == to - from);
        return steps.Sum(step => step.CostSkillPoint);
    }

    static ResetSkillBoardResponse Reset(Call call)
    {
        var run = Runs.Find(call);
        Belongings.Pay(call, Belongings.Ut, Prices.Setting("SKILLBOARD_RESET_COST"));
        var points = Cells(call, run.Id)
            .Sum(cell => MasterData.SkillBoardLevels.GetLevelTotalCost(cell.SkillboardId, cell.Level));
        call.Db.Execute("UPDATE user_dungeon_skillboard SET level = 0 WHERE user_dungeon_id = @Id", new { run.Id });
        Runs.Save(call, run with { SkillPoint = run.SkillPoint + points });
        return new() { AddSkillPoint = points };
    }

    static UserDungeonSkillBoardData[] Cells(Call call, uint run) =>
    [
        .. call.Db.Query<UserDungeonSkillBoardData>(
            "SELECT * FROM user_dungeon_skillboard WHERE user_dungeon_id = @run ORDER BY id", new { run }),
    ];
}
