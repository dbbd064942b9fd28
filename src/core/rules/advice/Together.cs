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

    /// <summary>Of the gold at hand.</summary>
    const double MostForFriend = 0.5;

    /// <summary>
    /// How much more the levels of somebody count who stays weak beside the strongest. With less, a legend would get
    /// all the gold and fight alone; with more, the gold would buy too little.
    /// </summary>
    const double Patience = 0.45;

    /// <summary>The budget grows by so much at once. Between two of them the price stands still.</summary>
    const double Stride = 1.25;

    /// <summary>Of the budget. What is left buys nothing that anybody would feel.</summary>
    const double Enough = 0.9;

    /// <summary>Of the budget. For so little nobody is left behind, and his skills help the others.</summary>
    const double Trifle = 0.001;

    /// <summary>Smaller steps than one of so many would take too long to weigh, and nobody would see them.</summary>
    const int Portions = 60;

    const int JumpsAhead = 5;

    /// <param name="Strength">That he has then.</param>
    readonly record struct Step(
        int Place, LargeNumber Level, LargeNumber Strength, LargeNumber Price, LargeNumber Gain)
    {
        /// <summary>The strength that each coin brings.</summary>
        public LargeNumber Worth => Gain / Price;
    }

    /// <summary>
    /// Step by step the gold goes where it does most, and of two who are about as good for it to the weaker.
    /// </summary>
    /// <param name="seats">
    /// The gold for a friend who comes first is not touched, unless it is most of all, or no level can be had without
    /// it: then the player chooses.
    /// </param>
    public static Together Of(Rules rules, uint dungeon, IReadOnlyCollection<Seat> seats, LargeNumber gold)
    {
        var purse = gold;
        foreach (var newcomer in seats.Where(seat => seat.ComesFirst(gold * MostForFriend, rules)))
            gold -= newcomer.PriceFor(rules);
        var now = seats.Where(seat => seat.IsInParty).ToArray();
        var strengths = now.Select(seat => seat.StrengthFor(rules)).ToArray();
        var budget = BudgetFor(gold);
        var cheapest = now
            .SelectMany((seat, place) => StepsOf(rules, place, seat, strengths[place], budget / Portions))
            .Select(step => step.Price).DefaultIfEmpty().Min();
        // There are none to buy while the party begins anew, for nobody stands in it.
        if (cheapest > purse || cheapest <= 0)
            return new(now, Levels: 0, cheapest, Gain: 0);

        budget = LargeNumber.Max(cheapest, budget);
        var shared = Weighed(Share(rules, now, strengths, budget, first: default));
        // Pressing somebody's own button must not do more than this one.
        var best = now.Index()
            .SelectMany(place => new[] { place.Item.Level + Rules.Few, place.Item.NextLeap(gold, rules).Raised.Level }
                .Select(level => StepTo(rules, place.Index, place.Item, strengths[place.Index], level)))
            .Where(step => step.Price <= gold && step.Level <= rules.LastSlotLevel)
            .Select(step => step with
            {
                Gain = PartyGain.Of(
                    rules, dungeon, now, now[step.Place], now[step.Place] with { Level = step.Level }),
            })
            .DefaultIfEmpty()
            .MaxBy(step => step.Gain);
        return best.Gain > shared.Gain
            ? Weighed(Share(rules, now, strengths, LargeNumber.Max(budget, best.Price), best))
            : shared;

        // While the gold is shared, each counts for himself. The skills that come with it are for everybody.
        Together Weighed(Together press) =>
            press with { Gain = PartyGain.Of(rules, dungeon, now, press.Members) };
    }

    /// <param name="first">Is taken whatever it does for each coin, if it costs anything.</param>
    static Together Share(Rules rules, Seat[] now, LargeNumber[] before, LargeNumber budget, Step first)
    {
        var (then, strengths) = (now.ToArray(), before.ToArray());
        var steps = now.Select((seat, place) => StepsOf(rules, place, seat, strengths[place], budget / Portions))
            .ToArray();
        LargeNumber spent = 0;
        for (var step = first.Price > 0 ? first : Next(); step.Price > 0; step = Next())
        {
            (then[step.Place], strengths[step.Place]) = (then[step.Place] with { Level = step.Level }, step.Strength);
            steps[step.Place] = StepsOf(
                rules, step.Place, then[step.Place], step.Strength, budget / Portions);
            spent += step.Price;
        }
        for (var place = 0; place < then.Length; place++)
            if (then[place].Level == now[place].Level)
            {
                var raised = RaiseFor(budget * Trifle, now[place], rules);
                then[place] = raised;
                spent += raised.Level > now[place].Level ? now[place].PriceUpTo(raised.Level, rules) : 0;
            }
        return new(then, Sum(then.Zip(now, (after, seat) => after.Level - seat.Level)), spent, Gain: 0);

        Step Next()
        {
            if (spent >= budget * Enough)
                return default;
            var strongest = strengths.Aggregate((LargeNumber)0, LargeNumber.Max);
            return steps.SelectMany(ahead => ahead).Where(step => step.Price <= budget - spent)
                .DefaultIfEmpty()
                .MaxBy(step => step.Worth * LargeNumber.Pow(strongest / step.Strength, Patience));
        }
    }

    /// <summary>From skill to skill and from leap to leap, as far as the gold lasts.</summary>
    static Seat RaiseFor(LargeNumber gold, Seat seat, Rules rules)
    {
        while (seat.NextLeap(gold, rules) is var (price, raised) && price <= gold && raised.Level > seat.Level)
            (gold, seat) = (gold - price, raised);
        return seat;
    }

    static LargeNumber BudgetFor(LargeNumber gold) => gold <= 0
        ? 0
        : LargeNumber.Pow(Stride, Math.Floor(LargeNumber.Log10(gold * SharedPart) / Math.Log10(Stride)));

    /// <summary>
    /// What a portion pays for, but at least one level; or the whole way to one of the next jumps. A newcomer's first
    /// levels do little, and without a look beyond them nobody would ever begin with him.
    /// </summary>
    static Step[] StepsOf(Rules rules, int place, Seat seat, LargeNumber strength, LargeNumber portion)
    {
        var boosts = MasterData.PartySlotBoostData;
        var order = MasterData.PartySlots.GetOrder(seat.Slot);
        var next = LargeNumber.Max(seat.RaisedBy(portion, rules).Level, seat.Level + 1);
        return
        [
            .. from level in Jumps().Take(JumpsAhead).Prepend(next).Distinct()
            where level <= rules.LastSlotLevel
            select StepTo(rules, place, seat, strength, level),
        ];

        IEnumerable<LargeNumber> Jumps()
        {
            for (var jump = boosts.GetNextLevel(order, next - 1); jump is { } level;
                jump = boosts.GetNextLevel(order, level))
                yield return level;
        }
    }

    static Step StepTo(Rules rules, int place, Seat seat, LargeNumber strength, LargeNumber level)
    {
        var boosts = MasterData.PartySlotBoostData;
        var order = MasterData.PartySlots.GetOrder(seat.Slot);
        LargeNumber WorthOf(LargeNumber level) => level * boosts.GetBoost(order, level);
        var then = strength * WorthOf(level) / WorthOf(seat.Level);
        return new(place, level, then, seat.PriceUpTo(level, rules), then - strength);
    }

    static LargeNumber Sum(IEnumerable<LargeNumber> numbers) =>
        numbers.Aggregate((LargeNumber)0, (sum, number) => sum + number);
}
