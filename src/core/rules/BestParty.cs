using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>
/// Looks for the places in which a party gets on fastest. The strongest in the strongest slots is only a beginning: who
/// stands where also decides whose skills work, and those help everybody.
/// </summary>
public static class BestParty
{
    /// <summary>They decide only where nobody who fights has an opinion, and are well placed when they come back.</summary>
    const double OfThoseWhoWait = 1e-9;

    /// <summary>So many more are tried. Somebody weaker may know what helps all others.</summary>
    const int Reserves = 12;

    /// <summary>Whoever brings UT home makes room only for somebody with whom the party is so much stronger.</summary>
    const double WorthOfUt = 1.05;

    /// <param name="owned">The player's slots as they are, all with somebody in them.</param>
    /// <param name="people">Everybody who could stand there.</param>
    /// <returns>
    /// The same slots with the best that was found so far, once for each party that was weighed. So the game can weigh
    /// a few in every frame.
    /// </returns>
    public static IEnumerable<UserDungeonPartySlotData[]> Search(
        Rules rules, DungeonData dungeon, IEnumerable<UserDungeonPartySlotData> owned,
        IEnumerable<UserDungeonAdventurerData> people)
    {
        var slots = owned
            .OrderByDescending(slot => slot.Enable).ThenByDescending(slot => SlotDps(rules, slot)).ToArray();
        var known = people.ToDictionary(member => member.UserAdventurerId);
        UserDungeonAdventurerData[] strongest =
        [
            .. AdventurerSorter.Sort(
                rules, [.. known.Values.Select(member => member.UserAdventurerData!)], SortType.dps, OrderBy.desc)
                .Select(one => known[one.Id]).OrderBy(member => member.StatusId is not null),
        ];
        var (best, most) = (slots, (LargeNumber)(-1));
        foreach (var start in new[]
        {
            slots, [.. slots.Zip(strongest, (slot, member) => slot with { UserDungeonAdventurer = member })],
        })
            foreach (var (party, worth) in Improve(rules, WithReserves(start, strongest), dungeon))
            {
                if (worth > most)
                    (best, most) = ([.. party.Where(IsPlace)], worth);
                yield return best;
            }
    }

    /// <summary>What those who fight deal a second, with the skills that work in these places.</summary>
    public static LargeNumber DamageOf(Rules rules, DungeonData dungeon, UserDungeonPartySlotData[] party) =>
        Pace.DamageOfParty(rules.WithParty(Fighter.In(party), dungeon.Id), party, dungeon, isBoss: false);

    /// <summary>One strike of each, also of those who are out: what the party tab shows.</summary>
    public static LargeNumber StrikesOf(Rules rules, DungeonData dungeon, UserDungeonPartySlotData[] party)
    {
        var together = rules.WithParty(Fighter.In(party), dungeon.Id);
        LargeNumber strikes = 0;
        foreach (var slot in party)
            if (slot is { Enable: true, UserDungeonAdventurer.UserAdventurerData: { } fighter })
                strikes += Pace.StrikeOfSlot(
                    together, MasterData.PartySlots.GetData((uint)slot.SlotId), LargeNumberExtra.Parse(slot.Level),
                    fighter.Adventurer!, fighter.ProficiencyNum);
        return strikes;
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

    /// <summary>Lets any two change places who do better so, until nobody does.</summary>
    static IEnumerable<(UserDungeonPartySlotData[] Party, LargeNumber Worth)> Improve(
        Rules rules, UserDungeonPartySlotData[] party, DungeonData dungeon)
    {
        var best = WorthOf(rules, party, dungeon);
        yield return (party, best);
        for (var hasMoved = true; hasMoved;)
        {
            hasMoved = false;
            for (var i = 0; i < party.Length && IsPlace(party[i]); i++)
                for (var j = i + 1; j < party.Length; j++)
                {
                    Swap(ref party[i], ref party[j]);
                    var worth = WorthOf(rules, party, dungeon);
                    if (worth > best)
                        (best, hasMoved) = (worth, true);
                    else
                        Swap(ref party[i], ref party[j]);
                    yield return (party, best);
                }
        }
    }

    static void Swap(ref UserDungeonPartySlotData one, ref UserDungeonPartySlotData other) => (one, other) = (
        one with { UserDungeonAdventurer = other.UserDungeonAdventurer },
        other with { UserDungeonAdventurer = one.UserDungeonAdventurer });

    static LargeNumber WorthOf(Rules rules, UserDungeonPartySlotData[] party, DungeonData dungeon)
    {
        rules = rules.WithParty(Fighter.In(party), dungeon.Id);
        return WorthOf(rules, party.Where(slot => IsPlace(slot) && slot.Enable), dungeon)
            + OfThoseWhoWait * WorthOf(rules, party.Where(slot => IsPlace(slot) && !slot.Enable), dungeon);
    }

    static LargeNumber WorthOf(Rules rules, IEnumerable<UserDungeonPartySlotData> party, DungeonData dungeon)
    {
        var (strength, ut) = ((LargeNumber)0, 0f);
        foreach (var slot in party)
        {
            if (slot is not { UserDungeonAdventurer: { UserAdventurerData: { } fighter } member })
                continue;
            if (member.StatusId is null)
                strength += Pace.DamageOfSlot(
                    rules, MasterData.PartySlots.GetData((uint)slot.SlotId), LargeNumber.Parse(slot.Level),
                    fighter.Adventurer!, fighter.ProficiencyNum, dungeon.AttackIntervalAdjustCoefficient, isBoss: false)
                    // Among equals, whoever strikes slowly strikes hard, and that is what the player sees.
                    * (1 + 0.01 * fighter.Adventurer!.AttackInterval);
            // Also whoever is out for a moment brings it home.
            if (dungeon.CanObtainUt && fighter.AlchemicalPower > 0)
                ut += AdventurerGrowth.CalcCharacterUtRate(
                    fighter.Adventurer!.Rarity, fighter.ProficiencyNum, useTokenEventCoefficient: false);
        }
        return strength * Math.Pow(WorthOfUt, ut);
    }

    static LargeNumber SlotDps(Rules rules, UserDungeonPartySlotData slot)
    {
        var place = MasterData.PartySlots.GetData((uint)slot.SlotId);
        return rules.SlotDPS(
            LargeNumber.Parse(place.GoldCost), LargeNumber.Parse(slot.Level), MasterData.PartySlots.GetOrder(place),
            place.DPSMultiplier);
    }
}
