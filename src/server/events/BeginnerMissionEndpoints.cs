using static OSTREL.Database.Master.BeginnerMissionData;

namespace OSTREL.Server;

/// <summary>
/// The first things to do in the guild. The client says which are done: most of them are nothing but a look at a tab.
/// </summary>
public sealed class BeginnerMissionEndpoints(Rewards rewards) : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetUserBeginnerMissions, call => new GetUserBeginnerMissionsResponse
        {
            UserBeginnerMissions = All(call),
        });
        routes.Map(ApiTable.BeginnerMissionClear, Clear);
        routes.Map(ApiTable.BeginnerMissionReceiveReward, Receive);
    }

    static UserBeginnerMission[] All(Call call) =>
    [
        .. call.Db.Query<UserBeginnerMission>(
            "SELECT * FROM user_beginner_mission WHERE user_id = @player ORDER BY id", new { player = call.Player }),
    ];

    /// <summary>The last one is done with all others.</summary>
    static BeginnerMissionClearResponse Clear(Call call)
    {
        var wanted = call.Read<BeginnerMissionClearRequest>().BeginnerMissionIds.Distinct()
            .Select(id => MasterData.BeginnerMissionDatas.GetDataMaybe(id).TryGet(out var mission)
                ? mission
                : throw new Refusal(Reasons.NotFound))
            .OrderBy(mission => mission.GetCompletionEnum == CompletionEnum.ClearAll).ToArray();
        foreach (var mission in wanted)
        {
            var left = MasterData.BeginnerMissionDatas.GetAll().Select(other => other.Id)
                .Except(All(call).Select(row => row.BeginnerMissionId));
            if (mission.GetCompletionEnum != CompletionEnum.ClearAll || left.All(other => other == mission.Id))
                call.Db.Execute(
                    """
                    INSERT INTO user_beginner_mission (user_id, beginner_mission_id) VALUES (@player, @Id)
                    ON CONFLICT DO NOTHING
                    """,
                    new { player = call.Player, mission.Id });
        }
        return new() { UserBeginnerMissions = Changed(call, wanted.Select(mission => mission.Id)) };
    }

    BeginnerMissionReceiveRewardResponse Receive(Call call)
    {
        var wanted = call.Read<BeginnerMissionReceiveRewardRequest>().BeginnerMissionIds.Distinct().ToArray();
        foreach (var id in wanted)
        {
            Reasons.NothingToCollect.Unless(1 == call.Db.Execute(
                """
                UPDATE user_beginner_mission SET received = 1
                WHERE user_id = @player AND beginner_mission_id = @id AND NOT received
                """,
                new { player = call.Player, id }));
            var mission = MasterData.BeginnerMissionDatas.GetData(id);
            rewards.Give(call, mission.RewardType, mission.RewardId, mission.RewardNum);
        }
        var isEnd = All(call).Count(row => row.Received) >= MasterData.BeginnerMissionDatas.GetCount;
        if (isEnd)
            call.Db.Execute(
                "UPDATE user SET beginner_mission_end = 1 WHERE id = @player", new { player = call.Player });
        return new() { UserBeginnerMissions = Changed(call, wanted), BeginnerMissionEnd = isEnd };
    }

    static UserBeginnerMission[] Changed(Call call, IEnumerable<uint> missions) =>
        [.. All(call).Where(row => missions.Contains(row.BeginnerMissionId))];
}
