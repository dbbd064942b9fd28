using Loomwork;
using OSTREL.Server;

namespace Tests;

/// <summary>What the server counts for missions, and what it pays for them.</summary>
public sealed class MissionTests
{
    const int DailyBosses = 2, WeeklyReturns = 3, Lights = 1;

    [Fact]
    public void Each_boss_counts_and_each_reward_comes_once()
    {
        using var stage = new EventServerStage();
        var news = 0;
        using var listener = stage.InGame(() => WebRequest.Instance).GetUserEventGroupsEvent.Listen(_ => news++);
        stage.Advance(4);
        Assert.Equal((4, 0), (stage.Group(DailyBosses).Progress, news));
        Assert.Equal("0106", stage.Refused(() => stage.Receive(DailyBosses, 9)));

        stage.Advance();
        Assert.Equal(1, news); // told once, or the client would ask again and again
        Assert.Equal("0106", stage.Refused(() => stage.Receive(DailyBosses, 9, 10))); // all or nothing
        Assert.Empty(stage.Group(DailyBosses).ReceivedEventMissionRewardIds);

        stage.Ask<EmptyResponse>(() => stage.Receive(DailyBosses, 9));
        Assert.Equal([9u], stage.Group(DailyBosses).ReceivedEventMissionRewardIds);
        var received = stage.Ask<GetReceivedEventMissionRewardResponse>(
            () => ApiList.GetReceivedEventMissionReward(default));
        Assert.Equal(9u, Assert.Single(received.UserEventMissionReward).EventMissionRewardId);
        Assert.Equal("0106", stage.Refused(() => stage.Receive(DailyBosses, 9)));
        Assert.Equal(1, news);
    }

    /// <summary>Not everybody looks at the list before he closes the game for the night.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_was_earned_and_not_fetched_in_time_is_brought_once(bool wasClockAhead)
    {
        var today = Times.Read("2026-12-31T10:00:00Z");
        using var stage = new EventServerStage(today, dungeon: 2);
        stage.Advance(26); // the second daily reward, and the second for lights
        stage.Ask<EmptyResponse>(() => stage.Receive(DailyBosses, 9));
        Assert.Empty(Brought());
        if (wasClockAhead)
        {
            Visit(today.AddDays(1));
            Visit(today);
            Assert.Equal("0106", stage.Refused(() => stage.Receive(DailyBosses, 10)));
        }
        for (var day = 1; day < 4; day++)
            Visit(today.AddDays(day));
        Assert.Equal("item_box 3, item_box 6, item 302", string.Join(", ", Brought()));

        void Visit(DateTime now)
        {
            stage.GoTo(now);
            stage.Ask<EmptyResponse>(() => ApiList.DailyLogin(default));
        }

        IEnumerable<string> Brought() => stage.Ask<GetPresentBoxesResponse>(() => ApiList.GetPresentBoxes(default))
            .UserPresentBoxesDatas.Where(present => present.Title.TextEn == "You forgot something")
            .SelectMany(present => present.Rewards).Select(reward => $"{reward.Type} {reward.ID}");
    }

    /// <summary>Or he would be asked for what he has just done.</summary>
    [Fact]
    public void Also_what_a_newcomer_does_before_he_hears_of_it_counts()
    {
        using var stage = new EventServerStage();
        stage.Write("UPDATE user SET tutorial_end = 0");
        stage.Advance(4);
        Assert.Equal(4, stage.Group(DailyBosses).Progress);
    }

    [Fact]
    public void A_clock_that_was_ahead_takes_nothing_from_today()
    {
        var today = Times.Read("2026-12-24T10:00:00Z");
        using var stage = new EventServerStage(today);
        stage.Advance(4);
        stage.GoTo(today.AddDays(1));
        stage.Advance();
        Assert.Equal(1, stage.Group(DailyBosses).Progress);
        stage.GoTo(today);
        Assert.Equal(4, stage.Group(DailyBosses).Progress);
    }

    /// <summary>
    /// Days begin at four in the morning in Japan, weeks on Monday. Neither the player's computer nor anybody's summer
    /// time has a say.
    /// </summary>
    [Theory]
    [InlineData("2026-12-24T18:59:00Z", "2026-12-24T19:00:00Z", 0, false, true)] // a day
    [InlineData("2026-12-24T18:59:00Z", "2026-12-24T19:00:00Z", -7, false, true)]
    [InlineData("2026-12-24T18:58:00Z", "2026-12-24T18:59:59Z", 11, true, true)]
    [InlineData("2026-12-27T18:59:00Z", "2026-12-27T19:00:00Z", 0, false, false)] // a week
    [InlineData("2026-12-31T14:59:00Z", "2026-12-31T15:01:00Z", 0, true, true)] // New Year in Japan
    [InlineData("2026-12-31T18:59:00Z", "2026-12-31T19:00:00Z", 3, false, true)]
    [InlineData("2027-02-28T18:59:00Z", "2027-02-28T19:00:00Z", 0, false, false)] // a month, and a Monday
    [InlineData("2027-03-27T19:00:00Z", "2027-03-28T18:59:00Z", 1, true, true)] // Europe loses an hour
    public void Missions_begin_anew_by_the_server_s_clock(
        string from, string to, double wrongHours, bool isSameDay, bool isSameWeek)
    {
        using var stage = new EventServerStage(Times.Read(from), wrongHours: wrongHours);
        stage.Advance();
        stage.Write("UPDATE user_dungeon SET current_room = 49, deepest_reach_room = 49, current_floor = 3");
        stage.Ask<PlayerPrestigeResponse>(() => ApiList.PlayerPrestige(stage.Run.Id, default, Command.None));

        stage.GoTo(Times.Read(to));
        Assert.Equal(
            (isSameDay ? 1 : 0, isSameWeek ? 1 : 0),
            (stage.Group(DailyBosses).Progress, stage.Group(WeeklyReturns).Progress));
        Assert.Equal(to, stage.InGame(() => Times.Write(GameTimer.Now)));
    }

