using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What a party is good for when everybody in it is well.</summary>
/// <param name="Damage">In a second, to all enemies but bosses.</param>
/// <param name="Bosses">The same to bosses.</param>
/// <param name="Taps">The factor on the damage of the player's taps.</param>
/// <param name="Gold">The factor on gold.</param>
/// <param name="Mp">How many come back in a minute.</param>
/// <param name="Ut">What a return brings even without luck.</param>
public readonly record struct PartyWorth(
    LargeNumber Damage, LargeNumber Bosses, LargeNumber Taps, LargeNumber Gold, LargeNumber Mp, LargeNumber Ut);

/// <summary>
/// Looks for the places in which a party gets on faster, and moves as few as it can: a guild is made of friends, not of
/// cards. Who stands where also decides whose skills work, and those help everybody.
/// </summary>
public static class BestParty
{
    /// <summary>
    /// So many adventurers outside the party are tried in each place. One who is weaker may have a skill that helps all
    /// others.
    /// </summary>
    const int Reserves = 12;

    /// <summary>Each move must make everybody together so many times as strong. Nobody is moved for a trifle.</summary>
    public const double WorthAMove = 1.1;

    /// <summary>What makes everybody together so many times as strong is felt at once.</summary>
    public const double WorthACall = 1.25;

    /// <summary>
    /// What the player has of a party. Whoever leaves a choice to the guild must not find out later that it has cost
    /// him something.
    /// </summary>
    /// <param name="Damage">In a second, as the player reads it.</param>
    /// <param name="Now">The same without those who are out for a moment.</param>
    /// <param name="Bosses">The damage to them. They are what stops the party.</param>
    /// <param name="Whole">The damage with the player's own strikes, to which some friends lend a hand.</param>
    /// <param name="Gold">The factor on gold.</param>
    /// <param name="Ut">What the party earns on a return, before luck and rooms count.</param>
    readonly record struct Yield(
        LargeNumber Damage, LargeNumber Now, LargeNumber Bosses, LargeNumber Whole, LargeNumber Gold, float Ut)
    {
        /// <summary>Sums are equal from this share on: another order of people changes the last digits.</summary>
        const double Same = 1 - 1e-6;

        /// <summary>What the search raises. Gold counts twice: more damage is wasted on weak enemies.</summary>
        public LargeNumber For(PartyWish wish) => wish.Aim == Benefit.Gold ? Damage * Gold * Gold : Damage;

        /// <summary>
        /// Whether the player loses nothing by the change. Less gold from each enemy is no loss where more of them
        /// fall, or where he would give it for damage.
        /// </summary>
        public bool Reaches(Yield other, PartyWish wish) => Ut >= other.Ut - 1e-4f && (wish.Aim == Benefit.Gold
            ? Gold >= other.Gold * Same && !EarnsLessThan(other)
            : Damage >= other.Damage * Same && Now >= other.Now * Same && Bosses >= other.Bosses * Same
                && Whole >= other.Whole * Same && (wish.GivesGold || !EarnsLessThan(other)));

        bool EarnsLessThan(Yield other) => Gold * Damage < other.Gold * other.Damage * Same;
    }

    /// <param name="Waiting">The damage of those called back later. It decides between equally good fighters.</param>
    readonly record struct Worth(PartyWish Wish, Yield Fighting, LargeNumber Waiting)
    {
        public bool IsBetterThan(Worth before, double least) =>
            Fighting.Reaches(before.Fighting, Wish)
            && (Rises(before.Sought, Sought, least) || Rises(before.Waiting, Waiting, least));

        public bool IsMoreThan(Worth other) =>
            (Sought, Waiting).CompareTo((other.Sought, other.Waiting)) > 0;

        LargeNumber Sought => Fighting.For(Wish);

        static bool Rises(LargeNumber from, LargeNumber to, double least) => to > 0 && to >= from * least;
    }

