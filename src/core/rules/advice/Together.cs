using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What one press for everybody buys.</summary>
/// <param name="Members">With their new levels.</param>
/// <param name="Levels">All that are bought.</param>
/// <param name="Price">Where the gold lasts for nobody, that of the cheapest level.</param>
/// <param name="Gain">What the party tab shows more after it.</param>
public readonly record struct Together(Seat[] Members, LargeNumber Levels, LargeNumber Price, LargeNumber Gain)
{
    /// <summary>Of the gold at hand. The rest is for what the player chooses himself.</summary>
    const double SharedPart = 0.9;

    /// <summary>
    /// The weaker somebody is beside the strongest, the more his levels count; but nobody pays so many times as much.
    /// </summary>
    const double MostPatience = 1.25;

    /// <summary>
    /// Once half of it is spent, each further coin must do so much of what the others have done. So the press is as
    /// good a buy as any level of one alone.
    /// </summary>
    const double WellSpent = 0.7;

    const int JumpsAhead = 3;

    /// <summary>So much of it is shared out among all: nobody likes to see his first friend forgotten.</summary>
    const double EqualPart = 0.2;

    /// <summary>The gold is spent bit by bit, for each step changes who needs the next one.</summary>
    const int Portions = 40;

    /// <param name="Worth">The strength that each coin brings.</param>
    readonly record struct Step(int Place, LargeNumber Level, LargeNumber Strike, LargeNumber Price, LargeNumber Worth);

    /// <summary>
    /// Everybody gets a little. The rest goes where it does most, and of two who are nearly as good for it to the weaker.
    /// That is hardly ever the same one for long, for everybody gets dearer with his levels.
    /// </summary>
    /// <param name="seats">Whoever stands at the gate and can be paid comes first: his gold is not touched.</param>
    public static Together Of(Rules rules, IReadOnlyCollection<Seat> seats, LargeNumber gold)
    {
        foreach (var newcomer in seats.Where(seat => seat.State == SeatState.IsForSale))
            gold -= newcomer.PriceFor(rules) <= gold ? newcomer.PriceFor(rules) : 0;
        var now = seats.Where(seat => seat.State is SeatState.Fights or SeatState.Struck).ToArray();
        var (then, strikes) = (now.ToArray(), now.Select(seat => seat.StrikeFor(rules)).ToArray());
        var before = Sum(strikes);
        var cheapest = now.Where(seat => seat.Level < rules.LastSlotLevel)
            .Select(seat => seat.PriceUpTo(seat.Level + 1, rules)).DefaultIfEmpty().Min();
        var purse = cheapest <= gold ? LargeNumber.Max(gold * SharedPart, cheapest) : 0;
        var (left, portion) = (purse, purse / Portions);
        foreach (var (place, seat) in now.Index())
            if (seat.RaisedBy(purse * EqualPart / now.Length, rules) is var raised && raised.Level > seat.Level)
                Take(StepTo(rules, place, seat, strikes[place], raised.Level));
        while (Next() is { Worth: { } worth } step && worth > 0 && IsWellSpent(worth))
            Take(step);
        return new(
            then, Sum(then.Zip(now, (after, seat) => after.Level - seat.Level)), purse > 0 ? purse - left : cheapest,
            Sum(strikes) - before);

        void Take(Step step)
        {
            then[step.Place] = then[step.Place] with { Level = step.Level };
            strikes[step.Place] = step.Strike;
            left -= step.Price;
        }

        bool IsWellSpent(LargeNumber worth) =>
            left > purse / 2 || worth * (purse - left) >= (Sum(strikes) - before) * WellSpent;

        Step Next()
        {
            var strongest = strikes.Aggregate((LargeNumber)0, LargeNumber.Max);
            return Enumerable.Range(0, then.Length)
                .SelectMany(place => StepsOf(rules, place, then[place], strikes[place], portion))
                .Where(step => step.Price <= left)
                .OrderByDescending(step => step.Worth * LargeNumber.Min(strongest / strikes[step.Place], MostPatience))
                .FirstOrDefault();
        }
    }

    /// <summary>
    /// What a portion pays for, but at least one level; or the whole way to one of the next jumps. A newcomer's first
    /// levels do little, and without a look beyond them nobody would ever begin with him.
    /// </summary>
    static IEnumerable<Step> StepsOf(Rules rules, int place, Seat seat, LargeNumber strike, LargeNumber portion)
    {
        var boosts = MasterData.PartySlotBoostData;
        var order = MasterData.PartySlots.GetOrder(seat.Slot);
        var next = LargeNumber.Max(seat.RaisedBy(portion, rules).Level, seat.Level + 1);
        return
            from level in Jumps().Take(JumpsAhead).Prepend(next).Distinct()
            where level <= rules.LastSlotLevel
            select StepTo(rules, place, seat, strike, level);

        IEnumerable<LargeNumber> Jumps()
        {
            for (var jump = boosts.GetNextLevel(order, seat.Level); jump is { } level;
                jump = boosts.GetNextLevel(order, level))
                yield return level;
        }
    }

    static Step StepTo(Rules rules, int place, Seat seat, LargeNumber strike, LargeNumber level)
    {
        var boosts = MasterData.PartySlotBoostData;
        var order = MasterData.PartySlots.GetOrder(seat.Slot);
        LargeNumber WorthOf(LargeNumber level) => level * boosts.GetBoost(order, level);
        var then = strike * WorthOf(level) / WorthOf(seat.Level);
        var price = seat.PriceUpTo(level, rules);
        return new(place, level, then, price, (then - strike) / price);
    }

    static LargeNumber Sum(IEnumerable<LargeNumber> numbers) =>
        numbers.Aggregate((LargeNumber)0, (sum, number) => sum + number);
}