    [Fact]
    public void An_event_dungeon_comes_back_untouched()
    {
        using var stage = new EventServerStage(dungeon: 2);
        stage.Advance(30);
        const int flown = 30 * 5 + 26 * 3 + 4 * 5;
        Assert.Equal(flown, stage.Group(Lights).Progress);
        stage.Write("UPDATE user_dungeon SET current_room = 28"); // a great boss, and behind him a teleporter
        stage.Ask<PlayerFloorAdvanceResponse>(() => ApiList.PlayerFloorAdvance(
            stage.Run.Id, new()
            {
                CurrentFloor = 1, CurrentRoom = 31, CurrentEnemyNum = 1, ValidateData = new() { IsTeleport = true },
            }, default));
        Assert.Equal(flown + 5 + 5, stage.Group(Lights).Progress);
        stage.Ask<ReadEventResponse>(() => ApiList.PostReadEvent(1, default));
        Assert.Single(stage.Ask<GetReadEventResponse>(() => ApiList.GetReadEvent(default)).UserReadEventData);

        stage.GoTo(Times.Read("2027-01-16T12:00:00Z"));
        var run = stage.Enter(2);
        Assert.Equal((1, 1, 5), (run.DeepestReachFloor, run.DeepestReachRoom, run.RecoveredPrestigeNum));
        Assert.Equal(0, stage.Group(Lights).Progress);
        Assert.Empty(stage.Ask<GetReadEventResponse>(() => ApiList.GetReadEvent(default)).UserReadEventData);
    }

    [Fact]
    public void The_last_beginner_mission_is_done_with_all_others()
    {
        using var stage = new EventServerStage();
        uint[] all = [.. Enumerable.Range(101, 7).Concat([110, 111, 112]).Select(id => (uint)id)];
        // An older guild has done one that is asked for no more.
        stage.Write("INSERT INTO user_beginner_mission (user_id, beginner_mission_id) VALUES (1, 108)");
        int Clear(params uint[] ids) => stage.Ask<BeginnerMissionClearResponse>(
            () => ApiList.BeginnerMissionClear(ids, default)).UserBeginnerMissions.Count(row => row.Cleared);
        BeginnerMissionReceiveRewardResponse Receive(params uint[] ids) =>
            stage.Ask<BeginnerMissionReceiveRewardResponse>(
                () => ApiList.BeginnerMissionReceiveReward(ids, default));

        Assert.Equal("0106", stage.Refused(() => ApiList.BeginnerMissionReceiveReward([101], default)));
        Assert.Equal(1, Clear(112, 101));
        Assert.Equal(7, Clear(all[1..8]));
        Assert.Equal(2, Clear(111)); // nobody has to ask for the last
        stage.Write("DELETE FROM user_beginner_mission WHERE beginner_mission_id = 112");
        Assert.Equal(all.Length, stage.Ask<GetUserBeginnerMissionsResponse>(
            () => ApiList.GetUserBeginnerMissions(default)).UserBeginnerMissions.Length);
        Assert.False(Receive(all[1..]).BeginnerMissionEnd);
        Assert.True(Receive(101).BeginnerMissionEnd);
        Assert.Equal("0106", stage.Refused(() => ApiList.BeginnerMissionReceiveReward([101], default)));
        Assert.True(stage.Ask<GetUserResponse>(() => ApiList.GetUser(default)).UserTokenData.BeginnerMissionEnd);
    }

    /// <summary>Four hours for a small guild, on the morning of each day.</summary>
    [Fact]
    public void A_campaign_lets_everybody_wake_up_rested()
    {
        using var stage = new EventServerStage();
        stage.GoTo(Times.Read("2026-12-25T10:00:00Z"));
        stage.Write(
            "UPDATE user_adventurer SET mining_power = 1, last_updated_mining_power_at = '2026-12-25T10:00:00Z'");
        stage.Ask<EmptyResponse>(() => ApiList.DailyLogin(default));
        stage.Ask<EmptyResponse>(() => ApiList.DailyLogin(default));
        Assert.Equal("2026-12-25T06:00:00Z", stage.Read("SELECT last_updated_mining_power_at FROM user_adventurer"));
    }

    [Fact]
    public void Missions_give_permits()
    {
        using var stage = new EventServerStage();
        stage.Write(
            $"INSERT INTO user_event_mission_group (user_id, event_mission_group_id, began_at, current_progress) "
            + "VALUES (1, 3, '2026-12-20T19:00:00Z', 4)");
        stage.Ask<EmptyResponse>(() => stage.Receive(WeeklyReturns, 16));
        Assert.Equal(1u, Assert.Single(stage.Ask<GetUserAllowListElementsResponse>(
            () => ApiList.GetUserAllowListElements(default)).UserAllowListElements).ShopAllowListElementId);
    }
}
