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
        Assert.InRange(MinuteOf("home"), 18, 32);
        Assert.InRange(journey.Runs[0].ToRoom, 50, 64);
        Assert.InRange(journey.LongestStays[0], 0, 4);
        var quiet = journey.News.Where(news => news.Minute < 60).Select(news => news.Minute)
            .Prepend(0).Append(60).ToArray();
        Assert.All(quiet.Zip(quiet.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 0, 13));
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
