using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>
/// What one press for everybody buys: the same gold for each of them, so that all count in the fight. Whoever looks for
/// the best levels himself can do more with it.
/// </summary>
/// <param name="Members">With their new levels.</param>
/// <param name="Levels">All that are bought.</param>
/// <param name="Price">Where the gold lasts for nobody, that of the cheapest level.</param>
/// <param name="Gain">What the party tab shows more after it.</param>
public readonly record struct Together(Seat[] Members, LargeNumber Levels, LargeNumber Price, LargeNumber Gain)
{
    /// <summary>Of the gold at hand. The rest is for what the player chooses himself.</summary>
    const double SharedPart = 0.9;

    /// <summary>Of the gold at hand.</summary>
    const double MostForFriend = 0.5;

    /// <summary>The budget grows by so much at once. Between two of them the price stands still.</summary>
    const double Stride = 2;

    /// <param name="seats">
    /// The gold for a friend who comes first is not touched, unless it is most of all, or no level can be had without
    /// it: then the player chooses.
    /// </param>
    public static Together Of(Rules rules, uint dungeon, IReadOnlyCollection<Seat> seats, LargeNumber gold)
    {
        var now = seats.Where(seat => seat.IsInParty).ToArray();
        // There is nobody while the party begins anew.
        if (now.Length == 0)
            return new(now, Levels: 0, Price: 0, Gain: 0);
        var saved = seats.Where(seat => seat.ComesFirst(gold * MostForFriend, rules))
            .Aggregate((LargeNumber)0, (sum, seat) => sum + seat.PriceFor(rules));
        var then = Share(rules, now, BudgetFor(gold - saved));
        if (LevelsSince(now, then) == 0)
        {
            // All the gold for one leap does more than a part of it for a level.
            var next = CheapestLeap(rules, now) is var leap && leap.Price <= gold
                ? leap
                : Cheapest(rules, now, seat => seat with { Level = seat.Level + 1 });
            if (!(next.Price <= gold))
                return new(now, Levels: 0, next.Price, Gain: 0);
            then[next.Place] = next.Raised;
        }
        return new(
            then, LevelsSince(now, then), PriceOf(rules, now, then), PartyGain.Of(rules, dungeon, now, then));
    }

    /// <summary>
    /// Everybody gets the same, as far as a skill or a leap can be had for it. What is left goes to whoever is next at
    /// his.
    /// </summary>
    static Seat[] Share(Rules rules, Seat[] now, LargeNumber budget)
    {
        var each = budget / now.Length;
        var then = now.Select(seat => seat.NextLeap(each, rules) is var leap && leap.Price <= each ? leap.Raised : seat)
            .ToArray();
        var rest = budget - PriceOf(rules, now, then);
        while (CheapestLeap(rules, then) is var next && next.Price <= rest)
            (then[next.Place], rest) = (next.Raised, rest - next.Price);
        return then;
    }

    static (LargeNumber Price, int Place, Seat Raised) CheapestLeap(Rules rules, Seat[] seats) =>
        Cheapest(rules, seats, seat => seat.NextLeap(gold: 0, rules).Raised);

    /// <summary>Where nobody can rise any more, no gold pays for it.</summary>
    static (LargeNumber Price, int Place, Seat Raised) Cheapest(Rules rules, Seat[] seats, Func<Seat, Seat> raise) =>
        seats.Select((seat, place) => (Raised: raise(seat), Place: place))
            .Where(way => way.Raised.Level > seats[way.Place].Level)
            .Select(way => (seats[way.Place].PriceUpTo(way.Raised.Level, rules), way.Place, way.Raised))
            .DefaultIfEmpty((LargeNumber.NaN, 0, default)).MinBy(way => way.Item1);

    static LargeNumber PriceOf(Rules rules, Seat[] now, Seat[] then) => now
        .Zip(then, (seat, raised) => seat.PriceUpTo(raised.Level, rules)).Aggregate((sum, price) => sum + price);

    static LargeNumber LevelsSince(Seat[] now, Seat[] then) =>
        now.Zip(then, (seat, raised) => raised.Level - seat.Level).Aggregate((sum, levels) => sum + levels);

    static LargeNumber BudgetFor(LargeNumber gold) => gold <= 0
        ? 0
        : LargeNumber.Pow(Stride, Math.Floor(LargeNumber.Log10(gold * SharedPart) / Math.Log10(Stride)));
}
