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
    /// <summary>
    /// They decide only where nobody who fights has an opinion, and are well placed when they come back.
    /// </summary>
    const double OfThoseWhoWait = 1e-9;

    /// <summary>So many more are tried. Somebody weaker may know what helps all others.</summary>
    const int Reserves = 12;

    /// <summary>Of two parties equally strong, the player wants the one that brings more UT home.</summary>
    const double WorthOfUt = 1.05;

    /// <summary>
    /// Nobody sends a friend home for a trifle. Where one must go, the others get on so much faster.
    /// </summary>
    const double WorthOfParting = 1.15;

    /// <summary>
    /// What a party is worth that costs the player something: it may lead to a better one, but never wins.
    /// </summary>
    const double OfLosses = 1e-20;

    /// <summary>
    /// What the player has of a party. Whoever leaves a choice to the guild must not find out later that it has cost
    /// him something.
    /// </summary>
    /// <param name="Strikes">One of each.</param>
    /// <param name="StrikesNow">Without those who are out for a moment.</param>
    /// <param name="Gold">By how much it is multiplied.</param>
    /// <param name="Ut">That comes home.</param>
    readonly record struct Yield(LargeNumber Strikes, LargeNumber StrikesNow, LargeNumber Gold, float Ut)
    {
        /// <summary>
        /// Sums of the same people differ a little with their order, and a little gold nobody misses.
        /// </summary>
        public bool Reaches(Yield other) =>
            Strikes >= other.Strikes * (1 - 1e-6) && StrikesNow >= other.StrikesNow * (1 - 1e-6)
            && Gold >= other.Gold * 0.95 && Ut >= other.Ut - 1e-4f;
    }

    /// <param name="owned">The player's slots as they are, all with somebody in them.</param>
    /// <param name="people">
    /// Everybody who could stand there. Whoever is out for a moment keeps his place if he is the better one afterwards.
    /// </param>
    /// <returns>
    /// The same slots with the best that was found so far, once for each party that was weighed. So the game can weigh
    /// a few in every frame.
    /// </returns>
    public static IEnumerable<UserDungeonPartySlotData[]> Search(
        Rules rules, DungeonData dungeon, IEnumerable<UserDungeonPartySlotData> owned,
        IEnumerable<UserDungeonAdventurerData> people)
    {
        var known = people.ToDictionary(member => member.UserAdventurerId);
        var slots = owned
            .OrderByDescending(slot => slot.Enable).ThenByDescending(slot => SlotDps(rules, slot)).ToArray();
        UserDungeonAdventurerData[] strongest =
        [
            .. AdventurerSorter.Sort(
                rules, [.. known.Values.Select(member => member.UserAdventurerData!)], SortType.dps, OrderBy.desc)
                .Select(one => known[one.Id]),
        ];
        var best = slots;
        // What is found may lead on to something better. A second press must not move anybody again.
        for (var isBetter = true; isBetter;)
        {
            isBetter = false;
            var before = best;
            var friends = Fighters(best).ToHashSet();
            var eldest = friends.Count > 1 ? friends.Min() : null;
            var (home, least) = Weigh(rules, best, dungeon);
            var most = home;
            LargeNumber Worth(UserDungeonPartySlotData[] party)
            {
                var (worth, brings) = Weigh(rules, party, dungeon);
                if (!brings.Reaches(least) || (eldest is not null && !Fighters(party).Contains(eldest)))
                    return worth * OfLosses;
                var isWelcome = friends.IsSupersetOf(Fighters(party))
                    || worth / Math.Pow(WorthOfUt, brings.Ut - least.Ut) >= home * WorthOfParting;
                return isWelcome ? worth : worth * OfLosses;
            }
            foreach (var start in new[]
            {
                best, [.. best.Zip(strongest, (slot, member) => slot with { UserDungeonAdventurer = member })],
            })
                foreach (var (party, worth) in Improve(WithReserves(start, strongest), Worth))
                {
                    if (worth > most)
                        (best, most, isBetter) = ([.. party.Where(IsPlace)], worth, true);
                    yield return best;
                }
            if (isBetter)
                best = KeepFriends(best, before, Worth, LargeNumber.Max(home, most / WorthOfParting));
        }
    }

    /// <summary>
    /// One great newcomer is no reason to send others home as well. Whoever came last has the first claim to stay: he
    /// has hardly put down his bag.
    /// </summary>
    /// <param name="least">The party must be worth more than that.</param>
    static UserDungeonPartySlotData[] KeepFriends(
        UserDungeonPartySlotData[] party, UserDungeonPartySlotData[] before,
        Func<UserDungeonPartySlotData[], LargeNumber> worthOf, LargeNumber least)
    {
        var friends = before.Select(WhoStandsIn).ToHashSet();
        foreach (var friend in before.Select(slot => slot.UserDungeonAdventurer).OrderByDescending(
            friend => friend!.UserAdventurerId))
        {
            if (party.Any(slot => WhoStandsIn(slot) == friend!.UserAdventurerId))
                continue;
            var together = party.Index().Where(place => !friends.Contains(WhoStandsIn(place.Item)))
                .Select(place => party.Select((slot, number) =>
                    number == place.Index ? slot with { UserDungeonAdventurer = friend } : slot).ToArray())
                .MaxBy(worthOf)!;
            if (worthOf(together) > least)
                party = together;
        }
        return party;
    }

    /// <summary>
    /// Whether the player's oldest friend of all in the party stands there. Nobody but the player sends him home.
    /// </summary>
    public static bool IsEldest(UserDungeonPartySlotData place, UserDungeonPartySlotData[] party) =>
        WhoStandsIn(place) == Fighters(party).Min();

    /// <summary>What those who fight deal a second, with the skills that work in these places.</summary>
    public static LargeNumber DamageOf(Rules rules, DungeonData dungeon, UserDungeonPartySlotData[] party) =>
        Pace.DamageOfParty(rules.WithParty(Fighter.In(party), dungeon.Id), party, dungeon, isBoss: false);

    /// <summary>One strike of each, also of those who are out: what the party tab shows.</summary>
    public static LargeNumber StrikesOf(Rules rules, DungeonData dungeon, UserDungeonPartySlotData[] party) =>
        Weigh(rules.WithParty(Fighter.In(party), dungeon.Id), party.Where(slot => slot.Enable), dungeon)
            .Yield.Strikes;

    /// <summary>They sit on a bench behind the party, in slots that are none.</summary>
    static UserDungeonPartySlotData[] WithReserves(
        UserDungeonPartySlotData[] party, UserDungeonAdventurerData[] strongest)
    {
        var placed = party.Select(WhoStandsIn).ToHashSet();
        return
        [
            .. party, .. strongest.Where(member => !placed.Contains(member.UserAdventurerId)).Take(Reserves)
                .Select(member => new UserDungeonPartySlotData { UserDungeonAdventurer = member }),
        ];
    }

    static IEnumerable<uint?> Fighters(UserDungeonPartySlotData[] party) =>
        party.Where(slot => IsPlace(slot) && slot.Enable).Select(WhoStandsIn);

    static uint? WhoStandsIn(UserDungeonPartySlotData slot) => slot.UserDungeonAdventurer?.UserAdventurerId;

    static bool IsPlace(UserDungeonPartySlotData slot) => slot.SlotId > 0;

    /// <summary>Lets any two change places who do better so, until nobody does.</summary>
    static IEnumerable<(UserDungeonPartySlotData[] Party, LargeNumber Worth)> Improve(
        UserDungeonPartySlotData[] party, Func<UserDungeonPartySlotData[], LargeNumber> worthOf)
    {
        var best = worthOf(party);
        yield return (party, best);
        for (var hasMoved = true; hasMoved;)
        {
            hasMoved = false;
            for (var i = 0; i < party.Length && IsPlace(party[i]); i++)
                for (var j = i + 1; j < party.Length; j++)
                {
                    Swap(ref party[i], ref party[j]);
                    var worth = worthOf(party);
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

    static (LargeNumber Worth, Yield Yield) Weigh(Rules rules, UserDungeonPartySlotData[] party, DungeonData dungeon)
    {
        rules = rules.WithParty(Fighter.OnceWellIn(party), dungeon.Id);
        var (worth, brings) = Weigh(rules, party.Where(slot => IsPlace(slot) && slot.Enable), dungeon);
        return (
            worth + OfThoseWhoWait
                * Weigh(rules, party.Where(slot => IsPlace(slot) && !slot.Enable), dungeon).Worth,
            brings);
    }

    static (LargeNumber Worth, Yield Yield) Weigh(
        Rules rules, IEnumerable<UserDungeonPartySlotData> party, DungeonData dungeon)
    {
        var (strength, strikes, strikesNow, ut) = ((LargeNumber)0, (LargeNumber)0, (LargeNumber)0, 0f);
        foreach (var slot in party)
        {
            if (slot is not
                { UserDungeonAdventurer: { UserAdventurerData: { Adventurer: { } born } fighter } member })
                continue;
            var strike = Pace.StrikeOfSlot(
                rules, MasterData.PartySlots.GetData((uint)slot.SlotId), LargeNumber.Parse(slot.Level), born,
                fighter.ProficiencyNum);
            strikes += strike;
            strikesNow += member.StatusId is null ? strike : 0;
            strength += strike / rules.AttackInterval(born.AttackInterval, dungeon.AttackIntervalAdjustCoefficient)
                // Among equals, whoever strikes slowly strikes hard, and that is what the player sees.
                * (1 + 0.01 * born.AttackInterval);
            if (dungeon.CanObtainUt && fighter.AlchemicalPower > 0)
                ut += AdventurerGrowth.CalcCharacterUtRate(
                    born.Rarity, fighter.ProficiencyNum, useTokenEventCoefficient: false);
        }
        var gold = rules.AllGold();
        return (
            strength * Pace.AverageFactor(rules, isBoss: false) * gold * Math.Pow(WorthOfUt, ut),
            new(strikes, strikesNow, gold, ut));
    }

    static LargeNumber SlotDps(Rules rules, UserDungeonPartySlotData slot)
    {
        var place = MasterData.PartySlots.GetData((uint)slot.SlotId);
        return rules.SlotDPS(
            LargeNumber.Parse(place.GoldCost), LargeNumber.Parse(slot.Level), MasterData.PartySlots.GetOrder(place),
            place.DPSMultiplier);
    }
}
