using Dapper;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>What a player does for his people, with his own hands.</summary>
public sealed class CarePlayTests : IDisposable
{
    readonly Line line = new();
    readonly CareStage stage;

    public CarePlayTests() => stage = new(line: line);

    RunStage Run => stage.Run;

    [Fact]
    public void Training_makes_a_fighter_stronger_at_once()
    {
        var before = Strength();
        stage.OpenSheet().Tap("Train", "×10");
        var promised = Damage()[^1].Text;
        stage.Tap("Train now");
        Run.PlayUntil(() => stage.Person.ProficiencyNum == 2);
        Run.Play(0.3f);
        Assert.True(Strength() > before);
        Assert.Equal(240, stage.Ut);
        Run.PlayUntil(() => Damage()[0].Text == promised[2..]); // with his own skills, which have grown

        double Strength() => (double)Run.Look<InGameCharacterRunner.AttackState>().DpsBase;

        Label[] Damage() => [.. Run.Screen.Top.All().OfType<Row>()
            .First(row => row.Children is [Icon { Image: "damage" }, ..]).Children.OfType<Label>().Skip(1)];
    }

    /// <summary>Also after the game has been closed.</summary>
    [Fact]
    public void The_adviser_leads_once_to_whoever_can_learn_from_a_shard()
    {
        Assert.Equal(AdviceKind.TeachFriend, Due(Run));
        Run.Act(() => Run.Get<InGameLayout>().Speech.All().Single(node => node.Name == "Aim").OnClick!());
        Run.PlayUntil(() => Run.Screen.Shows(stage.Person.Name));
        Assert.Contains(Run.Screen.Top.All().OfType<AdviceLight>(), light => light.Parent!.Name.StartsWith("Change"));
        Assert.NotEqual(AdviceKind.TeachFriend, Due(Run));
        using var again = new CareStage(killed: stage);
        Assert.NotEqual(AdviceKind.TeachFriend, Due(again.Run));

        static AdviceKind Due(RunStage run)
        {
            run.Play(25); // the adviser stands by his word
            return run.Look<AdviceRunner.State>().Counsel.Due.Kind;
        }
    }

    [Fact]
    public void Somebody_reads_as_strong_in_his_party_as_at_home()
    {
        var there = Run.Rules;
        var home = there.WithParty([], dungeon: 0);
        Assert.NotEqual(home.AllAdventureDamage(), there.AllAdventureDamage());
        Assert.Equal(home.StrengthOf(stage.Person), there.StrengthOf(stage.Person));
        stage.OpenSheet();
        Assert.Contains(Run.Screen.Top.All().OfType<Number>(),
            number => number.Value == home.StrengthOf(stage.Person).Shown);
    }

    [Fact]
    public void A_training_is_celebrated_once_and_the_next_one_announced()
    {
        HarmlessQuestions.AreAsked = true;
        stage.OpenSheet().Tap("Train", "×100", "Train now");
        Run.Screen.HasMotion = true; // or the result is gone before the new balance arrives
        Run.Act(() => Run.Screen.Tap("OK"));
        var left = Localizer.GetStringFormat("CARE_OWNED", "160");
        Run.PlayUntil(() => Run.Screen.Top.All().OfType<Label>().Any(label => label.Text == left));
        Assert.Empty(Run.Screen.Top.All().OfType<AdventurerTrainingResultUI>()); // the purse does not wait for it
        var shown = new HashSet<AdventurerTrainingResultUI>();
        for (var step = 0; step < 200; step++)
        {
            Run.Step(1);
            shown.UnionWith(Run.Screen.Top.All().OfType<AdventurerTrainingResultUI>());
        }
        Assert.Single(shown);
        Assert.Contains(Run.Screen.Top.All().OfType<Label>(), label => label.Text.Contains("<good>→ "));
    }

    [Fact]
    public void A_cured_fighter_fights_and_a_rested_one_has_all_his_strength()
    {
        Run.Screen.Content = Run.Get<InGameLayout>();
        stage.Strike();
        Run.PlayUntil(() => Run.Screen.Shows("NobodyFights"));
        stage.OpenSheet().Tap("Cure", "Pay 1");
        Run.PlayUntil(() => Run.Look<StatusEffect.State>().Id == 0);
        Run.Step(2);
        Assert.False(Run.Screen.Shows("NobodyFights"));
        Assert.Equal(1, stage.Count(101));
        Run.PlayUntil(() => Run.Screen.Windows.Count == 0);

        Run.Send(new AdventurerRecoveryRunner.ClickAllMiningPowerMsg());
        stage.Tap("Pay 2", "OK");
        Assert.Equal((100f, 0), (stage.Person.MiningPower, stage.Count(301)));
    }

    [Fact]
    public void Whoever_has_no_cure_buys_one_where_that_is_cheaper()
    {
        stage.LoseCures().Strike().OpenSheet().Tap("Cure");
        Run.PlayUntil(() => Run.Screen.Shows("Buy and use"));
        stage.Tap("Pay 1");
        Run.PlayUntil(() => Run.Look<StatusEffect.State>().Id == 0);
        Assert.Equal(249.5, stage.Ut);
    }

    [Fact]
    public void Whoever_cannot_pay_for_a_cure_finds_the_means_among_the_presents()
    {
        stage.Strike().Spend().OpenSheet().Tap("Cure", "Presents");
        Run.PlayUntil(() => Run.Screen.Shows("Pocket money"));
    }