    /// <param name="masterLevel">The guild master's level: his taps count as well.</param>
    /// <param name="owned">The player's slots as they are, all with somebody in them.</param>
    /// <param name="people">
    /// Everybody who could stand there. Whoever is out for a moment keeps his place if he is the better one afterwards.
    /// </param>
    /// <returns>
    /// The same slots with the best that was found so far, once for each party that was weighed. So the game can weigh
    /// a few in every frame.
    /// </returns>
    public static IEnumerable<UserDungeonPartySlotData[]> Search(
        Rules rules, DungeonData dungeon, LargeNumber masterLevel, IEnumerable<UserDungeonPartySlotData> owned,
        IEnumerable<UserDungeonAdventurerData> people, PartyWish wish)
    {
        var known = people.ToDictionary(member => member.UserAdventurerId);
        var party = owned
            .OrderByDescending(slot => slot.Enable).ThenByDescending(slot => SlotDps(rules, slot)).ToArray();
        UserDungeonAdventurerData[] strongest =
        [
            .. AdventurerSorter.Sort(
                rules, [.. known.Values.Select(member => member.UserAdventurerData!)], SortType.dps, OrderBy.desc)
                .Select(one => known[one.Id]),
        ];
        var worth = Weigh(rules, party, dungeon, masterLevel, wish);
        // One move may make way for another. A second press must not move anybody again.
        for (var hasMoved = true; hasMoved;)
        {
            hasMoved = false;
            for (var place = 0; place < party.Length; place++)
            {
                var (best, most) = (party, worth);
                foreach (var other in Moves(party, place, strongest, wish))
                {
                    var weighed = Weigh(rules, other, dungeon, masterLevel, wish);
                    if (weighed.IsBetterThan(worth, LeastFor(party, other, wish)) && weighed.IsMoreThan(most))
                        (best, most) = (other, weighed);
                    yield return best;
                }
                hasMoved |= best != party;
                (party, worth) = (best, most);
            }
        }
        yield return party;
    }

    /// <summary>Whether only the player sends this one home: a leader, or the oldest friend in the party.</summary>
    public static bool Belongs(UserDungeonPartySlotData place, UserDungeonPartySlotData[] party) =>
        party.Length > 1 && (Leads(place) || WhoStandsIn(place) == party.Min(WhoStandsIn));

    /// <param name="newRooms">How many rooms the return is paid for.</param>
    public static PartyWorth WorthOf(
        Rules rules, DungeonData dungeon, UserDungeonPartySlotData[] party, int newRooms = 1)
    {
        rules = rules.WithParty(Fighter.OnceWellIn(party), dungeon.Id);
        var fighting = party.Where(slot => slot.Enable);
        var all = Weigh(rules, fighting, dungeon);
        return new(
            all.Damage, all.Bosses, rules.TapDamageParameter(), all.Gold, rules.MPRegen(), UtReward.Least(
                fighting.Select(slot => slot.UserDungeonAdventurer?.UserAdventurerData).OfType<UserAdventurerData>(),
                dungeon, newRooms));
    }

    /// <summary>With whom somebody could change places: with those further down, and with those at home.</summary>
    /// <returns>Each party that would come of it.</returns>
    static IEnumerable<UserDungeonPartySlotData[]> Moves(
        UserDungeonPartySlotData[] party, int place, UserDungeonAdventurerData[] strongest, PartyWish wish)
    {
        var here = party[place];
        if (HasItsLeader(here))
            yield break;
        for (var other = place + 1; other < party.Length; other++)
        {
            var there = party[other];
            if (!HasItsLeader(there))
                yield return With(
                    With(party, place, there.UserDungeonAdventurer), other, here.UserDungeonAdventurer);
        }
        var placed = party.Select(WhoStandsIn).ToHashSet();
        var last = LastToGoHome(party, wish.Staying);
        if (last < 0)
            yield break;
        foreach (var newcomer in strongest.Where(one => !placed.Contains(one.UserAdventurerId)).Take(Reserves))
        {
            if (last == place || MayGoHome(here, party, wish.Staying))
                yield return With(party, place, newcomer);
            if (last == place)
                continue;
            // Or whoever stands here takes the last place, or all from here on move on by one. The last one goes home.
            yield return With(With(party, last, here.UserDungeonAdventurer), place, newcomer);
            if (last > place + 1)
                yield return Insert(party, place, last, newcomer);
        }

        // He has just been told that he leads this party. Only a player who asks may think better of it.
        bool HasItsLeader(UserDungeonPartySlotData slot) => !wish.IsAsked && HasJustCome(slot) && Leads(slot);
    }

    /// <summary>The last place whose adventurer may go home: one who has just come only if nobody else can.</summary>
    static int LastToGoHome(UserDungeonPartySlotData[] party, uint[] staying) =>
        Array.FindLastIndex(party, slot => MayGoHome(slot, party, staying)) is >= 0 and var friend
            ? friend
            : Array.FindLastIndex(party, slot => !Stays(slot, party, staying));

    static bool MayGoHome(UserDungeonPartySlotData slot, UserDungeonPartySlotData[] party, uint[] staying) =>
        !Stays(slot, party, staying) && !HasJustCome(slot);

