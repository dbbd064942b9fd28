using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>
/// Looks for the places in which a party gets on fastest. The strongest in the strongest slots is only a beginning: who
/// stands where also decides whose skills work, and those help everybody.
/// </summary>
static class BestParty
{
    /// <summary>They decide only where nobody who fights has an opinion, and are well placed when they come back.</summary>
    const double OfThoseWhoWait = 1e-9;

    /// <summary>By slot.</summary>
    public static Dictionary<int, uint> Find(Call call, UserDungeonData run)
    {
        var owned = Party.Slots(call, run.Id);
        var rules = Rules.Of(call, run, owned);
        var slots = owned
            .OrderByDescending(slot => slot.Enable).ThenByDescending(slot => SlotDps(rules, slot)).ToArray();
        var known = Party.Adventurers(call, run.Id).ToDictionary(member => member.UserAdventurerId);
        var strongest = AdventurerSorter.Sort(rules, Guild.All(call), SortType.dps, OrderBy.desc)
            .Select(adventurer => known.GetValueOrDefault(adventurer.Id) ?? new() { UserAdventurerData = adventurer })
            .OrderBy(member => member.StatusId is not null).Take(slots.Length);

        UserDungeonPartySlotData[][] parties =
        [
            slots, [.. slots.Zip(strongest, (slot, member) => slot with { UserDungeonAdventurer = member })],
        ];
        return parties.MaxBy(party => Improve(rules, party, run.Dungeon()))!
            .ToDictionary(slot => slot.SlotId, slot => slot.UserDungeonAdventurer!.UserAdventurerId);
    }

    /// <summary>Lets any two change places who do better so. Returns how strong the party is afterwards.</summary>
    static LargeNumber Improve(Rules rules, UserDungeonPartySlotData[] party, DungeonData dungeon)
    {
        var best = StrengthOf(rules, party, dungeon);
        for (var i = 0; i < party.Length; i++)
            for (var j = i + 1; j < party.Length; j++)
            {
                Swap(ref party[i], ref party[j]);
                var strength = StrengthOf(rules, party, dungeon);
                if (strength > best)
                    best = strength;
                else
                    Swap(ref party[i], ref party[j]);
            }
        return best;
    }

    static void Swap(ref UserDungeonPartySlotData one, ref UserDungeonPartySlotData other) => (one, other) = (
        one with { UserDungeonAdventurer = other.UserDungeonAdventurer },
        other with { UserDungeonAdventurer = one.UserDungeonAdventurer });

    static LargeNumber StrengthOf(Rules rules, UserDungeonPartySlotData[] party, DungeonData dungeon)
    {
        rules = rules.WithParty(Fighter.In(party), dungeon.Id);
        LargeNumber strength = 0;
        foreach (var slot in party)
            if (slot is { UserDungeonAdventurer: { StatusId: null, UserAdventurerData: { } fighter } })
                strength += (slot.Enable ? 1 : OfThoseWhoWait) * Pace.DamageOfSlot(
                    rules, MasterData.PartySlots.GetData((uint)slot.SlotId), LargeNumber.Parse(slot.Level),
                    fighter.Adventurer!, fighter.ProficiencyNum, dungeon.AttackIntervalAdjustCoefficient, isBoss: false)
                    // Among equals, whoever strikes slowly strikes hard, and that is what the player sees.
                    * (1 + 0.01 * fighter.Adventurer!.AttackInterval);
        return strength;
    }

    static LargeNumber SlotDps(Rules rules, UserDungeonPartySlotData slot)
    {
        var place = MasterData.PartySlots.GetData((uint)slot.SlotId);
        return rules.SlotDPS(
            LargeNumber.Parse(place.GoldCost), LargeNumber.Parse(slot.Level), MasterData.PartySlots.GetOrder(place),
            place.DPSMultiplier);
    }
}
