using Loomwork;
using OSTREL.InGame;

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

    /// <param name="before">Seconds of the fight. After 2416 the clock of its motions begins anew.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(2415)]
    public void Whoever_has_beaten_a_great_boss_has_time_to_rejoice(float before)
    {
        using var studio = new FightStudio();
        Frames.Current.TimeScale = before / Frames.StepSeconds;
        studio.Play(Frames.StepSeconds);
        Frames.Current.TimeScale = 1;
        studio.Enemy.Enter(new(24, IsBoss: true, IsMiniBoss: false));
        studio.Play(4);

        var death = new EnemyDeath(IsBoss: true, IsMiniBoss: false, HasCoins: true, false, false);
        var end = studio.Enemy.Die(death);
        studio.Play((float)death.Duration.TotalSeconds + 0.5f);
        Assert.False(end.IsCompleted);
        studio.Play(2);
        Assert.True(end.IsCompleted);
    }
}