    [Fact]
    public void A_skill_is_learnt_and_forgotten()
    {
        stage.OpenSheet().Tap("Change 1", "Draw");
        Run.PlayUntil(() => Run.Screen.Shows("Take the new one"));
        var drawn = Run.Look<AdventurerSkillReplaceRunner.SkillResultState>().Drawn;
        line.Answer($"users/me/update_user_adventurer_passive_skill_transactions/{drawn.Id}", 400);
        stage.Tap("Take the new one", "OK");
        line.Mend();
        stage.Tap("Take the new one");
        Assert.Equal(drawn.BaseEffectParam, stage.Person.Adventurer!.UserPassiveSkills[0].BaseEffectParam);
        Assert.Equal((245, 2), (stage.Ut, stage.Count(505)));

        stage.Tap("Forget", "OK", "Cancel"); // and no new one, so the sheet comes back
        Run.PlayUntil(() => Run.Screen.Windows.Count == 1);
        Assert.Empty(stage.Person.Adventurer!.UserPassiveSkills);
    }

    /// <summary>The window of a shard, which the first one opens, also says who else could learn from it.</summary>
    [Fact]
    public void The_place_that_was_chosen_last_gets_the_skill()
    {
        stage.OpenSheet().Tap("Change 1");
        Run.PlayUntil(() => Run.Screen.Shows("Draw"));
        Run.Send(new AdventurerSkillReplaceRunner.AdventurerSkillReplaceOpenMsg(CareStage.Fighter, 2, ItemId: 508));
        Run.Change((ref InGamePartyRunner.SlotState slot) => slot.Level = 1);
        Run.PlayUntil(() => Run.Screen.Top.All().OfType<PassiveSkillResultUI>().Any());
        Assert.Equal(2u, Run.Look<AdventurerSkillReplaceRunner.SkillResultState>().Drawn.SkillIndex);
        // What it brings stands there, too, but it sleeps for now.
        Assert.Contains(Run.Screen.Texts(), text => text.Contains($"level {PassiveSkillLooks.WakesAt(2)}"));
        Assert.Equal(250, stage.Ut);
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(1, false)]
    public void A_shard_that_is_left_asks_who_learns_next(int shards, bool asks)
    {
        Run.Write(db => db.Execute("UPDATE user_item SET num = @shards WHERE item_id = 508", new { shards }));
        stage.Refresh();
        Run.Send(new AdventurerSkillReplaceRunner.AdventurerSkillReplaceOpenMsg(CareStage.Fighter, 2, ItemId: 508));
        stage.Tap("OK");
        Run.Play(1);
        Assert.Equal(asks ? 1 : 0, Run.Screen.Windows.Count);
        Assert.Equal(asks, Run.Screen.Shows("Who shall learn from it?"));
    }

    [Fact]
    public void The_last_shard_of_a_kind_takes_no_other_with_it_and_without_any_nothing_is_forgotten()
    {
        Run.Write(db => db.Execute("UPDATE user_item SET num = 1 WHERE item_id = 505"));
        stage.Refresh();
        stage.OpenSheet().Tap("Change 1", "Draw", "Keep the old one");
        Run.PlayUntil(() => Run.Screen.Windows.Count == 2);
        Run.Play(0.5f);
        Assert.Equal((2, 1), (Run.Screen.Windows.Count, stage.Count(508))); // nobody asks for another draw

        Assert.True(Run.Screen.Shows("Forget"));
        stage.Tap("Close", "Change 2"); // the very last one, for a free place
        Run.PlayUntil(() => Run.Screen.Shows("OK"));
        Run.PlayUntil(() =>
        {
            if (Run.Screen.Shows("OK"))
                Run.Screen.PressKey(Key.Escape); // ends the film, and then there is only one answer
            return Run.Screen.Windows.Count == 1;
        });
        Assert.Equal((0, 2), (stage.Count(508), stage.Person.Adventurer!.UserPassiveSkills.Length));

        Run.PlayUntil(() => !Run.Screen.Shows("Change 1"));
        stage.Tap("All values", "Change 1");
        Run.PlayUntil(() => Run.Screen.Windows.Count == 2);
        Assert.False(Run.Screen.Shows("Forget"));
    }

    [Theory]
    [InlineData(Line.Unheard, 245)] // the server has drawn, and nobody was told
    [InlineData(0, 250)]
    public void A_cut_line_costs_what_it_has_brought(int trouble, double ut)
    {
        line.Answer("users/me/update_user_adventurer_passive_skill_transactions", trouble);
        stage.OpenSheet().Tap("Change 1", "Draw");
        Run.PlayUntil(() => Run.Screen.Shows("OK"), seconds: 60);
        line.Mend();
        stage.Tap("OK");
        Run.Play(2);
        using var next = Run.Next is null ? null : new CareStage(killed: stage);
        var now = next ?? stage;
        now.Run.Play(2);
        Assert.Equal((ut, ut < 250), (now.Ut, now.Run.Screen.Shows("Keep the old one")));
    }

    [Fact]
    public void Pulling_the_plug_draws_no_other_skill() => Assert.Equal(5, new DrawTrial(seed: 3).Play(5));

    public void Dispose() => stage.Dispose();
}
