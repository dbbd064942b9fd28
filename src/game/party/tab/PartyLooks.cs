using static OSTREL.InGame.PartyInfoUIRunner;

namespace OSTREL.InGame;

/// <summary>
/// Shows the world in the party tab. Everything is worked out anew in each frame, so that no damage is ever an old one,
/// and prices are only as old as it takes to read them; the rows draw only what has changed.
/// </summary>
sealed partial class PartyLooks(PartyInfoUI view, PartyToolbox toolbox)
{
    /// <summary>If those who are out deal a smaller part of all damage, nobody needs to be alarmed.</summary>
    const double Noticeable = 0.01;

    /// <summary>So long prices stand still when some can be paid, and so soon others are looked for.</summary>
    const double SecondsToRead = 3, SecondsBetweenLooks = 0.25;

    /// <summary>So many times the gold, before the price for all is another one.</summary>
    const int MuchMore = 2;

    /// <summary>A lamp need not be painted anew for every coin.</summary>
    const int FillingSteps = 20;

    /// <summary>How somebody strikes, before the slot adds to it.</summary>
    /// <param name="Whole">With everybody on his feet.</param>
    readonly record struct Strength(
        LargeNumber Dps, LargeNumber Whole, float Interval, AdventurerDamageMultiplierParameter Kind,
        StatusEffect.State Status);

    readonly SlotOffer[] offers = new SlotOffer[view.Slots.Count];
    readonly Strength?[] fighters = new Strength?[view.Slots.Count];
    readonly (object Row, int Skills, PartyListSlot.Person Person)[] people =
        new (object, int, PartyListSlot.Person)[view.Slots.Count];
    readonly LargeNumber[] partyDamage = new LargeNumber[view.Heads.Count];

    double nextLook, nextCount;
    LargeNumber seenGold, gainOfNewcomer, gainOfWaiting;
    Together? together;
    bool canRefill, isUnlocking;
    uint shownDungeon;

    /// <summary>
    /// For which the prices have been worked out. Whoever presses pays what he has read, however much has come in
    /// since.
    /// </summary>
    public LargeNumber CountedGold { get; private set; }

    /// <summary>The same for the levels of all together.</summary>
    public LargeNumber GoldForAll { get; private set; }

    public void Show(ReadOnlyWorld world)
    {
        var entities = world.Entities;
        var rules = Rules.Of(world);
        var gold = Run.Of(entities).Gold;
        var isTime = CountGold(gold);
        if (isTime)
            Array.Clear(lessons);
        // Who is out is back within seconds, and no price is worth less for it.
        var whole = entities.Any<StatusEffect.State>(static status => status.IsOn)
            ? InGamePartyRunner.WithFighters(rules, world, areAllWell: true)
            : rules;
        Look(rules, whole, entities);
        var battle = Run.Of(entities).Battle;
        if (shownDungeon != battle.DungeonId)
            view.HomeHelp = HomeHelpOf(shownDungeon = battle.DungeonId);
        LargeNumber fighting = gainOfWaiting = 0;
        entities.ForEach<InGamePartyRunner.SlotState, InGamePartyRunner.SlotParameterState>((slot, parameters) =>
        {
            var (now, once) = Show(rules, whole, slot, parameters, gold, battle.DungeonId, world);
            fighting += fighters[slot.Order - 1] is { Status.IsOn: false } ? now : 0;
            partyDamage[(slot.Order - 1) / InGameContents.MAX_PARTY_ADVENTURER_NUM] += once;
        });
        ShowExchanges();
        var total = partyDamage.Aggregate((LargeNumber)0, (sum, damage) => sum + damage);
        var missing = total - fighting;
        entities.ForEach<InGamePartyRunner.PartyState>(party =>
        {
            var head = view.Heads[party.Order - 1];
            head.IsVisible = offers[(party.Order - 1) * InGameContents.MAX_PARTY_ADVENTURER_NUM].Buys != 0;
            head.Show(party.Name, partyDamage[party.Order - 1].Shown);
        });
        var (waiting, payable, price) = InGamePartyRunner.WhoWaits(offers, gold);
        var struck = fighters.Count(
            fighter => fighter is { } one && Recovery.IsNeeded(one.Status.GetCurrentDuration()));
        var isTired = CanRefill();
        // Whoever is on his way has a place.
        var places = people.Count(place => place.Person is { UserAdventurerId: > 0 }) + (isUnlocking ? 1 : 0);
        if (isTime)
            CountTogether(world);
        var auto = entities.First<AutoPartyRunner.State>().WithDefault(default);
        view.Show(new(
            fighting.Shown, missing > total * Noticeable ? missing.Shown : default, PartyOfFirstOut(),
            ((total * (rules.LentStrength() - 1)).Shown, SecondsOfSkills(entities)),
            HomeBonusOf(rules, battle.DungeonId),
            toolbox.Look(entities, places, needsCare: struck > 0 || isTired), places, struck,
            auto.Helps ? auto.Gain : 1, isTired,
            (waiting, CallsFirst(price <= gold * Adviser.Small) ? payable.Count : 0),
            (price.Shown, gainOfWaiting.Shown),
            together is { } all
                ? (all.Price.Shown, all.Gain.Shown, all.Gain >= total * AutoPartyRunner.Noticeable)
                : null,
            NextNewcomer(gold), isUnlocking));
    }

