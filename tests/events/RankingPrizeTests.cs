using OSTREL.Database;
using OSTREL.Server;

namespace Tests;

/// <summary>Who has walked down the lane finds himself in its ranking, and in the end a present.</summary>
public sealed class RankingPrizeTests
{
    const uint Ranking = 1;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_ranking_pays_once_and_the_next_one_begins(bool wasClockAhead)
    {
        using var stage = new EventServerStage(dungeon: 2);
        if (wasClockAhead)
            foreach (var now in new[] { "2027-01-05T00:00:00Z", "2026-12-24T11:00:00Z" })
                Visit(now);
        var early = Prizes();
        var first = Place()!;
        stage.Advance(60);
        var second = Place()!;
        Assert.Equal((1, 1), (first.ProgressFloor, first.ProgressRoom));
        Assert.Equal((2, 12), (second.ProgressFloor, second.ProgressRoom));
        Assert.True(second.Rank < first.Rank);
        stage.Write("UPDATE user_dungeon SET current_floor = 1"); // the way home costs nobody his place
        stage.Enter(2);
        Assert.Equal(second.Rank, Place()!.Rank);
        var page = stage.Ask<GetEventRankingResultResponse>(
            () => ApiList.GetEventRankingResult(default, (int)(second.Rank - 1) / 20 + 1, Ranking));
        Assert.Single(page.EventRankingUserData, row => row.UserId == second.UserId && row.Rank == second.Rank);

        Visit("2026-12-31T23:59:59Z");
        Assert.Equal(early, Prizes());
        Visit("2027-01-01T00:00:01Z");
        Visit("2027-01-01T00:00:02Z");
        Assert.Equal(early + 1, Prizes());
        Assert.Null(Place());

        void Visit(string now)
        {
            stage.GoTo(Times.Read(now));
            stage.Ask<EmptyResponse>(() => ApiList.DailyLogin(default));
        }

        int Prizes() => stage.Ask<GetPresentBoxesResponse>(() => ApiList.GetPresentBoxes(default))
            .UserPresentBoxesDatas.Count(present => present.Title.TextEn == "The lights have been counted");

        EventRankingUserData? Place() => stage.Ask<GetEventRankingMyResultResponse>(
            () => ApiList.GetEventRankingNyResult(default, Ranking)).EventRankingUserData;
    }
}
