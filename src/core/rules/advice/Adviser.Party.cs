using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What makes the party stronger. All that it deals is per second.</summary>
public static partial class Adviser
{
    /// <param name="party">What the party deals.</param>
    static double BossNeeds(GuildStanding guild, LargeNumber party) => guild.BossHp > 0 && party > 0
        ? (double)(guild.BossHp / (party * Pace.BossSeconds))
        : 0;

    /// <summary>
    /// The best of the things that gold does for the fight, with what the rest of the gold can do after it.
    /// Whoever joins grows with all later gold too, so levels go first only where they are clearly better.
    /// </summary>
    static Advice BestPurchase(GuildStanding guild, LargeNumber party)
    {
        var (friends, newcomer, levels) = (
            Join(guild, party, SeatState.Waits), Join(guild, party, SeatState.IsForSale),
            Raise(guild, party, [], guild.Gold));
        var people = newcomer.Gain > friends.Gain ? newcomer : friends;
        if (RaiseMaster(guild, party) is var own && own.Gain > levels.Gain)
            levels = own;
        return levels.Gain > people.Gain * ClearlyBetter ? levels : people;
    }

    /// <summary>As many as the gold lasts for, the cheapest first.</summary>
    static Advice Join(GuildStanding guild, LargeNumber party, SeatState state)
    {
        var (gold, joining) = (guild.Gold, new List<Seat>());
        foreach (var seat in guild.Seats)
            if (seat.State == state && seat.PriceFor(guild) <= gold)
            {
                gold -= seat.PriceFor(guild);
                joining.Add(seat);
            }
        if (joining.Count == 0)
            return default;
        return new(
            state == SeatState.Waits ? AdviceKind.CallFriends : AdviceKind.OpenPlace,
            Raise(guild, party, joining, gold).Gain, joining.Count, (int)joining[0].Slot.Id, joining[0].Name);
    }

    /// <summary>All the gold goes to whoever makes most of it.</summary>
    static Advice Raise(GuildStanding guild, LargeNumber party, List<Seat> joining, LargeNumber gold)
    {
        var (most, best) = ((LargeNumber)0, default(Seat));
        foreach (var seat in guild.Seats.Where(seat => seat.State == SeatState.Fights).Concat(joining))
            if (seat.RaisedBy(gold, guild.Rules).DamageFor(guild) - seat.DamageFor(guild) is var more && more > most)
                (most, best) = (more, seat);
        return new(
            AdviceKind.RaiseLevels, Gain(party, most + Damage(joining, guild)), Slot: (int)(best.Slot?.Id ?? 0),
            Name: best.Name ?? "");
    }

    static Advice Cure(GuildStanding guild, LargeNumber party)
    {
        var struck = guild.Seats.Where(seat => seat.State == SeatState.Struck).ToArray();
        return new(AdviceKind.Cure, Gain(party, Damage(struck, guild)), struck.Length);
    }

    /// <summary>How many times as strong the party is with so much more. Nothing cannot be multiplied.</summary>
    static double Gain(LargeNumber party, LargeNumber more) =>
        party > 0 ? (double)((party + more) / party) : more > 0 ? double.PositiveInfinity : 0;

    static LargeNumber Damage(IEnumerable<Seat> seats, GuildStanding guild) =>
        seats.Aggregate((LargeNumber)0, (sum, seat) => sum + seat.DamageFor(guild));
}
