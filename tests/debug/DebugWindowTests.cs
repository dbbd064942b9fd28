using OSTREL.DEBUG;
using OSTREL.InGame;
using static OSTREL.InGame.InGameBattleRunner;

namespace Tests;

/// <summary>The developers' windows over a run that goes on.</summary>
public sealed class DebugWindowTests : IDisposable
{
    readonly RunStage run = new RunStage([.. InGameLifetimeScope.AllRunners, typeof(DebugRunner)]).Start();

    public void Dispose() => run.Dispose();

    [Fact]
    public void Search_and_tabs_choose_what_is_seen()
    {
        run.Rules = run.Rules with { BoardValues = run.Rules.BoardValues.With(SkillEffectType.all_gold, 2.5) };
        Open(new EffectsDebugUI());
        Assert.True(run.Screen.Shows("allDamage"));

        Type("Search", "all_go");
        Assert.True(run.Screen.Shows("1 x 1 x 2.5 x 1 x 1 = 2.5"));
        Assert.False(run.Screen.Shows("allDamage"));

        Tap("Board");
        Assert.True(run.Screen.Shows("2.5"));
        Tap("Relics");
        Assert.True(run.Screen.Shows("Nothing here."));
    }

    [Fact]
    public void The_party_changes_its_looks_and_keeps_what_was_not_named()
    {
        var before = Fighter.ModelData;
        Open(new PopupModelChangeDebugUI());
        Type("Models", "Order:1, Hat:3");
        Tap("OK");
        Assert.True(run.Screen.Shows("Invalid Parameter Key : \"Hat\""));
        Assert.Equal(before, Fighter.ModelData);

        Type("Models", "Order:1, Race:elf, Head:2;;");
        Tap("OK");
        Assert.Equal(("elf", 2, before.Job, before.WeaponId), (
            Fighter.ModelData.Race, Fighter.ModelData.HeadId, Fighter.ModelData.Job, Fighter.ModelData.WeaponId));
    }

    [Fact]
    public void A_simulated_strike_goes_as_far_as_a_real_one_and_hurts_nobody()
    {
        run.Change((ref PlayerState player) => player.Level = 1000);
        run.Give(SkillEffectType.splash_count, 3 - MasterData.GameIntSetting.GetDataByLabel("SPLASH_COUNT_DEFAULT"));
        var hp = run.Look<EnemyState>().Hp;
        var data = run.Read(world => InGameSplashDebugRunner.GetSplashData(world, SplashType.Tap));

        Assert.Equal(hp, run.Look<EnemyState>().Hp);
        Assert.Empty(run.Look<SplashAttackState>().KillEnemy);
        Assert.Equal(4, data.Splash.KillEnemy[1]); // the one who was struck, and three behind him
    }

    InGameBattleRenderRunner.CharacterRenderState Fighter => run.Look<InGameBattleRenderRunner.CharacterRenderState>();

    void Open(Window window)
    {
        run.PlayUntil(ScreenManager.IsLoaded);
        run.Act(() => _ = run.Screen.Open(window));
        run.Step(2);
    }

    void Tap(string name)
    {
        run.Act(() => run.Screen.Tap(name));
        run.Step(2);
    }

    void Type(string field, string text)
    {
        Tap(field);
        run.Act(() =>
        {
            run.Screen.PressKey(Key.SelectAll);
            run.Screen.Type(text);
        });
        run.Step();
    }
}
