using static OSTREL.Database.Master.BeginnerMissionData;

namespace OSTREL.Server;

/// <summary>
/// The first things to do in the guild. The client says which are done: most of them are nothing but a look at a tab.
/// </summary>
public sealed class BeginnerMissionEndpoints(Rewards rewards) : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetUserBeginnerMissions, call =>
        {
            ClearLast(call);
            return new GetUserBeginnerMissionsResponse { UserBeginnerMissions = All(call) };
        });
        routes.Map(ApiTable.BeginnerMissionClear, Clear);
        routes.Map(ApiTable.BeginnerMissionReceiveReward, Receive);
    }

    /// <summary>The mission that is done as soon as all others are.</summary>
    static BeginnerMissionData? Last =>
        MasterData.BeginnerMissionDatas.GetAll().FirstOrDefault(
            row => row.GetCompletionEnum == CompletionEnum.ClearAll);

    /// <summary>The player's missions. An older guild may have done some that are no longer asked for.</summary>
    static UserBeginnerMission[] All(Call call) =>
    [
        .. call.Db.Query<UserBeginnerMission>(
            "SELECT * FROM user_beginner_mission WHERE user_id = @player ORDER BY id", new { player = call.Player })
            .Where(row => MasterData.BeginnerMissionDatas.TryGetData(row.BeginnerMissionId, out _)),
    ];

    static BeginnerMissionClearResponse Clear(Call call)
    {
        var wanted = call.Read<BeginnerMissionClearRequest>().BeginnerMissionIds;
        Reasons.NotFound.Unless(wanted.All(id => MasterData.BeginnerMissionDatas.TryGetData(id, out _)));
        foreach (var id in wanted.Where(id => id != Last?.Id))
            SetCleared(call, id);
        ClearLast(call);
        return new() { UserBeginnerMissions = Changed(call, [.. wanted, Last?.Id ?? 0]) };
    }

    static void ClearLast(Call call)
    {
        if (Last is { } last && All(call).Count(row => row.BeginnerMissionId != last.Id)
            == MasterData.BeginnerMissionDatas.GetCount - 1)
            SetCleared(call, last.Id);
    }

    /// <summary>For what cannot be done again at will, should the game end before it has said so.</summary>
    internal static void Count(Call call, CompletionEnum done)
    {
        foreach (var mission in MasterData.BeginnerMissionDatas.GetAll().Where(row => row.GetCompletionEnum == done))
            SetCleared(call, mission.Id);
    }

    static void SetCleared(Call call, uint mission) => call.Db.Execute(
        """
        INSERT INTO user_beginner_mission (user_id, beginner_mission_id) VALUES (@player, @mission)
        ON CONFLICT DO NOTHING
        """,
        new { player = call.Player, mission });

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
