using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What adventurers do for all others.</summary>
public static partial class Adviser
{
    /// <summary>Of the gold at hand. What it buys delays nothing else.</summary>
    const double SmallChange = 0.01;

    /// <summary>
    /// Levels open skills that help everybody. Whoever spends all on the strongest would never see them, though after
    /// some journeys they cost next to nothing.
    /// </summary>
    static Advice OpenSkills(GuildStanding guild)
    {
        var seats = guild.Seats.Where(seat => seat.State == SeatState.Fights).ToArray();
        var steps =
            from place in Enumerable.Range(0, seats.Length)
            from step in MasterData.PartySlotSkillLevels.GetAll()
            where step.ConditionLevel > seats[place].Level
                && seats[place].Adventurer.GetMaybePassiveSkill(step.AdventurerPassiveSkillIndex).TryGet(out _)
            orderby seats[place].PriceUpTo(step.ConditionLevel, guild.Rules)
            select (place, step.ConditionLevel);
        var (change, count, first) = (guild.Gold * SmallChange, 0, default(Seat));
        foreach (var (place, level) in steps.ToArray())
        {
            change -= seats[place].PriceUpTo(level, guild.Rules);
            if (change < 0)
                break;
            if (count++ == 0)
                first = seats[place];
            seats[place] = seats[place] with { Level = level };
        }
        if (count == 0)
            return default;
        var then = WithFighters(guild, seats);
        // Only what the skills do: a level more or less is nothing to the party.
        return new(
            AdviceKind.OpenSkills, (double)(Damage(seats, then) / Damage(seats, guild)), count, (int)first.Slot.Id,
            first.Name);
    }

    /// <summary>With these in the fight: what each of them can do helps all others.</summary>
    static GuildStanding WithFighters(GuildStanding guild, IEnumerable<Seat> fighters) => guild with
    {
        Rules = guild.Rules.WithParty(fighters.Select(seat => seat.Fighter), guild.Dungeon.Id),
    };
}