    static bool Stays(UserDungeonPartySlotData slot, UserDungeonPartySlotData[] party, uint[] staying) =>
        Belongs(slot, party) || (WhoStandsIn(slot) is { } person && staying.Contains(person));

    static double LeastFor(
        UserDungeonPartySlotData[] party, UserDungeonPartySlotData[] other, PartyWish wish) => wish.IsAsked
        ? wish.LeastGain
        : party.Where(slot => !other.Select(WhoStandsIn).Contains(WhoStandsIn(slot)))
            .Select(slot => Farewell.LeastFor(slot.UserDungeonAdventurer!.UserAdventurerData!, party.Length))
            .Append(wish.LeastGain).Max();

    static bool HasJustCome(UserDungeonPartySlotData slot) =>
        slot.UserDungeonAdventurer?.UserAdventurerData?.HasJustCome is true;

    static UserDungeonPartySlotData[] With(
        UserDungeonPartySlotData[] party, int place, UserDungeonAdventurerData? member) =>
        [.. party.Select((slot, number) => number == place ? slot with { UserDungeonAdventurer = member } : slot)];

    /// <summary>Puts somebody into a place. All from there on move on by one, and the last of them leaves.</summary>
    static UserDungeonPartySlotData[] Insert(
        UserDungeonPartySlotData[] party, int place, int last, UserDungeonAdventurerData member) =>
    [
        .. party.Select((slot, number) => number < place || number > last ? slot : slot with
        {
            UserDungeonAdventurer = number == place ? member : party[number - 1].UserDungeonAdventurer,
        }),
    ];

    static uint? WhoStandsIn(UserDungeonPartySlotData slot) => slot.UserDungeonAdventurer?.UserAdventurerId;

    static bool Leads(UserDungeonPartySlotData slot)
    {
        var place = MasterData.PartySlots.GetData((uint)slot.SlotId);
        return !MasterData.PartySlots.GetAll().Any(other => other.PartyNum == place.PartyNum && other.Id < place.Id);
    }

    static Worth Weigh(
        Rules rules, UserDungeonPartySlotData[] party, DungeonData dungeon, LargeNumber masterLevel, PartyWish wish)
    {
        rules = rules.WithParty(Fighter.OnceWellIn(party), dungeon.Id);
        return new(
            wish, Weigh(rules, party.Where(slot => slot.Enable), dungeon, masterLevel),
            Weigh(rules, party.Where(slot => !slot.Enable), dungeon).Damage);
    }

    static Yield Weigh(
        Rules rules, IEnumerable<UserDungeonPartySlotData> party, DungeonData dungeon,
        LargeNumber masterLevel = default)
    {
        var (strikes, damage, now, ut) = ((LargeNumber)0, (LargeNumber)0, (LargeNumber)0, 0f);
        foreach (var slot in party)
        {
            if (slot is not
                { UserDungeonAdventurer: { UserAdventurerData: { Adventurer: { } born } fighter } member })
                continue;
            var strike = Pace.StrikeOfSlot(
                rules, MasterData.PartySlots.GetData((uint)slot.SlotId), LargeNumber.Parse(slot.Level), born,
                fighter.ProficiencyNum);
            var dealt = strike / rules.AttackInterval(born.AttackInterval, intervalCoefficient: 1);
            strikes += strike;
            damage += dealt;
            now += member.StatusId is null ? dealt : 0;
            if (dungeon.CanObtainUt && fighter.AlchemicalPower > 0)
                ut += AdventurerGrowth.CalcCharacterUtRate(
                    born.Rarity, fighter.ProficiencyNum, useTokenEventCoefficient: false);
        }
        var factor = Pace.AverageFactor(rules, isBoss: false);
        var taps = SkillScales.TapsPerSecond * rules.TotalTapDamage(masterLevel, strikes, ceiling: false);
        return new(
            damage * factor, now * factor, damage * Pace.AverageFactor(rules, isBoss: true), (damage + taps) * factor,
            rules.ExactGold(), ut);
    }

    static LargeNumber SlotDps(Rules rules, UserDungeonPartySlotData slot)
    {
        var place = MasterData.PartySlots.GetData((uint)slot.SlotId);
        return rules.SlotDPS(
            LargeNumber.Parse(place.GoldCost), LargeNumber.Parse(slot.Level), MasterData.PartySlots.GetOrder(place),
            place.DPSMultiplier);
    }
}
