using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

public class RuleTests
{
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(11, 11)]
    [InlineData(0.000001, 0.00001)]
    [InlineData(1.0000001, 1.00001)]
    [InlineData(999999.5, 1000000)]
    [InlineData(123456789, 123457000)]
    public void Factors_are_rounded_up_to_six_figures(double value, double expected) =>
        Assert.Equal(expected, (double)Rules.RoundMultiplier(value), 1e-12);

    // Buy count, gold, slot level, and the levels that are bought; skills are gained at 1 and 5.
    [Theory]
    [InlineData(1, 0, 1, 1)]
    [InlineData(10, 400, 1, 3)] // as many as the gold pays for
    [InlineData(10, 0, 1, 1)] // the price of one shows what is missing
    [InlineData(-1, 400, 1, 4)] // on to the next skill, though it costs more
    [InlineData(-1, 5000, 1, 4)] // and no further
    [InlineData(-1, 300, 5, 1)] // no skill left to gain, and too little gold for the jump
    [InlineData(-1, 5000, 5, 3)]
    [InlineData(100, 1e9, 7, 13)] // never beyond the last level
    [InlineData(10, 1e9, 20, 0)]
    public void Slot_levels_are_bought(int count, double gold, int level, int expected)
    {
        new SmallGame().Skill("all_gold").Adventurer(1, (1.1, 0), (1.1, 0));
        var adventurer = PlayerData.UserAdventurer.GetData(1);

        var (price, levels) = new Rules().SlotMultipleLevelUpCost(
            gold, count, 100, level, maxLevel: 20, jump: 8,
            adventurer.Adventurer! with { UserMaxPassiveSkillNum = new() { MaxPassiveSkillNum = 2 } });

        Assert.Equal(expected, (int)levels);
        Assert.Equal(expected == 0, price == 0);
    }

    [Fact]
    public void Relics_count_once_however_often_they_are_taken_over()
    {
        var rules = new SmallGame().Relic("all_gold", 4, 0.5, bonus: 2).TakeEffect();
        var relic = PlayerData.UserLegacyItems.FirstData;

        rules = rules.WithRelics(0, [relic with { Level = 6 }]);
        Assert.Equal((4, 12), (rules.AllGold(), rules.AllLegacyItemBonus));

        rules = rules.WithRelics(0, []);
        Assert.Equal((1, 0), (rules.AllGold(), rules.AllLegacyItemBonus));
    }

    [Fact]
    public void Relic_points_buy_levels_in_their_order_as_long_as_they_last()
    {
        Assert.Equal([1, 3, 6, 11, 19, 30, 46],
            Enumerable.Range(0, 7).Select(owned => (int)CalculateAP.GetDiscoverNextApCost(owned)));
        Assert.Equal((16, 3), CalculateAP.GetAPMultipleUpgradeCost(0.7f, 2.5f, 1, -1, 30));
        Assert.Equal((0, 0), CalculateAP.GetAPMultipleUpgradeCost(0.7f, 2.5f, 1, -1, 0));
    }

    [Theory]
    [InlineData(1, 0, 1, 2)]
    [InlineData(100, 0, 50, 95)]
    [InlineData(100, 60, 99, 100)] // nobody is paid for turning round
    public void A_new_run_starts_behind_a_wall(int deepest, uint keys, int expected, int nextReturn)
    {
        GameContext.Current = new();
        MasterData.ReturnStageData.AddData(new() { Id = 1, ConditionMaxStage = 1000, ReturnFactor = 0.5f });

        Assert.Equal(expected, new Rules().PrestigeStartRoom(deepest, keys));
        Assert.Equal(nextReturn, PrestigeInfoData.CalculateNextReturnRoom(deepest, expected));
    }

    [Theory]
    [InlineData("bash_chance", 0.05, false, false, "+5%")]
    [InlineData("bash_chance", 15, false, false, "+1.50K%")]
    [InlineData("all_damage", 2.5, false, false, "x2.5")]
    [InlineData("all_damage", 1234567, false, false, "x1.23M")]
    [InlineData("tap_damage_from_adventurers", 0.5, false, false, "+50%")]
    [InlineData("tap_damage_from_adventurers", 0.5, true, false, "x0.5")]
    [InlineData("all_adventurers_speed", 1.25, false, true, "x1.25")]
    [InlineData("mp_regen", 1.15, true, false, "x1.15MP/min")]
    [InlineData("nothing", 1, false, false, "")]
    public void Effects_are_written_as_players_read_them(
        string effect, double value, bool isBoard, bool isActiveSkill, string expected) =>
        Assert.Equal(expected, SkillEffect.GetEffectFormatValue(effect, value, isBoard, false, isActiveSkill));

    /// <summary>A quarter of a point a minute says nothing to anybody.</summary>
    [Theory]
    [InlineData("mp_regen", 0.228, "+0.23 a minute")]
    [InlineData("mp_regen", 0.075, "+0.075 a minute")]
    [InlineData("mp_regen", 1.043, "+1 a minute")]
    [InlineData("mp_regen", 3, "+3 a minute")]
    [InlineData("splash_count", 0.992, "+0.99")]
    [InlineData("all_damage", 1.2512, "×1.25")]
    [InlineData("max_mp_cap", 8.4, "+8")]
    [InlineData("monster_hp", 0.05, "−5%")]
    public void Small_effects_are_told_in_numbers_that_one_can_value(string effect, double value, string expected)
    {
        GameContext.Current = TestContext.Create();
        MasterContent.Load();
        Assert.Equal(expected, EffectText.Of(SkillEffect.ConvertTypeFormString(effect), value));
    }

    [Theory]
    [InlineData(0, "0s", 2)]
    [InlineData(59.9, "59s", 2)]
    [InlineData(60, "1m", 2)]
    [InlineData(61, "2m", 4)]
    [InlineData(3599, "60m", 120)]
    [InlineData(3601, "2h", 122)]
    public void A_status_shows_its_time_and_the_price_of_a_cure(double seconds, string time, double price)
    {
        var now = new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);
        GameContext.Current = new();
        GameContext.Current.Set<TimeProvider>(new Still(now));
        var status = new StatusEffect.State(
            StatusEffect.Kind.Incapacitate, now.UtcDateTime, now.UtcDateTime.AddSeconds(seconds), 1);

        Assert.Equal((time, price), (status.GetShortTimeString(), status.GetRecoveryCost(2)));
    }

    [Fact]
    public void Nobody_is_out_of_action_because_the_server_sets_the_clock_back()
    {
        var now = new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);
        GameContext.Current = new();
        GameContext.Current.Set<TimeProvider>(new Still(now));
        var healthy = StatusEffect.State.New();
        GameContext.Current.Set<TimeProvider>(new Still(now.AddSeconds(-1)));

        Assert.Equal((false, 0), (healthy.IsOn, healthy.GetCurrentDuration()));
    }

    /// <summary>By how many newcomers they can still introduce.</summary>
    [Fact]
    public void Adventurers_are_sorted_then_the_rarer_ones_come_first()
    {
        static UserAdventurerData Born(uint id, string rarity, int introductions) =>
            new() { Id = id, introductionNum = introductions, Adventurer = new() { Rarity = rarity } };

        GameContext.Current = new();
        var sorted = AdventurerSorter.Sort(
            new(), [Born(1, "rare", 2), Born(2, "epic", 2), Born(3, "rare", 1), Born(4, "rare", 2)],
            SortType.introduction_num, OrderBy.asc);

        Assert.Equal([2, 1, 4, 3], sorted.Select(adventurer => (int)adventurer.Id));
    }

    /// <summary>Rules are a value: whoever changes the party or the relics gets new ones.</summary>
    [Fact]
    public void Another_party_changes_nothing_for_the_first_and_inherits_nothing()
    {
        new SmallGame().Skill("all_gold").Adventurer(1, (2, 0)).Adventurer(1, (3, 0));
        var both = new Rules().WithParty(SmallGame.Party, dungeon: 0);
        var second = both.WithParty(SmallGame.Party.Skip(1), dungeon: 0);

        Assert.Equal((6, 3, 1), (both.AllGold(), second.AllGold(), second.WithParty([], dungeon: 0).AllGold()));
    }

    [Fact]
    public void What_a_dungeon_adds_for_its_favourites_helps_the_whole_party()
    {
        new SmallGame().Skill("all_gold").Adventurer(1, (2, 0)).Adventurer(1, (3, 0));
        MasterData.AdventurerDungeonEffectData.AddData(
            new() { ConditionType = "rarity", ConditionValue = "rare", DpsMultiplierIncrement = 0.5f });

        Assert.Equal(1, new Rules().WithParty(SmallGame.Party, dungeon: 0).DungeonDps);
    }

    sealed class Still(DateTimeOffset now) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => now;
    }
}
