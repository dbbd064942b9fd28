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
        stage.Send(new InGamePlayerRunner.OnGuildMasterJumpMessage());
        stage.Play(0.2f);
        Assert.Equal(level, stage.Look<PlayerState>().Level);
    }
}
