using OSTREL.InGame;

namespace Tests;

public sealed class ActiveSkillTests
{
    [Fact]
    public void A_skill_costs_its_price_helps_for_its_time_and_rests()
    {
        using var stage = new PlayerStage();
        stage.Learn(1, 2);
        var price = Price(1);
        stage.Mp = price;

        stage.Run.Screen.Tap("Fatal Assault");
        stage.Run.Play(0.2f);
        Assert.Equal((0, true), (stage.Mp, stage.Run.Rules.Moment.BashDmgSkillEffect > 1));
        stage.Run.Screen.Tap("Golden Touch");
        Assert.True(stage.Run.Screen.Shows("Too little MP. It comes back by itself."));
        stage.Run.Send(new PlayerInfoUIRunner.OnActiveSkillUpClickMessage(1)); // asks whether it shall end now
        stage.Run.Play(29.5f);
        Assert.True(stage.Skill(1).IsActive);
        Assert.False(stage.Skill(2).IsActive);
        Assert.Single(stage.Run.Screen.Windows);

        stage.Mp = 70;
        stage.Run.Play(0.5f);
        Assert.Empty(stage.Run.Screen.Windows);
        Assert.Equal(2u, stage.SkillLevel(1)); // nobody need ask any more
        price = Price(1, level: 2);
        stage.Run.Screen.Tap("Fatal Assault"); // it rests
        stage.Run.Play(0.2f);
        Assert.Equal((false, 70, 0), (stage.Skill(1).IsActive, stage.Mp, stage.Run.Rules.Moment.BashDmgSkillEffect));
        stage.Run.Play(1);
        stage.Run.Give(SkillEffectType.mp_refund, 0.5);
        stage.Run.Screen.Tap("Fatal Assault");
        stage.Run.Play(0.2f);
        Assert.Equal((true, 70 - price / 2.0), (stage.Skill(1).IsActive, stage.Mp));
    }

    [Fact]
    public void Beside_a_boss_a_skill_grows_while_it_is_at_work()
    {
        using var stage = new PlayerStage();
        stage.Learn(1);
        stage.Run.Screen.Tap("Fatal Assault");
        stage.Run.Play(0.2f);
        var atFirst = stage.Run.Rules.Moment.BashDmgSkillEffect;
        stage.Run.Change((ref EnemyState enemy) => enemy.IsBoss = true);
        stage.Run.Send(new PlayerInfoUIRunner.OnActiveSkillUpClickMessage(1));
        stage.Run.Play(0.5f);
        Assert.True(stage.Skill(1).IsActive);
        Assert.True(stage.Run.Rules.Moment.BashDmgSkillEffect > atFirst);
    }

    [Fact]
    public void A_skill_that_a_gift_has_started_can_be_learned_without_a_question()
    {
        using var stage = new PlayerStage();
        stage.Run.Send(new PlayerInfoUIRunner.StartupActiveSkillMessage([1]));
        stage.Learn(1);
        Assert.Equal((1u, true), (stage.SkillLevel(1), stage.Skill(1).IsActive));
    }

    [Fact]
    public void No_film_takes_time_from_a_skill()
    {
        using var stage = new PlayerStage();
        stage.Learn(1, 2);
        stage.Run.Screen.Tap("Golden Touch");
        stage.Run.Play(1);
        var film = new SixLampsFilm([]);
        stage.Run.Screen.Covers.Add(film);
        stage.Run.Play(0.2f);
        var left = stage.Skill(2).ActiveDuration;
        stage.Run.Play(10);
        Assert.Equal(left, stage.Skill(2).ActiveDuration);

        stage.Run.Screen.Covers.Remove(film);
        stage.Run.Play(5);
        Assert.InRange(stage.Skill(2).ActiveDuration, left - 5.2f, left - 4.8f);
    }

    [Theory, InlineData("Party"), InlineData("Relics")]
    public void Skills_can_be_used_beside_every_tab_as_fast_as_the_hand_can(string tab)
    {
        using var stage = new PlayerStage();
        stage.Learn(1, 3, 4);
        stage.Run.Screen.Tap(tab);
        stage.Run.Play(1);

        var screen = stage.Run.Screen;
        foreach (var place in new[] { screen.Locate("Fatal Assault"), screen.Locate("Blaze") })
        {
            screen.Point(place, isNowDown: true);
            screen.Point(place, isNowDown: false);
        }
        stage.Run.Play(0.2f);
        Assert.True(stage.Skill(1).IsActive);
        Assert.True(stage.Skill(3).IsActive);
        Assert.False(stage.Run.Screen.Shows("Golden Touch")); // nobody has learned it
    }

