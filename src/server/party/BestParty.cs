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

    /// <summary>So many more are tried. Somebody weaker may know what helps all others.</summary>
    const int Reserves = 12;

    /// <summary>By slot.</summary>
    public static Dictionary<int, uint> Find(Call call, UserDungeonData run)
    {
        var owned = Party.Slots(call, run.Id);
        var rules = Rules.Of(call, run, owned);
        var slots = owned
            .OrderByDescending(slot => slot.Enable).ThenByDescending(slot => SlotDps(rules, slot)).ToArray();
        var known = Party.Adventurers(call, run.Id).ToDictionary(member => member.UserAdventurerId);
        UserDungeonAdventurerData[] strongest =
        [
            .. AdventurerSorter.Sort(rules, Guild.All(call), SortType.dps, OrderBy.desc)
                .Select(one => known.GetValueOrDefault(one.Id) ?? new() { UserAdventurerData = one })
                .OrderBy(member => member.StatusId is not null),
        ];
        UserDungeonPartySlotData[][] parties =
        [
            slots, [.. slots.Zip(strongest, (slot, member) => slot with { UserDungeonAdventurer = member })],
        ];
        return parties.Select(party => WithReserves(party, strongest))
            .MaxBy(party => Improve(rules, party, run.Dungeon()))!.Where(IsPlace)
            .ToDictionary(slot => slot.SlotId, slot => slot.UserDungeonAdventurer!.UserAdventurerId);
    }

    /// <summary>They sit on a bench behind the party, in slots that are none.</summary>
    static UserDungeonPartySlotData[] WithReserves(
        UserDungeonPartySlotData[] party, UserDungeonAdventurerData[] strongest)
    {
        var placed = party.Select(slot => slot.UserDungeonAdventurer?.UserAdventurerId).ToHashSet();
        return
        [
            .. party, .. strongest.Where(member => !placed.Contains(member.UserAdventurerId)).Take(Reserves)
                .Select(member => new UserDungeonPartySlotData { UserDungeonAdventurer = member }),
        ];
    }

    static bool IsPlace(UserDungeonPartySlotData slot) => slot.SlotId > 0;

    /// <summary>Lets any two change places who do better so. Returns how strong the party is afterwards.</summary>
    static LargeNumber Improve(Rules rules, UserDungeonPartySlotData[] party, DungeonData dungeon)
    {
        var best = StrengthOf(rules, party, dungeon);
        for (var i = 0; i < party.Length && IsPlace(party[i]); i++)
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
        foreach (var slot in party.Where(IsPlace))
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
