using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>
/// What levels add to the damage above the party tab, with everybody on his feet. Some teach a skill, and mostly that
/// helps everybody: then the whole party has to be weighed.
/// </summary>
public static class PartyGain
{
    /// <param name="party">With the one who rises.</param>
    public static LargeNumber Of(Rules rules, uint dungeon, IReadOnlyCollection<Seat> party, Seat now, Seat then) =>
        rules.TeachesSkill(now.Adventurer, now.Level, then.Level)
            ? Of(rules, dungeon, party, [.. party.Select(seat => seat.Slot == now.Slot ? then : seat)])
            : then.StrengthFor(rules) - now.StrengthFor(rules);

    public static LargeNumber Of(
        Rules rules, uint dungeon, IReadOnlyCollection<Seat> now, IReadOnlyCollection<Seat> then) =>
        Shown(rules, dungeon, then) - Shown(rules, dungeon, now);

    static LargeNumber Shown(Rules rules, uint dungeon, IReadOnlyCollection<Seat> party)
    {
        var whole = rules.WithParty(party.Select(seat => seat.Fighter), dungeon);
        return party.Aggregate((LargeNumber)0, (sum, seat) => sum + LargeNumber.Ceiling(seat.StrengthFor(whole)));
    }
}
