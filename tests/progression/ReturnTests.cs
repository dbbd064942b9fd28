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
        for (var floor = 2; floor <= 11; floor++)
        {
            stage.Reach(floor, 30);
            stage.GoHomeAndDown();
            Assert.Equal((1u, $"{stage.Player.Coin.Value}"), (stage.Player.Level, stage.Run.Saved<string>("gold")));
            Assert.True(stage.Journey.Room > start);
            start = (int)(double)stage.Journey.Room;
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(400)]
    public void Who_does_not_hear_how_the_slots_are_now_goes_on_in_the_new_run(int status)
    {
        var line = new Line();
        using var stage = new TownStage(line: line);
        stage.Reach(2, 30);
        line.Answer("/users/me/dungeons/1/party_slots", status);
        stage.GoHome();
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("OK"), seconds: 60);
        line.Mend();
        stage.Run.Screen.Tap("OK");
        stage.Run.PlayUntil(() => stage.Run.Next is not null);

        Assert.Equal((1, "1"), (stage.Run.Saved<int>("prestige_num"), stage.Run.Saved<string>("player_level")));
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
