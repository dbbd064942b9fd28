using OSTREL.InGame;
using OSTREL.Server;

namespace Tests;

/// <summary>Events never run out.</summary>
public sealed class SeasonTests
{
    static readonly Lazy<MasterTables> Tables = new(GameServer.ReadTables);

    [Theory]
    [InlineData("2026-12-24T10:00:00Z", 2, "2026-12-31T23:59:59Z")]
    [InlineData("2026-12-31T23:59:59Z", 2, "2026-12-31T23:59:59Z")]
    [InlineData("2027-01-01T00:00:00Z", 3, "2027-01-15T23:59:59Z")]
    [InlineData("2027-02-16T00:00:00Z", 2, "2027-02-28T23:59:59Z")]
    [InlineData("2028-02-29T12:00:00Z", 2, "2028-02-29T23:59:59Z")]
    [InlineData("2041-07-15T23:59:59Z", 3, "2041-07-15T23:59:59Z")]
    public void One_event_dungeon_is_always_open(string now, uint dungeon, string end)
    {
        var moment = Times.Read(now);
        GameContext.Current = Tables.Value.At(moment).CreateGame(new Clock(moment), withRows: true);

        var open = Assert.Single(MasterData.Dungeon.GetActives(), row => row.EventId is not null);
        Assert.Equal((dungeon, Times.Read(end)), (open.Id, open.EndAt.ToUniversalTime()));
        Assert.True(MasterData.EventDatas.GetData((uint)open.EventId!).IsActive(moment));
        Assert.Equal(open.EndAt, MasterData.EventRankingDatas.GetAll()
            .Single(ranking => ranking.DungeonId == dungeon).AggregateEndTime);
    }

    [Fact]
    public void Every_event_opens_a_window_with_something_in_it()
    {
        using var thread = new ViewThread();
        var known = new InGameEventRunner.UserEventState([], [], [], IsLoaded: true, IsMarking: false);
        Assert.All(MasterData.EventDatas.GetAll(), happening => Assert.True(EventLooks.KindOf(happening) switch
        {
            EventName.None => false,
            EventName.Mission or EventName.BeginnerMission => MissionRow.Of(happening, known).Length > 0,
            _ => true,
        }, $"Event {happening.Id} is empty."));
        Assert.Distinct(MasterData.EventMissionDatas.GetAll().Select(mission => mission.EventMissionRewardId));
    }

    /// <summary>Who plays on past the end is sent for the new tables; before it nobody is.</summary>
    [Fact]
    public void A_new_season_is_a_new_version()
    {
        uint Version(string now) => Tables.Value.At(Times.Read(now)).Version;
        Assert.Equal(Version("2026-12-27T00:00:00Z"), Version("2026-12-31T23:59:59Z"));
        Assert.NotEqual(Version("2026-12-31T23:59:59Z"), Version("2027-01-01T00:00:00Z"));
    }
}
