using Newtonsoft.Json;
using static OSTREL.Database.UserPresentBoxesData;

namespace OSTREL.Server;

/// <summary>
/// How deep the real players come while a ranking lasts. A return to town or a new beginning takes nothing back.
/// </summary>
public sealed class Rankings(Presents presents)
{
    sealed record Result
    {
        [JsonProperty("event_ranking_id")] public uint RankingId { get; init; }
        [JsonProperty("start_at")] public DateTime StartAt { get; init; }
        [JsonProperty("end_at")] public DateTime EndAt { get; init; }
    }

    internal static void Note(Call call, UserDungeonData run)
    {
        foreach (var ranking in MasterData.EventRankingDatas.GetAll().Where(row => row.DungeonId == run.DungeonId))
            if (StartOf(ranking) is var start && start <= call.Now && call.Now <= ranking.AggregateEndTime)
                call.Db.Execute(
                    """
                    INSERT INTO event_ranking_result
                        (user_id, event_ranking_id, start_at, end_at, progress_floor, progress_room, created_at,
                         progress_reached_at)
                    VALUES (@player, @Id, @start, @AggregateEndTime, @CurrentFloor, @CurrentRoom, @now, @now)
                    ON CONFLICT DO UPDATE
                    SET progress_floor = @CurrentFloor, progress_room = @CurrentRoom, progress_reached_at = @now,
                        is_paid = 0 -- a clock that was ahead has paid for less
                    WHERE (progress_floor, progress_room) < (@CurrentFloor, @CurrentRoom)
                    """,
                    new
                    {
                        player = call.Player, ranking.Id, start, ranking.AggregateEndTime, run.CurrentFloor,
                        run.CurrentRoom, now = call.Now,
                    });
    }

    internal static EventRanking Open(Call call, EventRankingMasterData ranking) =>
        Open(call, ranking, StartOf(ranking), call.Now);

    /// <summary>Each ranking that is over pays its players once, as soon as they come back.</summary>
    internal void Pay(Call call, uint player)
    {
        var over = call.Db.Query<Result>(
            """
            UPDATE event_ranking_result SET is_paid = 1 WHERE user_id = @player AND NOT is_paid AND end_at < @now
            RETURNING event_ranking_id, start_at, end_at
            """,
            new { player, now = call.Now }).ToArray();
        foreach (var result in over)
        {
            if (!MasterData.EventRankingDatas.TryGetData(result.RankingId, out var ranking))
                continue;
            ranking = ranking with { AggregateEndTime = result.EndAt };
            var rank = Open(call, ranking, result.StartAt, result.EndAt).Find(player)!.Rank;
            presents.Send(call, player, Presents.RankingEnd, [.. PrizesOf(ranking, rank)], Times.Write(rank));
        }
    }

    static EventRanking Open(Call call, EventRankingMasterData ranking, DateTime start, DateTime now) => new(
        ranking, start, now,
        [
            .. call.Db.Query<EventRankingUserData>(
                """
                SELECT event_ranking_result.*,
                       coalesce(nullif(name, ''), 'Guild ' || upper(substr(user_hash, 1, 4))) AS user_name
                FROM event_ranking_result JOIN user ON user.id = user_id
                WHERE event_ranking_id = @Id AND end_at = @AggregateEndTime
                """,
                new { ranking.Id, ranking.AggregateEndTime }),
        ]);

    static IEnumerable<Reward> PrizesOf(EventRankingMasterData ranking, uint rank) =>
        from division in MasterData.EventRankingDivisionDatas.GetAll()
        where division.EventRankingRewardGroupId == ranking.EventRankingRewardGroupId
            && rank >= division.MaxRank && (division.MinRank is null or -1 || rank <= division.MinRank)
        from reward in MasterData.EventRankingRewardDatas.GetAll()
        where reward.EventRankingDivisionId == division.Id
        select new Reward
        {
            ID = reward.RewardId, Num = Times.Write((int)reward.Num), Icon = reward.RewardIcon,
            Type = reward.RewardType,
        };

    static DateTime StartOf(EventRankingMasterData ranking) =>
        MasterData.EventDatas.GetData(ranking.EventId).StartTime;
}
