using OSTREL.InGame;

namespace Tests;

public sealed class MasterLevelTests
{
    [Theory]
    [InlineData("gold = '2000', player_level = '12'", 25)]
    [InlineData("gold = '1000000', player_level = '12'", 100)]
    [InlineData("gold = '100', player_level = '12'", 12)]
    public void A_leap_leads_as_far_as_a_small_share_of_the_gold_goes(string saved, uint level)
    {
        using var stage = new RunStage();
        stage.Save(saved);
        stage.Start();
        var gold = stage.Look<PlayerState>().Coin.Value;
        stage.Send(new InGamePlayerRunner.OnGuildMasterJumpMessage());
        stage.Play(0.2f);
        var player = stage.Look<PlayerState>();
        Assert.Equal(level, player.Level);
        Assert.True(player.Coin.Value >= gold * 0.8);
    }
}
