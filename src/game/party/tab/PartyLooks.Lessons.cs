namespace OSTREL.InGame;

/// <summary>
/// Some levels teach a skill that helps the whole party, and the button promises what "Damage a second" rises by.
/// </summary>
sealed partial class PartyLooks
{
    /// <summary>
    /// By place. The whole party has to be weighed for them, so they last until the prices are counted anew.
    /// </summary>
    readonly (Rules Rules, LargeNumber From, LargeNumber To, LargeNumber Gain)[] lessons =
        new (Rules, LargeNumber, LargeNumber, LargeNumber)[view.Slots.Count];

    /// <summary>None where the press teaches nothing.</summary>
    LargeNumber? GainOfLesson(
        ReadOnlyWorld world, Rules rules, in InGamePartyRunner.SlotState slot, AdventurerData born, LargeNumber level)
    {
        if (!OpensSkill(born, slot.Level, level))
            return null;
        ref var known = ref lessons[slot.Order - 1];
        if (!ReferenceEquals(known.Rules, rules) || known.From != slot.Level || known.To != level)
            known = (rules, slot.Level, level, Weigh(world, rules, slot.Order, level));
        return known.Gain;
    }

    static LargeNumber Weigh(ReadOnlyWorld world, Rules rules, int order, LargeNumber level)
    {
        var party = GuildReader.SeatsOf(world).FindAll(seat => seat.IsInParty);
        return PartyGain.Of(
            rules, Run.DungeonOf(world), party,
            party.ConvertAll(seat => seat.Slot.Id == order ? seat with { Level = level } : seat));
    }
}