    /// <summary>
    /// A full party may have better things to do with its gold. His own row still calls back whoever waits.
    /// </summary>
    /// <param name="isSmall">The party hardly feels the price.</param>
    bool CallsFirst(bool isSmall) => isSmall || together is not { } levels || levels.Levels <= 0
        || fighters.Count(fighter => fighter is not null) < InGameContents.MAX_PARTY_ADVENTURER_NUM
        || gainOfWaiting >= levels.Gain;

    /// <summary>The player may be watching another party, in which all are awake.</summary>
    int PartyOfFirstOut() => view.Heads.Count(head => head.IsVisible) > 1
        ? Array.FindIndex(fighters, fighter => fighter is { Status.IsOn: true })
            / InGameContents.MAX_PARTY_ADVENTURER_NUM + 1
        : 0;

    /// <summary>Until the first of those ends that make the party stronger.</summary>
    static int SecondsOfSkills(ReadOnlyEntityCollection entities) => entities
        .ToList<PlayerInfoUIRunner.ActiveSkillState, PlayerInfoUIRunner.ActiveSkillState>(skill => skill)
        .Where(skill => skill is { IsActive: true, Type: ActiveSkillType.Rally or ActiveSkillType.FatalAssault })
        .Select(skill => (int)MathF.Ceiling(skill.ActiveDuration)).DefaultIfEmpty().Min();

    PartyInfoUI.Newcomer? NextNewcomer(LargeNumber gold)
    {
        var place = Array.FindIndex(offers, offer => offer.Buys == CoinConsumType.SlotUnlock);
        if (place < 0 || people[place].Person is not { } person)
            return null;
        var price = offers[place].Next.Cost;
        var saved = price > gold ? (double)(gold / price) : 1;
        return new(
            person.Name, price.Shown, gainOfNewcomer.Shown, (float)Math.Floor(saved * FillingSteps) / FillingSteps,
            place + 1);
    }

    /// <summary>
    /// Nobody can read a price that runs with the gold. Less gold than before means that something has been bought, and
    /// then it must be right at once.
    /// </summary>
    bool CountGold(LargeNumber gold)
    {
        var hasBought = gold < seenGold;
        seenGold = gold;
        if (!hasBought && Frames.Current.RealTime.TotalSeconds < nextCount)
            return false;
        CountedGold = gold;
        return true;
    }

    void CountTogether(ReadOnlyWorld world)
    {
        if (!InGamePartyRunner.RaisesTogether(world))
            together = null;
        else if (!StandsByPrice(world))
            (together, GoldForAll) = (InGamePartyRunner.RaiseAll(world, CountedGold), CountedGold);
        var canPay = Array.Exists(
            offers, offer => offer is { Buys: CoinConsumType.SlotLevelUp, Next.Levels: > 0 }
                && offer.Next.Cost <= CountedGold);
        nextCount = Frames.Current.RealTime.TotalSeconds + (canPay ? SecondsToRead : SecondsBetweenLooks);
    }

    /// <summary>
    /// Whoever plans with the price for all finds it again, until the party is another one or there is much more gold.
    /// </summary>
    bool StandsByPrice(ReadOnlyWorld world) =>
        together is { Levels: var levels, Price: var price } && levels > 0 && price <= CountedGold
        && CountedGold < GoldForAll * MuchMore
        && InGamePartyRunner.RaiseAll(world, GoldForAll) is var again && (again.Price, again.Levels) == (price, levels);

