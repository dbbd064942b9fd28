namespace Tests;

public class BossMusicTests
{
    [Theory]
    [InlineData(false, 1, "DungeonDay")] // beaten before anybody would hear it
    [InlineData(false, 4, "Boss")]
    [InlineData(true, 4, "DungeonDay")] // those of ordinary rooms have none
    public void A_great_boss_who_lasts_has_music_of_his_own(bool isMiniBoss, float seconds, string expected)
    {
        using var studio = new FightStudio();
        Bgm.Play("DungeonDay");

        studio.Enemy.Enter(new(24, IsBoss: true, isMiniBoss));
        studio.Play(seconds);
        Assert.Equal(expected, Bgm.CurrentName);

        _ = studio.Enemy.Die(new(IsBoss: true, isMiniBoss, HasCoins: true, false, false));
        studio.Play(4);
        Assert.Equal("DungeonDay", Bgm.CurrentName);
    }

    [Fact]
    public void Nobody_brings_a_tune_back_that_the_party_has_left_behind()
    {
        using var studio = new FightStudio();
        Bgm.Play("DungeonDay");
        studio.Enemy.Enter(new(24, IsBoss: true, IsMiniBoss: false));
        studio.Play(4);

        Bgm.Play("Town");
        studio.Enemy.Remove();

        Assert.Equal("Town", Bgm.CurrentName);
    }
}
