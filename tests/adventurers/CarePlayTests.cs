using OSTREL.Common;
using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

/// <summary>What a player does for his people, with his own hands.</summary>
public sealed class CarePlayTests : IDisposable
{
    readonly CareStage stage = new();

    RunStage Run => stage.Run;

    [Fact]
    public void Training_makes_a_fighter_stronger_at_once()
    {
        var before = Strength();
        stage.OpenSheet().Tap("Train", "×10", "Train now", "Train");
        Run.PlayUntil(() => stage.Person.ProficiencyNum == 2);
        Run.Play(0.3f);
        Assert.True(Strength() > before);
        Assert.Equal(240, stage.Ut);
        Assert.True(Run.Screen.Shows("Mastery")); // and still there, for the next round

        double Strength() => (double)Run.Look<InGameCharacterRunner.AttackState>().DpsBase;
    }

    [Fact]
    public void A_cured_fighter_fights_and_a_rested_one_has_all_his_strength()
    {
        stage.Strike().OpenSheet().Tap("Cure", "Pay 2");
        Run.PlayUntil(() => Run.Look<StatusEffect.State>().Id == 0);
        Assert.Equal(1, stage.Count(101));
        Run.PlayUntil(() => Run.Screen.Windows.Count == 0);

        Run.Send(new AdventurerRecoveryRunner.ClickAllMiningPowerMsg());
        stage.Tap("Pay 2", "OK");
        Assert.Equal((100f, 1), (stage.Person.MiningPower, stage.Count(301)));
    }

    [Fact]
    public void A_skill_is_drawn_and_taken_and_another_one_offered()
    {
        stage.OpenSheet().Tap("Change 1", "Draw", "Yes");
        Run.PlayUntil(() => Run.Screen.Shows("Take the new one"));
        var drawn = Run.Look<AdventurerSkillReplaceRunner.SkillResultState>().Drawn;
        stage.Tap("Take the new one", "Not now");
        Assert.Equal(drawn.BaseEffectParam, stage.Person.Adventurer!.UserPassiveSkills[0].BaseEffectParam);
        Assert.Equal((245, 2), (stage.Ut, stage.Count(505)));

        stage.Tap("Forget", "Yes", "Not now"); // and no new one, so the sheet comes back
        Run.PlayUntil(() => Run.Screen.Windows.Count == 1);
        Assert.Empty(stage.Person.Adventurer!.UserPassiveSkills);
    }

    [Fact]
    public void Pulling_the_plug_draws_no_other_skill() => Assert.Equal(5, new DrawTrial(seed: 3).Play(5));

    public void Dispose() => stage.Dispose();
}