    /// <summary>Who strikes and what is offered, by slot.</summary>
    void Look(Rules rules, Rules whole, ReadOnlyEntityCollection entities)
    {
        Array.Clear(fighters);
        Array.Clear(partyDamage);
        isUnlocking = entities.First<InGamePartyRunner.UnlockState>().WithDefault(default).IsOnItsWay;
        var (next, count) = (InGamePartyRunner.NextSlot(entities), InGameContents.GetPartyBuyCount());
        entities.ForEach<InGamePartyRunner.SlotState, InGamePartyRunner.SlotParameterState>((slot, parameters) =>
            offers[slot.Order - 1] = SlotOffer.Of(
                rules, slot, parameters.PurchaseCost, next, AdviceRunner.LevelsForSlot(entities, slot.Order, count),
                CountedGold));
        entities.ForEach<InGameCharacterRunner.CharacterState, InGameCharacterRunner.AttackState, StatusEffect.State>(
            (fighter, attack, status) =>
            {
                if (entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).TryGet(out var slot))
                    fighters[slot.Order - 1] = new(
                        attack.DpsIn(rules), attack.DpsIn(whole), attack.BaseInterval,
                        fighter.ToDamageMultiplierParameter(), status);
            });
    }

    /// <returns>The damage that the slot adds to the party's, and what it adds with everybody on his feet.</returns>
    (LargeNumber Now, LargeNumber Whole) Show(
        Rules rules, Rules whole, in InGamePartyRunner.SlotState slot,
        in InGamePartyRunner.SlotParameterState parameters, LargeNumber gold, uint dungeon, ReadOnlyWorld world)
    {
        var place = slot.Order - 1;
        var (row, offer) = (view.Slots[place], offers[place]);
        row.IsVisible = offer.Buys != CoinConsumType.None && PersonIn(slot, dungeon) is not null;
        if (!row.IsVisible)
            return default;

        var person = people[place].Person;
        var strength = fighters[place] ?? new(
            person.Born.Dps, person.Born.Dps, person.Born.AttackInterval, person.Born.ToDamageMultiplierParameter(),
            default);
        var last = InGamePartyRunner.MaxCurrentPartySlotOrder(world, slot.PartyEntityId);
        var order = slot.Order;
        LargeNumber Damage(Rules by, LargeNumber dps, LargeNumber slotDps) => LargeNumber.Ceiling(Pace.StrengthOf(
            by, by.StrikeInSlot(dps, strength.Interval, strength.Kind, slotDps, order, last), strength.Interval));

        var damage = Damage(rules, strength.Dps, parameters.DpsAt(rules, slot.Level, order));
        var once = Damage(whole, strength.Whole, parameters.DpsAt(whole, slot.Level, order));
        var level = slot.Level + (offer.Buys == CoinConsumType.SlotLevelUp ? offer.Next.Levels : 0);
        var gain = offer.Buys == CoinConsumType.SlotLevelUp && !OpensSkill(person.Born, slot.Level, level)
            ? Damage(whole, strength.Whole, parameters.DpsAt(whole, level, order)) - once
            : GainOfAll(world, rules, slot, level);
        if (offer.Buys == CoinConsumType.SlotUnlock)
            gainOfNewcomer = gain;
        else if (offer.Buys == CoinConsumType.SlotEnable && offer.Next.Cost <= gold)
            gainOfWaiting += gain;
        var isOut = strength.Status.IsOn;
        row.Show(new(
            person, (double)slot.Level, damage.Shown, offer.Buys, OfferOf(offer, gold),
            offer.Next.Levels, offer.Buys == CoinConsumType.SlotLevelUp
                ? NextJump(rules, slot, parameters, person.Born, level)
                : default,
            offer.Next.Cost.Shown, gain.Shown,
            isOut ? MasterData.AdventurerStatuses.GetData(strength.Status.Id).IconName : "",
            isOut ? strength.Status.Sentence : "",
            AdviceRunner.LevelsForSlot(world.Entities, slot.Order, usual: 0) != 0, IsBusy: isUnlocking));
        return slot is { IsUnlock: true, IsEnbale: true } && fighters[place] is not null ? (damage, once) : default;
    }

    /// <summary>
    /// What the next press teaches, or else the level for which it pays to go on: the one that the press reaches, or
    /// the first after it, so that card and button never speak of different ones.
    /// </summary>
    /// <param name="bought">The level after the next press.</param>
    static Jump NextJump(
        Rules rules, in InGamePartyRunner.SlotState slot, in InGamePartyRunner.SlotParameterState parameters,
        AdventurerData born, LargeNumber bought)
    {
        var (from, order) = (slot.Level, slot.Order);
        var next = OpensSkill(born, from, bought)
            ? bought
            : MasterData.PartySlotBoostData.GetNextLevel(order, LargeNumber.Max(from, bought - 1));
        return next is not { } level
            ? default
            : new(
                (double)level,
                (double)(parameters.DpsAt(rules, level, order) / parameters.DpsAt(rules, from, order)),
                OpensSkill(born, from, level));
    }

    static bool OpensSkill(AdventurerData born, LargeNumber level, LargeNumber next) =>
        (SlotSkills.CountAt(level), SlotSkills.CountAt(next)) is var (now, then) && then > now
        && SlotSkills.Of(born, now..then).Any();

    static Offer OfferOf(SlotOffer offer, LargeNumber gold) => offer.Buys switch
    {
        CoinConsumType.SlotLevelUp when offer.Next.Levels == 0 => Offer.Maximum,
        _ when gold < offer.Next.Cost => Offer.TooDear,
        CoinConsumType.SlotUnlock => Offer.Unlock,
        CoinConsumType.SlotEnable => Offer.Enable,
        _ => Offer.Payable,
    };

    /// <summary>Who stands there, or who would come. Skills that have just begun to work are announced.</summary>
    PartyListSlot.Person? PersonIn(InGamePartyRunner.SlotState slot, uint dungeon)
    {
        var place = slot.Order - 1;
        var user = slot.IsUnlock
            && PlayerData.UserDungeonAdventurer.TryGetData(slot.UserDungeonAdventurerId, out var record)
            && PlayerData.UserAdventurer.TryGetData(record.UserAdventurerId, out var owned) ? owned : null;
        var guest = user is null && !slot.IsUnlock
            ? NextGuest.For(slot.Order)
            : null;
        if ((user?.Adventurer ?? guest?.Born) is not { } born)
            return null;
        object source = user is null ? born : user;

        var open = SlotSkills.CountAt(slot.Level);
        var known = people[place];
        if (known.Row == source && known.Skills == open)
            return known.Person;
        if (known.Row == source && open > known.Skills)
            view.PlaySkillUnlocks(view.Slots[place], SlotSkills.Of(born, known.Skills..open)
                .Select(skill => (skill.IconName, Localizer.GetString(skill.Effect))));
        var person = new PartyListSlot.Person(
            born, user?.Id ?? 0, user?.Name ?? guest!.Name, user?.GetUIProficiencyNum() ?? "1",
            SlotSkills.IconsOf(born, open), SlotSkills.WordsOf(born, open),
            AdventurerUtility.HasDungeonEffect(dungeon, born)
                || AdventurerUtility.OverridePassiveEffectNum(dungeon, born) > 0);
        if (known.Person is { UserAdventurerId: > 0 } former && former.UserAdventurerId != person.UserAdventurerId
            && !NextGuest.HasComeFor(person.UserAdventurerId))
            exchanged.Add((place, former, slot.Level));
        people[place] = (source, open, person);
        return person;
    }

    static double? HomeBonusOf(Rules rules, uint dungeon) =>
        MasterData.Dungeon.TryGetData(dungeon, out var row) && MasterData.AdventurerDungeonEffectData.ExistsByDungeon(
            row.DungeonDetailData.AdventurerDungeonEffectGroupId)
            ? (double)rules.DungeonDps
            : null;

    static string HomeHelpOf(uint dungeon) =>
        MasterData.Dungeon.TryGetData(dungeon, out var row)
        && MasterData.AdventurerDungeonEffectData.GetByDungeon(
            row.DungeonDetailData.AdventurerDungeonEffectGroupId).ToArray() is { Length: > 0 } effects
            ? Localizer.GetStringFormat("INGAME_PartyInfo_HOME", Localizer.ListOf(effects.Select(effect =>
                $"{Localizer.GetString($"{effect.ConditionType.ToUpperInvariant()}_{effect.ConditionValue}")} "
                + Localizer.GetStringFormat(
                    "INGAME_AdventurerDungeonEffectBadge_VALUE", (double)effect.DpsMultiplierIncrement))))
            : "";

    /// <summary>Strength comes back slowly, so a look a second will do. In the beta phase nobody gets tired.</summary>
    bool CanRefill()
    {
        var now = Frames.Current.RealTime.TotalSeconds;
        if (now < nextLook)
            return canRefill;
        nextLook = now + 1;
        return canRefill = GameStatus.GetGameFase != GamePhase.Beta && people.Any(
            place => place.Row is UserAdventurerData user && Recovery.NeedsRest(user));
    }
}
