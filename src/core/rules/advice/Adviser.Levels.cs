using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>Whose levels the gold should buy.</summary>
public static partial class Adviser
{
    /// <summary>Of the party's damage. Less is cheap, and nobody would notice.</summary>
    const double Felt = 0.006;

    /// <summary>More than that is worth the whole gold for one.</summary>
    const double NearlyAsMuch = 2.2;

    /// <summary>
    /// Whose next press brings most for its price, as everybody can read on the buttons. Nobody where none is felt.
    /// </summary>
    static Seat BestPress(GuildStanding guild)
    {
        var least = Strikes(Members(guild), guild) * Felt;
        return (
            from seat in guild.Seats
            where seat.State is SeatState.Fights or SeatState.IsForSale
            let press = seat.PressFor(guild)
            where press.Price <= guild.Gold && press.Gain > 0 && Promise(guild, seat) >= least
            orderby press.Gain / press.Price descending
            select seat).FirstOrDefault();
    }

    /// <summary>Too little to speak of, but gold has no better use.</summary>
    static Advice SmallBuy(GuildStanding guild) => BestPress(guild) is { Slot: { } slot } seat
        ? new(AdviceKind.RaiseLevels, Gain: 1, Slot: (int)slot.Id, Name: seat.Name)
        : default;

    /// <summary>
    /// What half of the gold could make of him. A single press does little for whoever has been left behind, and he
    /// would never catch up.
    /// </summary>
    static LargeNumber Promise(GuildStanding guild, Seat seat) => seat.State == SeatState.IsForSale
        ? seat.StrikeFor(guild)
        : seat.RaisedBy(guild.Gold * 0.5, guild.Rules).StrikeFor(guild) - seat.StrikeFor(guild);

    /// <summary>
    /// Levels grow dearer so fast that half the gold mostly does nearly as much for one as all of it. The rest raises
    /// others.
    /// </summary>
    /// <param name="best">For whom; without anybody whoever makes most of all the gold.</param>
    /// <returns>Also how many times as strong all of it can make the party.</returns>
    static (Advice Advice, double Worth) Spread(GuildStanding guild, Seat best)
    {
        var worth = Raise(guild, Members(guild), guild.Gold);
        var slot = (int)(best.Slot?.Id ?? (uint)worth.Slot);
        var seats = Members(guild).Where(seat => seat.Slot.Id == slot).ToArray();
        var (half, all) = (Raise(guild, seats, guild.Gold * 0.5), Raise(guild, seats, guild.Gold));
        return (half.Slot > 0 && half.Gain * NearlyAsMuch >= all.Gain ? half : all, worth.Gain);
    }

    /// <summary>All the gold goes to whoever makes most of it.</summary>
    static Advice Raise(GuildStanding guild, IEnumerable<Seat> seats, LargeNumber gold)
    {
        var (most, from, to) = ((LargeNumber)0, default(Seat), default(Seat));
        foreach (var seat in seats.Where(seat => seat.State != SeatState.Struck))
            if (seat.RaisedBy(gold, guild.Rules) is var raised
                && raised.StrikeFor(guild) - seat.StrikeFor(guild) is var more && more > most)
                (most, from, to) = (more, seat, raised);
        return RaiseTo(from, to, most, guild);
    }

    /// <summary>As many levels as the player was promised, while the gold lasts for them.</summary>
    static Advice RaiseChosen(GuildStanding guild)
    {
        var seat = Members(guild).FirstOrDefault(seat => seat.Slot.Id == guild.Chosen.Slot);
        if (seat.Slot is null || seat.State == SeatState.Struck)
            return default;
        var level = LargeNumber.Min(seat.RaisedBy(guild.Gold, guild.Rules).Level, seat.Level + guild.Chosen.Count);
        var raised = seat with { Level = level };
        return RaiseTo(seat, raised, raised.StrikeFor(guild) - seat.StrikeFor(guild), guild);
    }

    static Advice RaiseTo(Seat seat, Seat raised, LargeNumber more, GuildStanding guild) => new(
        AdviceKind.RaiseLevels, Gain(Strikes(Members(guild), guild), more), raised.Level - seat.Level,
        (int)(seat.Slot?.Id ?? 0), seat.Name ?? "");
}