    [Fact]
    public void Points_come_back_by_themselves()
    {
        using var stage = new PlayerStage();
        stage.Learn(1);
        stage.Mp = 5;
        stage.Run.Play(31);
        Assert.Equal(5 + (int)stage.Run.Rules.MPRegen() / 2, stage.Mp);
    }

    /// <summary>All in one frame, with MP for one.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(1, 2)]
    public void Points_are_spent_once(uint first, uint second)
    {
        using var stage = new PlayerStage();
        stage.Learn(1, 2);
        stage.Mp = Price(1) + 3;

        stage.View.Slots[(int)first - 1].Children[0].OnClick!();
        stage.View.Slots[(int)second - 1].Children[0].OnClick!();
        stage.Run.Play(0.2f);
        Assert.Equal(3, stage.Mp);
        Assert.Equal(1, Enumerable.Range(1, 5).Count(id => stage.Skill((uint)id).IsActive));
    }

    [Fact]
    public void A_running_skill_asks_before_it_is_raised()
    {
        using var stage = new PlayerStage();
        stage.Learn(1);
        stage.Run.Screen.Tap("Fatal Assault");
        stage.Run.Play(0.2f);

        stage.Run.Screen.Tap("Buy Fatal Assault");
        stage.Run.Play(0.3f);
        stage.Run.Screen.Tap("OK");
        stage.Run.Play(0.5f);
        Assert.Equal((false, 2u), (stage.Skill(1).IsActive, stage.SkillLevel(1)));
        Assert.Equal(0, stage.Run.Rules.Moment.BashDmgSkillEffect);
    }

    [Fact]
    public void A_gift_starts_skills_that_nobody_has_learned_and_two_blades_end_together()
    {
        using var stage = new PlayerStage();
        for (var gift = 0; gift < 2; gift++)
        {
            stage.Run.Send(new MimicRunner.MimicStartupActiveSkillMsg([2, 3, 4, 5, 99]));
            stage.Run.Play(0.2f);
        }
        Assert.True(stage.Skill(4).IsActive && stage.Skill(5).IsActive);
        Assert.Equal(2, Blades());
        LargeNumber[] Effects()
        {
            var now = stage.Run.Rules.Moment;
            return [now.AllGoldSkillEffect, now.TapDmgSkillEffect, now.AllADSpeedSkillEffect];
        }
        Assert.True(Effects().All(effect => effect > 1) && stage.Run.Rules.Moment.MirrorBladeDamageActiveSkill > 1);

        stage.Run.Send(new PlayerInfoUIRunner.CancelAllActiveSkillMessage());
        stage.Run.Step(2);
        Assert.Equal(0, Blades());
        Assert.All(Effects(), effect => Assert.Equal(0, effect));

        int Blades() => stage.Run.Read(world => world.Entities
            .ToList<InGameBattleRunner.MiirrorBladeTimerState, float>(blade => blade.Time).Count);
    }

    [Fact]
    public void What_a_skill_promises_is_what_it_brings()
    {
        using var stage = new PlayerStage();
        stage.Gold = 1e12;
        var atFirst = Worth();
        stage.Level = 100; // taps count for more now, and the friends for less
        var promised = Worth();
        Assert.NotEqual(atFirst, promised);
        stage.Run.Send(new PlayerInfoUIRunner.OnActiveSkillUpClickMessage(4));
        stage.Run.Play(0.5f);
        Assert.Equal(1u, stage.SkillLevel(4));
        Assert.Equal(promised, Worth().Split(" → ")[0]);

        string Worth() => stage.View.All().OfType<PlayerActiveSkillUI>().ElementAt(3).All().OfType<WorthUI>().Single()
            .Children.OfType<Label>().Single().Text;
    }

    static int Price(int skill, int level = 1) => MasterData.ActiveSkillLevel.GetAll()
        .First(row => row.SkillId == skill && row.SkillLevel == level).Mp;
}
