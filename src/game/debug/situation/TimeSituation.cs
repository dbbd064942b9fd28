using System.Globalization;

namespace OSTREL.DEBUG;

/// <summary>Moves the time of the whole guild. The party plays on meanwhile, as if the player had been away.</summary>
public sealed class TimeSituation
{
    const string Category = "103_Time";

    [Row(Category, 0, "Time of the server")]
    public string Time
    {
        get => field.Length > 0 ? field : GameTimer.ToISOFormat(GameTimer.Now);
        set;
    } = "";

    [Row(Category, 1, "Set the time")]
    public void SetTime()
    {
        if (DateTime.TryParse(
            Time, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal,
            out var moment))
            MoveTo(moment);
        else
            DebugConsole.Tell("That is no time.");
    }

    [Row(Category, 2, "The real time")] public void SetRealTime() => MoveTo(DateTime.UtcNow);
    [Row(Category, 3, "An hour later")] public void AddHour() => MoveTo(GameTimer.Now.AddHours(1));
    [Row(Category, 4, "A day later")] public void AddDay() => MoveTo(GameTimer.Now.AddDays(1));

    void MoveTo(DateTime moment)
    {
        Time = "";
        ServerChange.Make(cancel => ApiList.SetServerTime(moment, cancel));
    }
}
