using Newtonsoft.Json;
using OSTREL.Common;
using static OSTREL.Database.Master.EventMissionGroupData;

namespace OSTREL.Server;

/// <summary>
/// What a player has done for the missions of the events that are on. It is counted where it happens, never reported,
/// and from the first day on: what a newcomer has done is not asked of him when he hears of it.
/// </summary>
static class Missions
{
    /// <summary>The client asks for its missions anew when an answer says this.</summary>
    const string News = "mission_reward_receivable_flag";

    sealed record Row : DataBankItem
    {
        [JsonProperty("event_mission_group_id")] public uint GroupId { get; init; }
        [JsonProperty("began_at")] public DateTime BeganAt { get; init; }
        [JsonProperty("current_progress")] public int Progress { get; init; }
        [JsonProperty("current_received_event_mission_reward_ids")] public string ReceivedText { get; init; } = "[]";
        [JsonIgnore] public uint[] Received => Json.ReadWire<uint[]>(ReceivedText);
    }

    public static void Add(Call call, MissionTypeEnum kind, int count, uint? dungeon = null, uint? player = null) =>
        Change(call, player ?? call.Player, kind, dungeon, progress => progress + count);

    /// <summary>For depths, where only the deepest counts.</summary>
    public static void Reach(Call call, MissionTypeEnum kind, int depth, uint dungeon) =>
        Change(call, call.Player, kind, dungeon, progress => Math.Max(progress, depth));

    /// <summary>The party has gone on, and beaten one boss after the other from its room on.</summary>
    public static void Walk(Call call, int from, UserDungeonData to, int bosses)
    {
        Add(call, MissionTypeEnum.BossDefeat, bosses, to.DungeonId);
        Add(call, MissionTypeEnum.Treasure, Enumerable.Range(from, bosses).Sum(EventPoints.In), to.DungeonId);
        Reach(call, MissionTypeEnum.Floor, to.CurrentFloor, to.DungeonId);
        Reach(call, MissionTypeEnum.DeepestRoom, to.CurrentRoom(), to.DungeonId);
    }

    /// <summary>How far the player is with the missions of today, this week and this season.</summary>
    public static UserEventMissionGroup[] All(Call call) =>
    [
        .. Open(call).Select(open =>
        {
            var row = Find(call, call.Player, open.Group, open.BeganAt);
            return new UserEventMissionGroup
            {
                Id = open.Group.Id, UserId = call.Player, EventMissionGroupId = (int)open.Group.Id,
                Progress = open.Group.GetMissionTypeEnum == MissionTypeEnum.DungeonEffectAdventurerNum
                    ? Math.Max(row.Progress, Favoured(call, open.Group.DungeonId))
                    : row.Progress,
                ReceivedEventMissionRewardIds = row.Received,
            };
        }),
    ];

    public static IEnumerable<EventMissionData> Of(EventMissionGroupData group) =>
        MasterData.EventMissionDatas.GetAll()
            .Where(mission => mission.EventMissionBundleId == group.EventMissionBundleId);

    public static void SetReceived(Call call, UserEventMissionGroup group) => Save(
        call, call.Player, (uint)group.EventMissionGroupId,
        Open(call).Single(open => open.Group.Id == group.EventMissionGroupId).BeganAt, group.Progress,
        group.ReceivedEventMissionRewardIds);

    /// <summary>What the player has earned in a season, week or day that is over, and not fetched.</summary>
    public static UserPresentBoxesData.Reward[] TakeForgotten(Call call, uint player)
    {
        var open = Open(call).Select(one => (one.Group.Id, one.BeganAt)).ToHashSet();
        var over = call.Db.Query<Row>(
            """
            SELECT * FROM user_event_mission_group WHERE user_id = @player AND NOT is_paid AND began_at < @Now
            ORDER BY id
            """,
            new { player, call.Now }).Where(row => !open.Contains((row.GroupId, row.BeganAt))).ToArray();
        var forgotten = new List<UserPresentBoxesData.Reward>();
        foreach (var row in over)
        {
            var rewards = MasterData.EventMissionGroupDatas.TryGetData(row.GroupId, out var group)
                ? Of(group).Where(mission => mission.AchievementCriteria <= row.Progress)
                    .Select(mission => MasterData.EventMissionRewardDatas.GetData(mission.EventMissionRewardId))
                    .Where(reward => reward.ReceivableMission && !row.Received.Contains(reward.Id)).ToArray()
                : [];
            forgotten.AddRange(rewards.Select(reward => new UserPresentBoxesData.Reward
            {
                ID = reward.RewardId, Num = Times.Write(reward.Num), Icon = reward.RewardIcon, Type = reward.RewardType,
            }));
            Save(
                call, player, row.GroupId, row.BeganAt, row.Progress,
                [.. row.Received, .. rewards.Select(reward => reward.Id)], isPaid: true);
        }
        return [.. forgotten];
    }

    static void Change(Call call, uint player, MissionTypeEnum kind, uint? dungeon, Func<int, int> change)
    {
        foreach (var (group, beganAt) in Open(call).Where(open => open.Group.GetMissionTypeEnum == kind
            && (open.Group.DungeonId is null || open.Group.DungeonId == dungeon)))
        {
            var row = Find(call, player, group, beganAt);
            var progress = change(row.Progress);
            if (progress == row.Progress)
                continue;
            Save(call, player, group.Id, beganAt, progress, row.Received);
            if (Of(group).Any(mission => mission.AchievementCriteria > row.Progress
                && mission.AchievementCriteria <= progress))
                call.Headers[News] = "true";
        }
    }

    static IEnumerable<(EventMissionGroupData Group, DateTime BeganAt)> Open(Call call) =>
        from happening in MasterData.EventDatas.GetAll()
        where happening.IsActive(call.Now)
        from mission in MasterData.EventMissionGroupDatas.GetAll()
        where mission.EventId == happening.Id
        select (mission, Periods.StartOf(mission, happening, call.Now));

    /// <summary>
    /// Each season, week and day has a row of its own: a clock that was ahead takes nothing from today.
    /// </summary>
    static Row Find(Call call, uint player, EventMissionGroupData group, DateTime beganAt) =>
        call.Db.QuerySingleOrDefault<Row>(
            """
            SELECT * FROM user_event_mission_group
            WHERE user_id = @player AND event_mission_group_id = @Id AND began_at = @beganAt
            """,
            new { player, group.Id, beganAt }) ?? new();

    /// <param name="isPaid">Whether nothing waits there. A clock that was ahead may have said so too early.</param>
    static void Save(
        Call call, uint player, uint group, DateTime beganAt, int progress, uint[] received, bool isPaid = false) =>
        call.Db.Execute(
            """
            INSERT INTO user_event_mission_group
                (user_id, event_mission_group_id, began_at, current_progress, current_received_event_mission_reward_ids)
            VALUES (@player, @group, @beganAt, @progress, @received)
            ON CONFLICT DO UPDATE SET
                current_progress = @progress, current_received_event_mission_reward_ids = @received, is_paid = @isPaid
            """,
            new { player, group, beganAt, progress, received = Json.Write(received), isPaid });

    /// <summary>How many in the party this dungeon makes stronger.</summary>
    static int Favoured(Call call, int? dungeon) => Runs.All(call).Where(run => run.DungeonId == dungeon)
        .SelectMany(run => Party.Slots(call, run.Id))
        .Count(slot => slot.Enable && AdventurerUtility.HasDungeonEffect(
            (uint)dungeon!, slot.UserDungeonAdventurer!.UserAdventurerData!.Adventurer!));
}
