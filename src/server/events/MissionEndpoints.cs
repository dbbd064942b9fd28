namespace OSTREL.Server;

/// <summary>What the player has seen of the events, and what they owe him.</summary>
public sealed class MissionEndpoints(Rewards rewards) : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetReadEvent, call => new GetReadEventResponse { UserReadEventData = ReadMarks(call) });
        routes.Map(ApiTable.PostReadEvent, PostReadEvent);
        routes.Map(ApiTable.GetUserEventMissionGroups, call => new GetUserEventMissionGroupsResponse
        {
            UserEventMissionGroups = Missions.All(call),
        });
        routes.Map(ApiTable.PostEventMissionGroupsReceiveReward, Receive);
        routes.Map(ApiTable.GetReceivedEventMissionReward, call => new GetReceivedEventMissionRewardResponse
        {
            UserEventMissionReward =
            [
                .. from mission in Missions.All(call)
                   from reward in mission.ReceivedEventMissionRewardIds
                   select new UserEventMissionReward
                   {
                       Id = reward, UserId = call.Player, EventMissionRewardId = reward,
                   },
            ],
        });
        routes.Map(ApiTable.PostEventMissionReward, call =>
        {
            Receive(call);
            return new ReceiveEventMissionRewardResponse();
        });
    }

    /// <summary>When an event comes back, it is news again.</summary>
    static UserReadEventData[] ReadMarks(Call call) =>
    [
        .. MasterData.EventDatas.GetAll().SelectMany(happening => call.Db.Query<UserReadEventData>(
            """
            SELECT * FROM user_event_already_read
            WHERE user_id = @player AND event_id = @Id AND read_at >= @StartTime
            """,
            new { player = call.Player, happening.Id, happening.StartTime })),
    ];

    static ReadEventResponse PostReadEvent(Call call)
    {
        var happening = call.Read<ReadEventRequest>().EventId;
        Reasons.NotFound.Unless(MasterData.EventDatas.TryGetData(happening, out _));
        return new()
        {
            UserReadEventData = call.Db.QuerySingle<UserReadEventData>(
                """
                INSERT INTO user_event_already_read (user_id, event_id, read_at) VALUES (@player, @happening, @now)
                ON CONFLICT DO UPDATE SET read_at = @now RETURNING *
                """,
                new { player = call.Player, happening, now = call.Now }),
        };
    }

    /// <summary>All of it or nothing. What is shown for information only comes by itself.</summary>
    EmptyResponse Receive(Call call)
    {
        var groups = Missions.All(call).ToDictionary(group => (uint)group.EventMissionGroupId);
        foreach (var claim in call.Read<ReceiveEventMissionRewardRequest>().ReceiveEventMissionRewardDatas)
        {
            Reasons.NothingToCollect.Unless(groups.TryGetValue(claim.EventMissionGroupId, out var group));
            foreach (var id in claim.RewardIDs.Distinct())
            {
                Reasons.NothingToCollect.Unless(
                    !group.ReceivedEventMissionRewardIds.Contains(id)
                    && Missions.Of(MasterData.EventMissionGroupDatas.GetData(claim.EventMissionGroupId)).Any(mission =>
                        mission.EventMissionRewardId == id && mission.AchievementCriteria <= group.Progress));
                var reward = MasterData.EventMissionRewardDatas.GetData(id);
                if (!reward.ReceivableMission)
                    continue;
                rewards.Give(call, reward.RewardType, reward.RewardId, reward.Num);
                group = group with { ReceivedEventMissionRewardIds = [.. group.ReceivedEventMissionRewardIds, id] };
            }
            groups[claim.EventMissionGroupId] = group;
            Missions.SetReceived(call, group);
        }
        return new();
    }
}
