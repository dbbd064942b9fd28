using static OSTREL.InGame.PartyInfoUIRunner;

namespace OSTREL.InGame;

/// <summary>
/// What gold buys in the party tab. Nobody can read a price that runs with the gold, so prices stand for a while, and
/// whoever presses pays what he has read.
/// </summary>
/// <param name="places">Of all parties.</param>
sealed class PartyPrices(int places)
{
    /// <summary>Seconds until prices are counted anew: where any can be paid, and where none can.</summary>
    const double SecondsToRead = 3, SecondsBetweenLooks = 0.25;

    /// <summary>A row's offer that can be paid stands until there is so many times the gold.</summary>
    const int MuchMore = 4;

    /// <summary>How long an offer stands that is for all together, or for fewer levels than were asked for.</summary>
    const double SecondsToStand = 10;

    /// <summary>
    /// Levels that cost so many times as much as the cheapest are worth a look, when none can be paid.
    /// </summary>
    const double LittleMore = 1.3;

    /// <summary>
    /// An offer for all together is replaced early by one that gains this many times as much. If it can be paid, so
    /// must the other, and not before it could be read and pressed.
    /// </summary>
    const double MuchMoreGain = 1.5, SecondsToPress = 3;

    readonly SlotOffer[] offers = new SlotOffer[places];
    readonly (LargeNumber Level, Promise<LargeNumber> Gold, double Until)[] read =
        new (LargeNumber, Promise<LargeNumber>, double)[places];

    double time, nextCount, offeredTogether;
    LargeNumber seenGold, countedGold, countedDamage;
    Promise<Together?> together;

    /// <summary>By slot over all parties, from 0.</summary>
    public IReadOnlyList<SlotOffer> Offers => offers;

    /// <summary>Who waits at home, and who of them comes with the next call.</summary>
    public (int Waiting, List<int> Payable, LargeNumber Price) Calls { get; private set; } = (0, [], 0);

    /// <summary>The prices have just been counted anew, so whatever was worked out from the last ones is old.</summary>
    public bool AreNew { get; private set; }

    /// <summary>The levels for all together that are offered now; nothing while there is no such button.</summary>
    public Together? Together => together.Now;

    /// <summary>The next friend would be felt, or was a moment ago.</summary>
    public bool FeelsFriend { get; private set; }

    /// <summary>The name of the first member whom these levels raise.</summary>
    public string Leaper { get; private set; } = "";

    public bool CanPayTogether => together.Now?.Price <= seenGold;

    bool CanPayFriend => Array.Exists(
        offers, offer => offer.Buys == CoinConsumType.SlotUnlock && offer.Next.Cost <= seenGold);

    /// <summary>The levels for all together that a press buys: those that the player has read.</summary>
    public Together TogetherAsRead => together.ReadAt(time) ?? default(Together) with { Members = [] };

    /// <summary>
    /// The gold for which the shown price of a slot was worked out. A press pays that price, whatever has come in or
    /// was bought elsewhere since.
    /// </summary>
    public LargeNumber GoldAsRead(int order) => read[order - 1].Gold.ReadAt(time);

    /// <summary>Works out what each slot offers.</summary>
    public void Look(ReadOnlyWorld world)
    {
        time = Frames.Current.RealTime.TotalSeconds;
        var (rules, entities, owned) = (Rules.Of(world), world.Entities, Run.Of(world).Gold);
        CountGold(owned);
        var (next, count) = (InGamePartyRunner.NextSlot(entities), InGameContents.GetPartyBuyCount());
        entities.ForEach<InGamePartyRunner.SlotState, InGamePartyRunner.SlotParameterState>((slot, parameters) =>
        {
            var levels = AdviceRunner.LevelsForSlot(entities, slot.Order, count);
            offers[slot.Order - 1] = OfferFor(
                slot, levels, gold => SlotOffer.Of(rules, slot, parameters.PurchaseCost, next, levels, gold));
        });
        Calls = InGamePartyRunner.WhoWaits(offers, owned);
    }

