using Dapper;
using OSTREL.Common;
using OSTREL.Database;
using OSTREL.InGame;

namespace Bench;

/// <summary>The long game: one journey after the other, and what is bought with what they bring.</summary>
public static class JourneyMeasurements
{
    const int Journeys = 10;

    /// <summary>
    /// Seven hours of a guild that looks after itself, and how deep that leads beside what the balance tool expects.
    /// </summary>
    [Measure("ten-journeys")]
    public static IEnumerable<Figure> TenJourneys()
    {
        var start = Stopwatch.GetTimestamp();
        using var trial = new JourneyTrial(seed: 1);
        var reached = Enumerable.Range(0, Journeys).Sum(_ => trial.Play().To);
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        var share = 100.0 * reached / trial.Forecast(Journeys).Sum();
        if (share is < 85 or > 115)
            throw new InvalidOperationException($"The guild gets {share:0} % as far as foreseen.");
        yield return new(seconds, "s");
        yield return new(share, "% of the forecast", "ten-journeys-rooms");
    }

    /// <summary>From the press on MAX until a relic of level 10,000 has 10,000 more.</summary>
    [Measure("relic-max-buy")]
    public static Figure RelicMaxBuy()
    {
        const int level = 10_000;
        using var town = new TownStage("ap = '1e60'", write: db => db.Execute(
            $"INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level) VALUES (1, 1, {level})"));
        Preferences.SetInt(InGameContents.BUYCOUNT_LEGACYITEMSHOP_KEY, BuyCountUI.Max);
        var relic = PlayerData.UserLegacyItems.FirstData.Id;
        var times = Enumerable.Range(0, 20).Select(_ =>
        {
            town.Run.Write(db => db.Execute($"UPDATE user_dungeon_legacy_item SET level = {level}"));
            town.Run.Write(db => db.Execute("UPDATE user_dungeon SET ap = '1e60'"));
            PlayerData.UserLegacyItems.UpdateLevel(PlayerData.UserLegacyItems.GetData(relic) with { Level = level });
            town.Run.Change((ref PlayerState player) => player.Ap = 1e60);
            var start = Stopwatch.GetTimestamp();
            town.Raise(relic);
            var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            return PlayerData.UserLegacyItems.GetData(relic).Level == 2 * level
                ? time
                : throw new InvalidOperationException("Not all levels were bought.");
        }).Order().ToArray();
        return new(times[times.Length / 2], "ms");
    }
}
