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
}
