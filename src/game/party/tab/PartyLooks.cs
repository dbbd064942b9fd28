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

    /// <summary>So many times the gold, or so many seconds, before a press buys more than was read.</summary>
    const int MuchMore = 2, SecondsToStand = 10;

    /// <summary>What does so many times as much takes the place of what was read.</summary>
    const double MuchMoreGain = 1.5;

    /// <summary>A lamp need not be painted anew for every coin.</summary>
    const int FillingSteps = 20;

    /// <summary>What everything in a frame is worked out from.</summary>
    /// <param name="Whole">The rules with everybody on his feet.</param>
    readonly record struct Moment(
        ReadOnlyWorld World, Rules Rules, Rules Whole, LargeNumber Gold, uint Dungeon, UserItemData[] Items);

    readonly SlotOffer[] offers = new SlotOffer[view.Slots.Count];
    readonly (LargeNumber Level, Promise<LargeNumber> Gold, double Until)[] read =
        new (LargeNumber, Promise<LargeNumber>, double)[view.Slots.Count];
    readonly Strength?[] fighters = new Strength?[view.Slots.Count];
    readonly (object Row, int Skills, UserItemData[] Items, PartyListSlot.Person Person)[] people =
        new (object, int, UserItemData[], PartyListSlot.Person)[view.Slots.Count];
    readonly LargeNumber[] partyDamage = new LargeNumber[view.Heads.Count];

    double time, nextLook, nextCount, nextTogether;
    LargeNumber seenGold, countedGold, countedDamage, gainOfNewcomer, gainOfWaiting;

    /// <summary>Who waits at home, and who of them comes with the next call.</summary>
    (int Waiting, List<int> Payable, LargeNumber Price) calls = (0, [], 0);

    Promise<Together?> together;

    /// <summary>The first who would leap with it.</summary>
    string leaper = "";

    bool canRefill, isUnlocking;
    uint shownDungeon;

    /// <summary>
    /// For which the price of a slot has been worked out. Whoever presses pays what he has read, however much has come
    /// in since, and whatever he has bought elsewhere.
    /// </summary>
    public LargeNumber GoldFor(int order) => read[order - 1].Gold.ReadAt(time);

    /// <summary>The levels for all together that he has read, whoever would be best by now.</summary>
    public Together ForAll => together.ReadAt(time) ?? default(Together) with { Members = [] };

    public void Show(ReadOnlyWorld world)
    {
        time = Frames.Current.RealTime.TotalSeconds;
        var now = Read(world);
        var isTime = CountGold(now.Gold);
        if (isTime)
            Array.Clear(lessons);
        Look(now);
        calls = InGamePartyRunner.WhoWaits(offers, now.Gold);
        if (shownDungeon != now.Dungeon)
            view.HomeHelp = HomeHelpOf(shownDungeon = now.Dungeon);
        var whole = ShowRows(now);
        ShowExchanges();
        ShowHeads(world.Entities);
        // Whoever has come or learned something may help the others: the rows know it at once.
        var isAnother = whole != countedDamage;
        (countedDamage, nextTogether) = (whole, isAnother ? 0 : nextTogether);
        if (isTime || isAnother)
            CountTogether(world);
        ShowAll(now, whole);
    }

    static Moment Read(ReadOnlyWorld world)
    {
        var (rules, run) = (Rules.Of(world), Run.Of(world.Entities));
        // Who is out is back within seconds, and no price is worth less for it.
        var whole = world.Entities.Any<StatusEffect.State>(static status => status.IsOn)
            ? InGamePartyRunner.WithFighters(rules, world, areAllWell: true)
            : rules;
        return new(world, rules, whole, run.Gold, run.Battle.DungeonId, Purse.Of(world).Items);
    }

    /// <returns>The damage with everybody on his feet, and without what skills lend.</returns>
    LargeNumber ShowRows(Moment now)
    {
        LargeNumber sum = gainOfWaiting = 0;
        now.World.Entities.ForEach<InGamePartyRunner.SlotState, InGamePartyRunner.SlotParameterState>(
            (slot, parameters) =>
            {
                var (damage, whole) = Show(now, slot, parameters);
                sum += whole;
                if (fighters[slot.Order - 1] is { Status.IsOn: false })
                    partyDamage[(slot.Order - 1) / InGameContents.MAX_PARTY_ADVENTURER_NUM] += damage;
            });
        return sum;
    }

    void ShowHeads(ReadOnlyEntityCollection entities) => entities.ForEach<InGamePartyRunner.PartyState>(party =>
    {
        var head = view.Heads[party.Order - 1];
        head.IsVisible = offers[(party.Order - 1) * InGameContents.MAX_PARTY_ADVENTURER_NUM].Buys != 0;
        head.Show(party.Name, partyDamage[party.Order - 1].Shown);
    });

    /// <summary>What stands above the rows, about all parties together.</summary>
    void ShowAll(in Moment now, LargeNumber whole)
    {
        var entities = now.World.Entities;
        var damage = partyDamage.Aggregate((LargeNumber)0, (sum, party) => sum + party);
        var isWeak = damage < whole * (1 - Noticeable);
        var struck = fighters.Count(
            fighter => fighter is { } one && Recovery.IsNeeded(one.Status.GetCurrentDuration()));
        // Whoever is on his way has a place.
        var places = people.Count(place => place.Person is { UserAdventurerId: > 0 }) + (isUnlocking ? 1 : 0);
        var auto = entities.First<AutoPartyRunner.State>().WithDefault(default);
        var lent = now.Rules.LentStrength();
        view.Show(new(
            new(
                (damage * lent).Shown, isWeak ? fighters.Count(fighter => fighter is { Status.IsOn: true }) : 0,
                PlayerInfoUIRunner.Lent(lent)),
            HomeBonusOf(now.Rules, now.Dungeon),
            toolbox.Look(entities, places), places, struck, auto.GainToCallFor(Frames.Current.RealTime), CanRefill(),
            (calls.Waiting, CallsFirst(calls.Price <= now.Gold * Adviser.Small) ? calls.Payable.Count : 0),
            (calls.Price.Shown, gainOfWaiting.Shown),
            together.Now is { } all
                ? (all.Price.Shown, all.Leaping, leaper, all.Gain.Shown, all.Price <= countedGold)
                : null,
            NextNewcomer(now.Gold), isUnlocking));
    }

    /// <summary>
    /// A full party may have better things to do with its gold. His own row still calls back whoever waits.
    /// </summary>
    /// <param name="isSmall">The party hardly feels the price.</param>
    bool CallsFirst(bool isSmall) => isSmall || together.Now is not { } levels || levels.Levels <= 0
        || fighters.Count(fighter => fighter is not null) < InGameContents.MAX_PARTY_ADVENTURER_NUM
        || gainOfWaiting >= levels.Gain;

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
        if (!hasBought && time < nextCount)
            return false;
        countedGold = gold;
        if (hasBought)
            together = default;
        return true;
    }

    void CountTogether(ReadOnlyWorld world)
    {
        var isOffered = InGamePartyRunner.RaisesTogether(world);
        Together? next = isOffered ? InGamePartyRunner.RaiseAll(world, countedGold) : null;
        // Like the rows: more gold would add somebody to it in every other second. But no row shall do much more.
        if (next is not { } better || time >= nextTogether || together.Now is not { Leaping: > 0 } known
            || better.Gain > known.Gain * MuchMoreGain)
            OfferTogether(next);
        var canPay = Array.Exists(
            offers, offer => offer is { Buys: CoinConsumType.SlotLevelUp, Next.Levels: > 0 }
                && offer.Next.Cost <= countedGold);
        nextCount = time + (canPay ? SecondsToRead : SecondsBetweenLooks);
    }

    void OfferTogether(Together? next)
    {
        nextTogether = time + SecondsToStand;
        // Where nothing could be had there was nothing to read.
        together = together.Now is not { Leaping: > 0 } before ? new(next)
            : next is { } other && before.RaisesAs(other) ? together with { Now = next }
            : together.Change(next, time);
        leaper = next?.Members.FirstOrDefault(member =>
            member.Level > read[MasterData.PartySlots.GetOrder(member.Slot) - 1].Level).Name ?? "";
    }

    /// <summary>Who strikes and what is offered, by slot.</summary>
    void Look(Moment now)
    {
        var entities = now.World.Entities;
        Array.Clear(fighters);
        Array.Clear(partyDamage);
        isUnlocking = entities.First<InGamePartyRunner.UnlockState>().WithDefault(default).IsOnItsWay;
        var (next, count) = (InGamePartyRunner.NextSlot(entities), InGameContents.GetPartyBuyCount());
        entities.ForEach<InGamePartyRunner.SlotState, InGamePartyRunner.SlotParameterState>((slot, parameters) =>
            offers[slot.Order - 1] = OfferFor(slot, gold => SlotOffer.Of(
                now.Rules, slot, parameters.PurchaseCost, next, AdviceRunner.LevelsForSlot(entities, slot.Order, count),
                gold)));
        entities.ForEach<InGameCharacterRunner.CharacterState, InGameCharacterRunner.AttackState, StatusEffect.State>(
            (fighter, attack, status) =>
            {
                if (entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).TryGet(out var slot))
                    fighters[slot.Order - 1] = new(
                        attack.DpsIn(now.Rules), attack.DpsIn(now.Whole), attack.BaseInterval,
                        fighter.ToDamageMultiplierParameter(), status);
            });
    }

    /// <summary>
    /// What can be paid stays as it was read while gold goes elsewhere, and for a moment while more comes in.
    /// </summary>
    SlotOffer OfferFor(in InGamePartyRunner.SlotState slot, Func<LargeNumber, SlotOffer> offerWith)
    {
        ref var known = ref read[slot.Order - 1];
        var rests = countedGold <= known.Gold.Now || time < known.Until && countedGold < known.Gold.Now * MuchMore;
        if (known.Level == slot.Level && rests
            && offerWith(known.Gold.Now) is var before && before.Next.Cost <= countedGold)
            return before;
        known = (
            slot.Level,
            known.Level == slot.Level && countedGold > known.Gold.Now
                ? known.Gold.Change(countedGold, time)
                : new(countedGold),
            time + SecondsToStand);
        return offerWith(countedGold);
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
        if (time < nextLook)
            return canRefill;
        nextLook = time + 1;
        return canRefill = GameStatus.GetGameFase != GamePhase.Beta && people.Any(
            place => place.Row is UserAdventurerData user && Recovery.NeedsRest(user));
    }
}
