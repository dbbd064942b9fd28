using OSTREL.Generator;
using OSTREL.InGame;
using OSTREL.Server;

namespace Tests;

/// <summary>Ten thousand newcomers of each list, against the tables that the player is shown.</summary>
public sealed class NewcomerTests
{
    const int People = 10_000;

    [Theory]
    [InlineData(301)]
    [InlineData(302)]
    [InlineData(303)]
    public void Those_who_come_are_as_the_tables_say(uint list)
    {
        GameContext.Current = TestContext.Create();
        MasterContent.Load();
        var dice = new Random((int)list);
        var kind = MasterData.ItemBoxData.GetData(list);
        var drawn = ItemBoxes.Draw(kind, People, luck: 0, dice)
            .ToDictionary(find => find.Key.Id, find => (int)find.Value);
        var chances = MasterData.ItemBoxLotProbabilities.GetAll()
            .Where(row => row.LotGroup == kind.LotteryGroupId)
            .ToDictionary(row => row.RewardId, row => row.Probability);
        Assert.Equal(People, drawn.Values.Sum());
        Compare(drawn, chances);

        var rules = Json.ReadContent<GeneratorData.AdventureGenerationRule[]>("house/adventurer_generation_rules.json")
            .ToDictionary(rule => (rule.Rarity, rule.Race, rule.Job));
        var newcomers = new Newcomers();
        var born = drawn.SelectMany(same => Enumerable.Range(0, same.Value).Select(_ =>
            newcomers.Create((AdventurerType.Rarity)same.Key, dice))).ToArray();
        Compare(CountBy(born, one => (one.Race, one.Job)), rules.Keys.Select(key => (key.Race, key.Job)).Distinct()
            .ToDictionary(key => key, _ => 1.0));
        foreach (var same in born.GroupBy(one => (one.Rarity, one.Race, one.Job))
            .OrderByDescending(same => same.Count()).Take(5))
        {
            var rule = rules[same.Key];
            Compare(CountBy(same, one => one.Alignment), new()
            {
                ["good"] = rule.AlignmentGood, ["neutral"] = rule.AlignmentNutral, ["evil"] = rule.AlignmentEvil,
            });
            Assert.All(same, one => Assert.Equal(
                (rule.Dps, rule.Luck, rule.TrapSearch, rule.PassiveSkillId_1),
                (one.Dps, one.Luck, one.TrapSearch, one.UserPassiveSkills[0].SkillId)));
        }
    }

    /// <summary>
    /// Clothes say who somebody is, so of a dozen newcomers no two of one job may wear the same.
    /// Nor is the same told of any two of forty.
    /// </summary>
    [Fact]
    public void Nobody_is_taken_for_a_colleague()
    {
        GameContext.Current = TestContext.Create();
        MasterContent.Load();
        var (dice, newcomers) = (new Random(5), new Newcomers());
        for (var guild = 0; guild < 50; guild++)
        {
            var members = new List<AdventurerData>();
            for (var i = 0; i < 40; i++)
                members.Add(newcomers.Dress(newcomers.Create(AdventurerType.Rarity.rare, dice), members, dice));
            Assert.Distinct(members.Take(12).Select(one => (one.Job, Wardrobe.GearOf(one.HeadId), one.BodyColorId)));
            Assert.Distinct(members.Select(PersonalWords.StoryOf).SelectMany(story => story.Split('\n')));
        }
    }

    [Fact]
    public void Of_four_who_come_no_three_are_alike()
    {
        var (dice, newcomers) = (new Random(5), new Newcomers());
        for (var guild = 0; guild < 50; guild++)
        {
            var members = new List<AdventurerData>();
            for (var i = 0; i < 4; i++)
                members.Insert(0, newcomers.CreateUnlike(members, AdventurerType.Rarity.common, dice));
            Assert.InRange(members.CountBy(one => one.Race).Max(same => same.Value), 1, 2);
            Assert.InRange(members.CountBy(one => one.Job).Max(same => same.Value), 1, 2);
        }
    }

    static Dictionary<K, int> CountBy<K>(IEnumerable<AdventurerData> people, Func<AdventurerData, K> key)
        where K : notnull => people.CountBy(key).ToDictionary();

    /// <summary>Chance alone leads so far away from a share about once in a million draws.</summary>
    static void Compare<K>(Dictionary<K, int> counts, Dictionary<K, double> weights) where K : notnull
    {
        Assert.Empty(counts.Keys.Except(weights.Keys));
        double all = counts.Values.Sum(), sum = weights.Values.Sum();
        foreach (var (key, weight) in weights)
        {
            var share = weight / sum;
            var most = 5 * Math.Sqrt(all * share * (1 - share));
            Assert.InRange(counts.GetValueOrDefault(key) - all * share, -most, most);
        }
    }
}
