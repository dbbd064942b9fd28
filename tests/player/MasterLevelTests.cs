using OSTREL.InGame;

namespace Tests;

public sealed class MasterLevelTests
{
    [Theory]
    [InlineData("gold = '2000', player_level = '12'", 25)]
    [InlineData("gold = '1000000', player_level = '12'", 100)]
    [InlineData("gold = '300', player_level = '12'", 25)]
    [InlineData("gold = '100', player_level = '12'", 12)]
    // The rest of the gold calls a friend back.
    [InlineData("gold = '280', player_level = '12'; UPDATE user_dungeon_party_slot SET enable = 0", 12)]
    public void A_leap_leads_to_the_next_boost_or_as_far_as_a_small_share_of_the_gold_goes(string saved, uint level)
    {
        using var stage = new RunStage();
        stage.Save(saved);
        stage.Start();
        if (stage.Read(world => InGamePlayerRunner.Jump(Rules.Of(world), world.Entities)).IsPayable) // or it is off
            stage.Send(new InGamePlayerRunner.OnGuildMasterJumpMessage(Promised(stage)));
        stage.Play(0.2f);
        Assert.Equal(level, stage.Look<PlayerState>().Level);
    }

    [Fact]
    public void A_leap_keeps_its_word_when_gold_was_spent_since_the_player_has_read_it()
    {
        using var stage = new RunStage();
        stage.Save("gold = '1000000', player_level = '12'");
        stage.Start();
        var promised = Promised(stage);
        stage.Change((ref PlayerState player) => player.Coin = new(400000));
        Assert.NotEqual(promised, Promised(stage));
        stage.Send(new InGamePlayerRunner.OnGuildMasterJumpMessage(promised));
        stage.Play(0.2f);
        Assert.Equal(promised, stage.Look<PlayerState>().Level);
    }

    [Fact]
    public void A_goal_that_has_been_read_does_not_move_with_every_coin()
    {
        var goal = new LeapGoal();
        uint[] goals =
        [
            goal.At(12, 25, TimeSpan.Zero), goal.At(12, 40, TimeSpan.FromSeconds(9)),
            goal.At(12, 40, TimeSpan.FromSeconds(11)),
            goal.At(12, 25, TimeSpan.FromSeconds(12)), // the gold went elsewhere
            goal.At(25, 40, TimeSpan.FromSeconds(13)),
        ];
        Assert.Equal([25u, 25, 40, 25, 40], goals);
    }

    static uint Promised(RunStage stage) => stage.Look<PlayerState>().Level
        + stage.Read(world => InGamePlayerRunner.Jump(Rules.Of(world), world.Entities)).Way.Levels;
}
