using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>
/// What one press for everybody buys: the best that the rows of the party offer, then leaps for those who lie behind.
/// So no row brings more for less, and everybody counts in the fight.
/// </summary>
/// <param name="Members">With their new levels.</param>
/// <param name="Leaping">How many of the members rise.</param>
/// <param name="Levels">All that are bought.</param>
/// <param name="Price">Of all these levels. Where the gold lasts for none, that of the next leap.</param>
/// <param name="Gain">By how much the strength on the party tab rises.</param>
public readonly record struct Together(
    Seat[] Members, int Leaping, LargeNumber Levels, LargeNumber Price, LargeNumber Gain)
{
    /// <summary>
    /// One press spends at most this share of the gold. The rest is for what the player chooses himself.
    /// </summary>
    const double SharedPart = 0.9;

    /// <summary>The price of the next friend is kept back if it is at most this share of the gold.</summary>
    const double MostForFriend = 0.5;

    /// <summary>
    /// A row is bought as well if the best one brings at most so many times as much strength for each coin.
    /// </summary>
    const double Tolerance = 1.5;

    /// <summary>
    /// A single row that costs more than all these is bought instead if it brings so many times as much.
    /// </summary>
    const double ClearlyMore = 1.1;

    /// <summary>What makes the party stronger by less than this share is hardly felt. Nobody saves for it.</summary>
    const double Felt = 0.05;

    /// <summary>The gold waits for a leap for at most so many seconds.</summary>
    const int Patience = 60;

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
        var then = Raise(rules, dungeon, now, gold - saved);
        if (LevelsSince(now, then) == 0)
            then = Raise(rules, dungeon, now, gold);
        if (LevelsSince(now, then) == 0)
            return new(now, Leaping: 0, Levels: 0, LeapsOf(rules, now, gold: 0).Min(leap => leap.Price), Gain: 0);
        return new(
            then, now.Zip(then).Count(seat => seat.First.Level < seat.Second.Level), LevelsSince(now, then),
            PriceOf(rules, now, then), PartyGain.Of(rules, dungeon, now, then));
    }

    /// <summary>Whether anybody would save for this.</summary>
    public bool IsFelt(Rules rules) => IsFelt(Gain, StrengthOf(rules, Members));

    /// <summary>
    /// Whether the party feels the next friend. Nobody is strong at first, so he counts with the levels that the rest
    /// of the gold pays for.
    /// </summary>
    public static bool FeelsFriend(Rules rules, uint dungeon, IReadOnlyCollection<Seat> seats, LargeNumber gold)
    {
        var now = seats.Where(seat => seat.IsInParty).ToArray();
        return seats.Where(seat => seat.State == SeatState.IsForSale)
            .Select(friend => friend.RaisedBy(LargeNumber.Max(gold - friend.PriceFor(rules), 0), rules))
            .Any(friend => IsFelt(PartyGain.Of(rules, dungeon, now, [.. now, friend]), StrengthOf(rules, now)));
    }

    static bool IsFelt(LargeNumber gain, LargeNumber strength) => gain >= strength * Felt;

    /// <summary>This offer, or the next leap that the gold had better wait for.</summary>
    /// <param name="seats">As they are now.</param>
    /// <param name="income">Gold a second.</param>
    /// <param name="isSaving">
    /// The income goes up and down. Whoever saves already waits twice as long, or he would never get there.
    /// </param>
    public Together OrNextLeap(
        Rules rules, uint dungeon, IEnumerable<Seat> seats, LargeNumber gold, LargeNumber income, bool isSaving)
    {
        var now = seats.Where(seat => seat.IsInParty).ToArray();
        if (now.Length == 0)
            return this;
        var (offer, strength) = (this, StrengthOf(rules, now));
        var next = RowsOf(rules, dungeon, now, gold: 0)
            .Where(row => row.Leap.Price > gold && row.Leap.Price <= gold + income * Patience * (isSaving ? 2 : 1)
                && IsFelt(row.Gain, strength) && offer.PutsOff(row.Leap.Price, row.Gain, strength, gold))
            .OrderByDescending(row => row.Gain / row.Leap.Price).FirstOrDefault();
        return next.Gain == 0 ? this : Only(next.Leap, next.Gain, now);
    }

    /// <summary>The cheapest leap that is felt, however long its gold takes. Nobody leaps where none is.</summary>
    public static Together NextFelt(Rules rules, uint dungeon, IEnumerable<Seat> seats)
    {
        var now = seats.Where(seat => seat.IsInParty).ToArray();
        var strength = StrengthOf(rules, now);
        return RowsOf(rules, dungeon, now, gold: 0).Where(row => IsFelt(row.Gain, strength))
            .OrderBy(row => row.Leap.Price).Select(row => Only(row.Leap, row.Gain, now)).FirstOrDefault();
    }

    static Together Only(Leap leap, LargeNumber gain, Seat[] now)
    {
        var then = now.ToArray();
        then[leap.Place] = leap.Raised;
        return new(then, Leaping: 1, LevelsSince(now, then), leap.Price, gain);
    }

    static LargeNumber StrengthOf(Rules rules, Seat[] seats) =>
        seats.Aggregate((LargeNumber)0, (sum, seat) => sum + seat.StrengthFor(rules));

    /// <summary>
    /// Whether something else brings more for its gold, and comes later if this is bought before. A stronger party
    /// earns more, so that depends.
    /// </summary>
    bool PutsOff(LargeNumber price, LargeNumber gain, LargeNumber strength, LargeNumber gold) =>
        gain * Price > Gain * price && Price * strength > Gain * (price - gold);

    /// <summary>Whether another press raises the same friends to the same levels.</summary>
    public bool RaisesAs(Together other) => Members.Select(seat => (seat.Slot, seat.Level))
        .SequenceEqual(other.Members.Select(seat => (seat.Slot, seat.Level)));

    /// <summary>
    /// What brings most for its gold comes first, unless another row alone brings clearly more than all that is bought
    /// then.
    /// </summary>
    static Seat[] Raise(Rules rules, uint dungeon, Seat[] now, LargeNumber gold)
    {
        var budget = Rules.Budget(gold, SharedPart);
        var rows = RowsOf(rules, dungeon, now, gold).Where(row => row.Leap.Price <= gold)
            .OrderByDescending(row => row.Gain / row.Leap.Price).ToArray();
        var then = Raise(
            rules, now, rows.Where(row => row.Gain / row.Leap.Price * Tolerance >= rows[0].Gain / rows[0].Leap.Price)
                .Select(row => row.Leap), budget);
        var (gain, price) = (PartyGain.Of(rules, dungeon, now, then), PriceOf(rules, now, then));
        var more = rows.Where(row => row.Gain > gain * (row.Leap.Price > price ? ClearlyMore : 1)).ToArray();
        return more.Length > 0 ? Raise(rules, now, [more.MaxBy(row => row.Gain).Leap], budget) : then;
    }

    /// <summary>What is left goes to those whose next leap is cheapest: they have fallen behind.</summary>
    static Seat[] Raise(Rules rules, Seat[] now, IEnumerable<Leap> first, LargeNumber gold)
    {
        var then = now.ToArray();
        foreach (var (place, leap) in first.Index())
            if (place == 0 || leap.Price <= gold)
                Take(leap);
        while (LeapsOf(rules, then, gold: 0).MinBy(leap => leap.Price) is var next && next.Price <= gold)
            Take(next);
        return then;

        void Take(Leap leap) => (then[leap.Place], gold) = (leap.Raised, gold - leap.Price);
    }

    /// <summary>What the next leap of each row brings.</summary>
    static IEnumerable<(Leap Leap, LargeNumber Gain)> RowsOf(
        Rules rules, uint dungeon, Seat[] now, LargeNumber gold) => LeapsOf(rules, now, gold)
        .Select(leap => (leap, PartyGain.Of(rules, dungeon, now, now[leap.Place], leap.Raised)));

    /// <summary>The next leap of each row. Where nobody can rise any more, one that no gold pays for.</summary>
    static Leap[] LeapsOf(Rules rules, Seat[] seats, LargeNumber gold) =>
    [
        .. seats.Select((seat, place) => (Next: seat.NextLeap(gold, rules), Place: place))
            .Where(way => way.Next.Raised.Level > seats[way.Place].Level)
            .Select(way => new Leap(way.Next.Price, way.Place, way.Next.Raised))
            .DefaultIfEmpty(new(LargeNumber.NaN, 0, default)),
    ];

    readonly record struct Leap(LargeNumber Price, int Place, Seat Raised);

    static LargeNumber PriceOf(Rules rules, Seat[] now, Seat[] then) => now
        .Zip(then, (seat, raised) => seat.PriceUpTo(raised.Level, rules)).Aggregate((sum, price) => sum + price);

    static LargeNumber LevelsSince(Seat[] now, Seat[] then) =>
        now.Zip(then, (seat, raised) => raised.Level - seat.Level).Aggregate((sum, levels) => sum + levels);
}
