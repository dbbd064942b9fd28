using OSTREL.Common;
using OSTREL.InGame;

namespace Tests;

public sealed class MpTests : IDisposable
{
    readonly ViewThread thread = new();

    public void Dispose() => thread.Dispose();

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

    [Fact]
    public void More_than_one_magic_point_a_second_comes_back_as_fast_as_the_player_reads()
    {
        using var stage = new PlayerStage();
        stage.Learn(1);
        stage.Run.Give(SkillEffectType.max_mp_cap, 100);
        stage.Run.Give(SkillEffectType.mp_regen, 60);
        stage.Run.Do(InGameRunner.UpdateMPState);
        stage.Mp = 0;
        stage.Run.Play(30);
        Assert.Equal(stage.Run.Look<MpState>().CurrentRegenMP / 2, (double)stage.Mp, tolerance: 2);
    }
}
