using OSTREL.InGame;
using OSTREL.Shared;

namespace Tests;

/// <summary>The way home and down again, with everything that may happen on it.</summary>
public sealed class ReturnTests
{
    [Fact]
    public void Every_journey_pays_what_was_promised_and_begins_deeper()
    {
        using var stage = new TownStage();
        var start = 0;
        for (var floor = 2; floor <= 4; floor++)
        {
            stage.Reach(floor, 30);
            var (before, promised) = (stage.Player, stage.Journey);
            var ut = stage.Run.Look<UserState>().Ut;
            stage.GoHome();
            stage.GoDown();

            var after = stage.Player;
            Assert.Equal(promised.Reward(PrestigeRewardType.AP), $"+{LargeNumberExtra.ScientificNotation(after.Ap - before.Ap, 0)}");
            Assert.Equal(promised.Reward(PrestigeRewardType.SkillPoint), $"+{after.SkillPoint - before.SkillPoint}");
            Assert.Equal(promised.Reward(PrestigeRewardType.ElevatorKey), $"+{after.ElevatorKey - before.ElevatorKey}");
            Assert.Equal($"{promised.Start.Floor}/{promised.Start.Room}", stage.Position);
            Assert.Equal((1u, $"{after.Coin.Value}"), (after.Level, stage.Run.Saved<string>("gold")));
            var room = (int)(double)stage.Journey.Room;
            Assert.True(room > start);
            start = room;
        }
    }

    [Theory]
    [InlineData("users/me/dungeons/1/prestige", 0, 0)] // the connection is lost
    [InlineData("users/me/dungeons/1/prestige", 400, 0)] // the server does not allow it
    [InlineData("/users/me/dungeons/1/party_slots", 0, 1)] // it has happened, but the game does not hear how the slots are now
    [InlineData("/users/me/dungeons/1/party_slots", 400, 1)]
    public void A_return_that_goes_wrong_has_happened_or_not_and_the_player_goes_on(string call, int status, int returns)
    {
        var line = new Line();
        using var stage = new TownStage(line: line);
        stage.Reach(2, 30);
        stage.Run.Play(12); // the run has been reported
        line.Answer(call, status, """{"error_code":"0102","message":"No.","error":"NotEnoughItem"}""");
        stage.GoHome();
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("OK"), seconds: 60);
        line.Mend();
        stage.Run.Screen.Tap("OK");
        stage.Run.PlayUntil(() => stage.Run.Next is not null);

        Assert.Equal(returns, stage.Run.Saved<int>("prestige_num"));
        Assert.Equal(returns == 0, stage.Run.Saved<string>("player_level") == "50");
    }

    [Fact]
    public void A_dungeon_without_returns_is_begun_anew_and_nothing_of_the_old_run_is_told()
    {
        var line = new Line();
        using var stage = new TownStage("gold = '1e9', recovered_prestige_num = 0", line, dungeon: 2);
        line.Asked.Clear();

        stage.Run.Send(new InGameResetPrestigeRunner.OpenResetPrestigePopupMessage());
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Start over now"));
        stage.Run.Play(0.5f);
        stage.Run.Screen.Tap("Start over now");
        stage.Run.PlayUntil(() => stage.Run.Next is not null);

        Assert.DoesNotContain(line.Asked, path => path.EndsWith("update_dungeon"));
        Assert.Equal(("0", 1, 5), (
            stage.Run.Saved<string>("gold"), stage.Run.Saved<int>("current_floor"),
            stage.Run.Saved<int>("recovered_prestige_num")));
    }
}