    /// <summary>Works out what is offered for all together, once it is known what each slot offers.</summary>
    /// <param name="damage">
    /// Of the party with everybody on his feet. Whoever has come or learned something may help the others.
    /// </param>
    public void LookTogether(ReadOnlyWorld world, LargeNumber damage)
    {
        var isAnother = damage != countedDamage;
        countedDamage = damage;
        if (AreNew || isAnother)
            CountTogether(world, isAnother);
    }

    /// <summary>
    /// Less gold than before means that something has been bought, and then all prices must be right at once.
    /// </summary>
    void CountGold(LargeNumber gold)
    {
        var hasBought = gold < seenGold;
        seenGold = gold;
        AreNew = hasBought || time >= nextCount;
        if (AreNew)
            countedGold = gold;
        if (hasBought)
            together = default;
    }

    /// <summary>
    /// What can be paid stays as it was read while gold comes and goes: a price must not change under the hand. But the
    /// whole number that the player has asked for is offered as soon as it can be paid.
    /// </summary>
    /// <param name="levels">That the player has asked for, if he wants a certain number.</param>
    SlotOffer OfferFor(in InGamePartyRunner.SlotState slot, int levels, Func<LargeNumber, SlotOffer> offerWith)
    {
        ref var known = ref read[slot.Order - 1];
        if (known.Level == slot.Level && countedGold < known.Gold.Now * MuchMore
            && offerWith(known.Gold.Now) is var before && before.Next.Cost <= countedGold
            && (before.Next.Levels >= levels || countedGold <= known.Gold.Now
                || (time < known.Until && offerWith(countedGold).Next.Levels < levels)))
            return before;
        known = (
            slot.Level,
            known.Level == slot.Level && countedGold > known.Gold.Now
                ? known.Gold.Change(countedGold, time)
                : new(countedGold),
            time + SecondsToStand);
        return offerWith(countedGold);
    }

    void CountTogether(ReadOnlyWorld world, bool isAnother)
    {
        // Once his button has shone, it does so as long as the gold lasts for him.
        FeelsFriend = (FeelsFriend && CanPayFriend) || InGamePartyRunner.FeelsFriend(world, seenGold);
        var next = InGamePartyRunner.RaisesTogether(world) ? OfferForAll(world) : null;
        // Growing gold would add somebody to this offer in every other second, so it stands like the rows.
        if (isAnother || next is not { } better || time >= offeredTogether + SecondsToStand
            || together.Now is not { } known
            || (better.Price <= seenGold && !CanPayTogether)
            || (better.Gain > known.Gain * MuchMoreGain
                && (!CanPayTogether || (better.Price <= seenGold && time >= offeredTogether + SecondsToPress))))
            OfferTogether(next);
        var canPay = Array.Exists(
            offers, offer => offer is { Buys: CoinConsumType.SlotLevelUp, Next.Levels: > 0 }
                && offer.Next.Cost <= countedGold);
        nextCount = time + (canPay ? SecondsToRead : SecondsBetweenLooks);
    }

    /// <summary>Whoever can't pay yet sees whom his gold will raise next, but only if he will feel it.</summary>
    Together? OfferForAll(ReadOnlyWorld world)
    {
        var now = InGamePartyRunner.RaiseAll(world, seenGold);
        var next = now.Leaping > 0 ? now : InGamePartyRunner.RaiseAll(world, now.Price * LittleMore);
        var (rules, seats, isSaving) = (
            Rules.Of(world), GuildReader.SeatsOf(world), together.Now is not null && !CanPayTogether);
        if (next.Leaping > 0 && next.Price > seenGold && !next.IsFelt(rules))
            next = InGamePartyRunner.NextFelt(world);
        return next.Leaping > 0
            ? next.OrNextLeap(rules, Run.DungeonOf(world), seats, seenGold, GuildReader.IncomeIn(world), isSaving)
            : null;
    }

    void OfferTogether(Together? next)
    {
        offeredTogether = time;
        // A price that nobody could pay is no promise, so the next one counts at once.
        together = !CanPayTogether ? new(next)
            : next is { } other && together.Now!.Value.RaisesAs(other) ? together with { Now = next }
            : together.Change(next, time);
        Leaper = next?.Members.FirstOrDefault(member =>
            member.Level > read[MasterData.PartySlots.GetOrder(member.Slot) - 1].Level).Name ?? "";
    }
}
