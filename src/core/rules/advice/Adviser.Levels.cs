using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>Whose levels the gold should buy.</summary>
public static partial class Adviser
{
    /// <summary>
    /// One adventurer gets half the gold, unless all of it makes the party more than so many times as strong as half
    /// does.
    /// </summary>
    const double NearlyAsMuch = 2.2;

    /// <summary>
    /// Levels for everybody, as soon as one press buys them. Before that the next leap that gives most for its price.
    /// Where no single leap is felt, levels for one adventurer, for half the gold or for all of it.
    /// </summary>
    /// <returns>Also how many times as strong all the gold can make the party.</returns>
    static (Advice Advice, double Worth) RaiseLevels(GuildStanding guild)
    {
        if (guild.RaisesTogether)
        {
            var offer = LevelsForAll(guild, isSaving: true);
            // While the button for all may save for a leap, nobody is sent there.
            var everybody = offer.Price > guild.Gold ? default : RaiseEverybody(guild, offer);
            return (everybody, Math.Max(everybody.Gain, Raise(guild, Members(guild), guild.Gold).Gain));
        }
        if (BestLeap(guild) is { Gain: >= WorthSaying } leap)
            return (leap, Raise(guild, Members(guild), guild.Gold).Gain);
        var (half, all) = (Raise(guild, Members(guild), guild.Gold * 0.5), Raise(guild, Members(guild), guild.Gold));
        return (half.Slot > 0 && half.Gain * NearlyAsMuch >= all.Gain ? half : all, all.Gain);
    }

    /// <summary>What else the gold can do. Taps need the player; the party also fights alone.</summary>
    static Advice OtherWay(Advice first, Advice levels, Advice own) => first.Kind switch
    {
        _ when first.Gain < WorthSaying => default,
        AdviceKind.RaiseEverybody => own,
        AdviceKind.RaiseMaster or AdviceKind.CallFriends or AdviceKind.OpenPlace
            when levels.Kind == AdviceKind.RaiseEverybody => levels,
        _ => default,
    };

    static Advice RaiseEverybody(GuildStanding guild, Together together) => new(
        AdviceKind.RaiseEverybody, Gain(Strength(Members(guild), guild), together.Gain), together.Levels);

    /// <summary>What the button for everybody offers: levels, or the leap for which it keeps the gold.</summary>
    static Together LevelsForAll(GuildStanding guild, bool isSaving) =>
        Together.Of(guild.Rules, guild.Dungeon.Id, guild.Seats, guild.Gold)
            .OrNextLeap(guild.Rules, guild.Dungeon.Id, guild.Seats, guild.Gold, guild.Income, isSaving);

    /// <summary>The leap for which the button for everybody keeps the gold, if it does.</summary>
    static Advice SavedFor(GuildStanding guild)
    {
        var offer = LevelsForAll(guild, guild.SavesForLevels);
        if (offer.Leaping == 0 || offer.Price <= guild.Gold)
            return default;
        var (raised, seat) = offer.Members.Zip(Members(guild)).First(pair => pair.First.Level > pair.Second.Level);
        return RaiseTo(seat, raised, offer.Gain, guild) with { IsSoon = true };
    }

    static Advice BestLeap(GuildStanding guild)
    {
        var members = Members(guild).ToArray();
        var party = Strength(members, guild);
        return members.Where(seat => seat.State != SeatState.Struck)
            .Select(seat => (Seat: seat, Leap: seat.NextLeap(guild.Gold, guild.Rules)))
            .Where(way => way.Leap.Price <= guild.Gold && way.Leap.Raised.Level > way.Seat.Level)
            .Select(way => (way.Seat, way.Leap.Raised, way.Leap.Price,
                More: PartyGain.Of(guild.Rules, guild.Dungeon.Id, members, way.Seat, way.Leap.Raised)))
            .Where(way => Gain(party, way.More) >= WorthSaying)
            .OrderByDescending(way => way.More / way.Price)
            .Select(way => RaiseTo(way.Seat, way.Raised, way.More, guild)).FirstOrDefault();
    }

    /// <summary>All the gold goes to whoever makes most of it.</summary>
    static Advice Raise(GuildStanding guild, IEnumerable<Seat> party, LargeNumber gold)
    {
        var seats = party.ToArray();
        var (most, from, to) = ((LargeNumber)0, default(Seat), default(Seat));
        foreach (var seat in seats.Where(seat => seat.State != SeatState.Struck))
            if (seat.RaisedBy(gold, guild.Rules) is var raised
                && PartyGain.Of(guild.Rules, guild.Dungeon.Id, seats, seat, raised) is var more && more > most)
                (most, from, to) = (more, seat, raised);
        return RaiseTo(from, to, most, guild);
    }

    /// <summary>As many levels as the player was promised, while the gold lasts for them.</summary>
    static Advice RaiseChosen(GuildStanding guild)
    {
        var members = Members(guild).ToArray();
        var seat = Array.Find(members, seat => seat.Slot.Id == guild.Chosen.Slot);
        if (seat.Slot is null || seat.State == SeatState.Struck)
            return default;
        var level = LargeNumber.Min(seat.RaisedBy(guild.Gold, guild.Rules).Level, seat.Level + guild.Chosen.Count);
        var raised = seat with { Level = level };
        return RaiseTo(seat, raised, PartyGain.Of(guild.Rules, guild.Dungeon.Id, members, seat, raised), guild);
    }

    static Advice RaiseTo(Seat seat, Seat raised, LargeNumber more, GuildStanding guild) => new(
        AdviceKind.RaiseLevels, Gain(Strength(Members(guild), guild), more), raised.Level - seat.Level,
        (int)(seat.Slot?.Id ?? 0), seat.Name ?? "") { Level = raised.Level };
}
