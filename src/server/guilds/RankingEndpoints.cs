namespace OSTREL.Server;

/// <summary>The lists of the rankings, with real players and the other guilds.</summary>
public sealed class RankingEndpoints : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetEventRankingNyResult, call => new GetEventRankingMyResultResponse
        {
            EventRankingUserData = Open(call).Find(call.Player),
        });
        routes.Map(ApiTable.GetEventRankingResult, call =>
        {
            var ranking = Open(call);
            return new GetEventRankingResultResponse
            {
                EventRankingUserData = ranking.Page(call.Page),
                MaxPage = ranking.Pages,
            };
        });
    }

    static EventRanking Open(Call call)
    {
        Reasons.NotFound.Unless(
            uint.TryParse(call.Query("event_ranking_id"), Times.Plain, out var id)
            && MasterData.EventRankingDatas.TryGetData(id, out _));
        return Rankings.Open(call, MasterData.EventRankingDatas.GetData(id));
    }
}
