using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>
/// What one press for everybody buys: the same gold for each of them, so that all count in the fight, and only leaps.
/// Whoever looks for the best levels himself can do more with it.
/// </summary>
/// <param name="Members">With their new levels.</param>
/// <param name="Leaping">How many of them leap.</param>
/// <param name="Levels">All that are bought.</param>
/// <param name="Price">Where the gold lasts for nobody, that of the next leap.</param>
/// <param name="Gain">What the party tab shows more after it.</param>
public readonly record struct Together(
    Seat[] Members, int Leaping, LargeNumber Levels, LargeNumber Price, LargeNumber Gain)
{
    /// <summary>Of the gold at hand. The rest is for what the player chooses himself.</summary>
    const double SharedPart = 0.9;

    /// <summary>Of the gold at hand.</summary>
    const double MostForFriend = 0.5;

    /// <param name="seats">
    /// The gold for a friend who comes first is not touched, unless it is most of all, or no leap can be had without
    /// it: then the player chooses.
    /// </param>
    public static Together Of(Rules rules, uint dungeon, IReadOnlyCollection<Seat> seats, LargeNumber gold)
    {
        var now = seats.Where(seat => seat.IsInParty).ToArray();
        // There is nobody while the party begins anew.
        if (now.Length == 0)
            return default(Together) with { Members = now };
        var saved = seats.Where(seat => seat.ComesFirst(gold * MostForFriend, rules))
            .Aggregate((LargeNumber)0, (sum, seat) => sum + seat.PriceFor(rules));
        var then = Share(rules, dungeon, now, Rules.Budget(gold - saved, SharedPart));
        if (LevelsSince(now, then) == 0)
        {
            var next = NextLeap(rules, dungeon, now, now, gold);
            if (next.Price == 0)
                return new(now, Leaping: 0, Levels: 0, LeapsOf(rules, now).Min(leap => leap.Price), Gain: 0);
            then[next.Place] = next.Raised;
        }
        return new(
            then, now.Zip(then).Count(seat => seat.First.Level < seat.Second.Level), LevelsSince(now, then),
            PriceOf(rules, now, then), PartyGain.Of(rules, dungeon, now, then));
    }

    /// <summary>
    /// Everybody gets the same, as far as a skill or a leap can be had for it. What is left goes to whoever has got
    /// least so far.
    /// </summary>
    static Seat[] Share(Rules rules, uint dungeon, Seat[] now, LargeNumber budget)
    {
        var each = budget / now.Length;
        var then = now.Select(seat => seat.NextLeap(each, rules) is var leap && leap.Price <= each ? leap.Raised : seat)
            .ToArray();
        var rest = budget - PriceOf(rules, now, then);
        while (NextLeap(rules, dungeon, now, then, rest) is var next && next.Price > 0)
            (then[next.Place], rest) = (next.Raised, rest - next.Price);
        return then;
    }

    /// <summary>
    /// Of those who have got least, whoever makes most of his: otherwise a single row would be the better purchase.
    /// Nothing where the gold lasts for none.
    /// </summary>
    static (LargeNumber Price, int Place, Seat Raised) NextLeap(
        Rules rules, uint dungeon, Seat[] now, Seat[] then, LargeNumber gold) => LeapsOf(rules, then)
        .Where(leap => leap.Price <= gold)
        .OrderBy(leap => now[leap.Place].PriceUpTo(then[leap.Place].Level, rules))
        .ThenByDescending(leap => PartyGain.Of(rules, dungeon, then, then[leap.Place], leap.Raised) / leap.Price)
        .FirstOrDefault();

    /// <summary>Where nobody can rise any more, no gold pays for it.</summary>
    static IEnumerable<(LargeNumber Price, int Place, Seat Raised)> LeapsOf(Rules rules, Seat[] seats) => seats
        .Select((seat, place) => (Leap: seat.NextLeap(gold: 0, rules), Place: place))
        .Where(way => way.Leap.Raised.Level > seats[way.Place].Level)
        .Select(way => (way.Leap.Price, way.Place, way.Leap.Raised))
        .DefaultIfEmpty((LargeNumber.NaN, 0, default));

    static LargeNumber PriceOf(Rules rules, Seat[] now, Seat[] then) => now
        .Zip(then, (seat, raised) => seat.PriceUpTo(raised.Level, rules)).Aggregate((sum, price) => sum + price);

    static LargeNumber LevelsSince(Seat[] now, Seat[] then) =>
        now.Zip(then, (seat, raised) => raised.Level - seat.Level).Aggregate((sum, levels) => sum + levels);
}
