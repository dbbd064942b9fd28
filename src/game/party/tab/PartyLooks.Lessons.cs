namespace OSTREL.InGame;

/// <summary>
/// Some levels teach a skill that helps the whole party, and whoever comes may know one already. The button promises
/// what "Damage per second" rises by.
/// </summary>
sealed partial class PartyLooks
{
    /// <summary>
    /// By place. The whole party has to be weighed for them, so they last until the prices are counted anew.
    /// </summary>
    readonly (Rules Rules, LargeNumber From, LargeNumber To, LargeNumber Gain)[] lessons =
        new (Rules, LargeNumber, LargeNumber, LargeNumber)[view.Slots.Count];

    /// <param name="level">At which he fights then.</param>
    LargeNumber GainOfAll(in Moment now, in InGamePartyRunner.SlotState slot, LargeNumber level)
    {
        ref var known = ref lessons[slot.Order - 1];
        if (!ReferenceEquals(known.Rules, now.Rules) || known.From != slot.Level || known.To != level)
            known = (now.Rules, slot.Level, level, Weigh(now, slot.Order, level));
        return known.Gain;
    }

    static LargeNumber Weigh(in Moment now, int order, LargeNumber level)
    {
        var seats = GuildReader.SeatsOf(now.World);
        var party = seats.FindAll(seat => seat.IsInParty);
        // Of several places that nobody has yet, only the first has a guest.
        var friend = seats.FindAll(seat => seat.Slot.Id == order).ConvertAll(seat => seat with { Level = level });
        return PartyGain.Of(
            now.Rules, Run.DungeonOf(now.World), party, [.. party.Where(seat => seat.Slot.Id != order), .. friend]);
    }
}
