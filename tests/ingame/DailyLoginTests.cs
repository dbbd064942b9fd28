using System.Globalization;
using OSTREL.InGame;

namespace Tests;

public class DailyLoginTests
{
    [Theory]
    [InlineData("2027-01-05T01:00Z", "2027-01-05T19:00Z")] // ten in the morning in Tokyo
    [InlineData("2027-01-05T16:00Z", "2027-01-06T19:00Z")] // one at night: a new date, so the day after counts
    public void The_day_turns_over_at_four_in_the_morning(string now, string expected)
    {
        static DateTimeOffset At(string time) => DateTimeOffset.Parse(time, CultureInfo.InvariantCulture);
        GameContext.Current = new();
        GameContext.Current.Set<TimeProvider>(new Clock(At(now)));
        MasterData.GameIntSetting.Add(new() { Label = "DAILY_RESET_HOUR", Param = 4 });
        Assert.Equal(At(expected).UtcDateTime, DailyLoginRunner.GetNextDailyResetHour());
    }
}
