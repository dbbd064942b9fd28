using OSTREL.Common;
using OSTREL.InGame;

namespace Tests;

public sealed class MpTests : IDisposable
{
    readonly ViewThread thread = new();

    public void Dispose() => thread.Dispose();

    [Theory]
    [InlineData(0, 40)]
    [InlineData(20, 60)]
    [InlineData(32.5, 72.5)]
    [InlineData(60, 100)]
    public void As_much_comes_back_in_a_minute_as_the_tab_says(double fromFriends, double perMinute)
    {
        var mp = default(MpState);
        mp.UpdateRegenMP(new() { SkillValues = EffectValues.None.With(SkillEffectType.mp_regen, fromFriends) });
        Assert.Equal(perMinute, mp.CurrentRegenMP);
        Assert.Equal(perMinute, mp.PerRegen * 60 / mp.Interval, 0.01);
    }

    /// <summary>A friend who makes room for MP is struck and gets up again; a skill does the same here.</summary>
    [Fact]
    public void What_has_no_room_for_a_while_is_not_lost()
    {
        var (rules, mp) = (new Rules(), default(MpState));
        mp.UpdateMaxMP(rules, skillCount: 2);
        mp.Mp = 70;
        mp.UpdateMaxMP(rules, skillCount: 1);
        Assert.Equal(35, mp.Mp);
        mp.ConsumeMp(10);
        mp.UpdateMaxMP(rules, skillCount: 2);
        Assert.Equal(60, mp.Mp);

        mp.UpdateMaxMP(rules, skillCount: 1);
        mp.Learn(rules, skillCount: 2);
        Assert.Equal(70, mp.Mp);

        mp.ResetMPState(); // he has gone home
        mp.UpdateMaxMP(rules, skillCount: 2);
        Assert.Equal(0, mp.Mp);
    }
}
