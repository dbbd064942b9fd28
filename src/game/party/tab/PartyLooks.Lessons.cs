namespace OSTREL.InGame;

/// <summary>
/// Some levels teach a skill that helps the whole party, and whoever comes may know one already. The button promises
/// what "Damage a second" rises by.
/// </summary>
sealed partial class PartyLooks
{
    /// <summary>
    /// By place. The whole party has to be weighed for them, so they last until the prices are counted anew.
    /// </summary>
    readonly (Rules Rules, LargeNumber From, LargeNumber To, LargeNumber Gain)[] lessons =
        new (Rules, LargeNumber, LargeNumber, LargeNumber)[view.Slots.Count];

    /// <param name="level">At which he fights then.</param>
    LargeNumber GainOfAll(ReadOnlyWorld world, Rules rules, in InGamePartyRunner.SlotState slot, LargeNumber level)
    {
        ref var known = ref lessons[slot.Order - 1];
        if (!ReferenceEquals(known.Rules, rules) || known.From != slot.Level || known.To != level)
            known = (rules, slot.Level, level, Weigh(world, rules, slot.Order, level));
        return known.Gain;
    }

    static LargeNumber Weigh(ReadOnlyWorld world, Rules rules, int order, LargeNumber level)
    {
        var seats = GuildReader.SeatsOf(world);
        var party = seats.FindAll(seat => seat.IsInParty);
        // Of several places that nobody has yet, only the first has a guest.
        var friend = seats.FindAll(seat => seat.Slot.Id == order).ConvertAll(seat => seat with { Level = level });
        return PartyGain.Of(
            rules, Run.DungeonOf(world), party, [.. party.Where(seat => seat.Slot.Id != order), .. friend]);
    }
}
