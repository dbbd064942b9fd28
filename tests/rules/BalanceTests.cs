using Balance;

namespace Tests;

/// <summary>Plays the shipped tables. Who changes a number and breaks the first evening learns it here.</summary>
public class BalanceTests
{
    public BalanceTests()
    {
        GameContext.Current = new();
        MasterContent.Load();
    }

    [Fact]
    public void The_first_evening_keeps_its_rhythm()
    {
        var journey = new Journey(Player.All.Single(player => player.Name == "mixed"));

        journey.PlayDay(1, firstSessionMinutes: 60);

        double MinuteOf(string news) => journey.News.First(entry => entry.What == news).Minute;
        Assert.InRange(MinuteOf("lamp 6"), 10, 20);
        Assert.InRange(MinuteOf("home"), 15, 32);
        Assert.InRange(journey.Runs[0].ToRoom, 50, 64);
        Assert.InRange(journey.LongestStays[0], 0, 4);
        var quiet = journey.News.Where(news => news.Minute < 60).Select(news => news.Minute)
            .Prepend(0).Append(60).ToArray();
        Assert.All(quiet.Zip(quiet.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 0, 13));
    }

    /// <summary>Whoever was lucky has come home from deeper than his relics would let him.</summary>
    [Theory]
    [InlineData(22, 10, 64)]
    [InlineData(38, 20, 71)]
    public void The_gold_for_the_way_down_buys_a_party_that_can_fight(int points, int forHouse, int room)
    {
        var guild = new Guild(AdventurerType.Rarity.rare) { RelicPoints = points, SkillPoints = forHouse };
        guild.SpendPoints(floor: 2);
        guild.Gold = guild.Rules.StartGold(room);
        guild.Shop(incomeASecond: 0, taps: 0, patience: 0);
        Assert.InRange((double)(guild.Rules.EnemyHp(room, isBoss: false) / guild.MonsterDamage), 0, 5);
    }

    [Fact]
    public void A_night_away_is_a_present_and_no_replacement_for_playing()
    {
        var rules = new Rules();
        var night = IdleReward.Of(rules, TimeSpan.FromHours(8), 20, 24500, 1e9, 1e9);
        var minute = IdleReward.Of(rules, TimeSpan.FromMinutes(1), 20, 24500, 1e9, 1e9);
        var stuck = IdleReward.Of(rules, TimeSpan.FromHours(8), 20, 24500, 1e5, 1);

        Assert.Equal(30, night.Rooms);
        Assert.InRange(minute.Rooms, 5, 9);
        Assert.Equal((0, MasterData.GameIntSetting.GetDataByLabel("LOOP_BATTLE")), (stuck.Rooms, (int)stuck.Enemies));
        Assert.True(night.Gold > minute.Gold && minute.Gold > 0 && stuck.Gold > 0);

        var richer = IdleReward.Of(
            rules with { RelicValues = EffectValues.None.With(SkillEffectType.inactive_gold, 2) },
            TimeSpan.FromHours(8), 20, 24500, 1e9, 1e9);
        Assert.Equal(2 * night.Gold, richer.Gold);
    }
}
