/*
 * Turns a press on a slot's gold button, or the wish to call everybody back, into a purchase and
 * its effects on the world. OfferOf finds what a slot sells, WhoWaits spreads the gold over those
 * who went home, and Call and Raise change the slot when their purchase runs them. A new slot
 * takes two steps: Unlock raises the flag in UnlockState and asks the server, then
 * OnRequestedUnlockSlot clears it, takes the gold and ends in the same Call.
 */
using static OSTREL.InGame.PartyInfoUIRunner;

namespace OSTREL.InGame;

/// <summary>
/// Slots are bought with gold, which is the client's: levels and lamps count at once, and the server hears of them.
/// Only a new slot waits for its answer, for it sends the adventurer.
/// </summary>
public sealed partial class InGamePartyRunner
{
    static Updater PurchaseUpdater() => Updater.Batch(
        Updater.CaseOf<SlotCoinConsumeMessage>(OnSlotCoinConsume),
        Updater.CaseOf<CallEverybodyMessage>(OnCallEverybody),
        Updater.CaseOf<RaiseEverybodyMessage>(OnRaiseEverybody),
        Updater.CaseOf<RequestedUnlockSlotMessage>(OnRequestedUnlockSlot));

    /// <summary>The first slot that is not the player's. He owns all before it.</summary>
    public static int NextSlot(ReadOnlyEntityCollection entities)
    {
        // Counting is enough only as long as the player's slots have no gap: with 1 to 4 unlocked
        // it gives 5, in whatever order the entities come.
        var next = 1;
        entities.ForEach<SlotState>(slot => next += slot.IsUnlock ? 1 : 0);
        return next;
    }

    /// <summary>
    /// How many have gone home with the last return, the places that the gold can call back, and their price. If it
    /// lasts for nobody, that is the price of the first.
    /// </summary>
    /// <param name="offers">By slot: the price rises with it.</param>
    internal static (int Waiting, List<int> Payable, LargeNumber Price) WhoWaits(
        IEnumerable<SlotOffer> offers, LargeNumber gold)
    {
        // Say three wait at 10, 30 and 50, and the gold is 45. If the first two are accepted, the
        // price is 40 and the third is weighed against the remaining 5. A refusal doesn't end the
        // loop, so waiting still comes to 3.
        var (waiting, payable, price, first) = (0, new List<int>(), (LargeNumber)0, (LargeNumber)0);
        foreach (var (place, offer) in offers.Index())
        {
            if (offer.Buys != CoinConsumType.SlotEnable)
                continue;
            if (waiting++ == 0)
                first = offer.Next.Cost;
            if (!Adviser.ComesAlong(payable.Count, offer.Next.Cost, gold - price))
                continue;
            payable.Add(place + 1);
            price += offer.Next.Cost;
        }
        return (waiting, payable, payable.Count > 0 ? price : first);
    }

    /// <summary>How many can be called back, and what that costs.</summary>
    internal static (int Count, LargeNumber Price) CanCall(Rules rules, ReadOnlyEntityCollection entities)
    {
        // WhoWaits reads the place from the index, so each offer has to lie at its order minus 1.
        // Slots where nobody waits keep the default, which holds their position.
        var offers = new SlotOffer[MasterData.PartySlots.GetCount];
        entities.ForEach<SlotState, SlotParameterState>((slot, parameters) =>
        {
            if (slot is { IsUnlock: true, IsEnbale: false })
                offers[slot.Order - 1] = new(
                    CoinConsumType.SlotEnable, new(rules.SlotActivationCost(parameters.PurchaseCost), Levels: 1));
        });
        var (_, payable, price) = WhoWaits(offers, Run.Of(entities).Gold);
        // Where nobody can be paid for, the price of the first is dropped and both values are 0.
        return payable.Count > 0 ? (payable.Count, price) : default;
    }

    static Command OnSlotCoinConsume(World world, SlotCoinConsumeMessage message)
    {
        // The server pays a new slot from the gold that it knows of: until then nothing else is bought.
        if (world.Entities.First<UnlockState>().WithDefault(default).IsOnItsWay
            || !SlotWith(world, message.SlotOrder).TryGet(out var slot))
            return Command.None;
        // The gold in the message leads to the same number of levels as on the button, even if
        // more has come in since. Whether a new slot can be paid is still checked against the run
        // as it is now.
        var (buys, next) = OfferOf(world, slot, message.Gold ?? Run.Of(world).Gold);
        return buys switch
        {
            CoinConsumType.SlotUnlock when next.IsPayable(Run.Of(world).Player) =>
                Unlock(world, message.SlotOrder, next.Cost),
            CoinConsumType.SlotEnable => next.Buy(
                world, CoinChangeReason.SlotUpdate, "SlotEnable_Coins_Consume", () => Call(slot)),
            CoinConsumType.SlotLevelUp => next.Buy(
                world, CoinChangeReason.SlotUpdate, "SlotLevelUp_Coins_Consume",
                () => Command.Batch(
                    Raise(Rules.Of(world), slot, next.Levels), InGameEventRunner.CountLevels(
                        next.Levels, BeginnerMissionData.CompletionEnum.TogglePurchaseButtonForParty))),
            _ => Command.None,
        };
    }

    static Command OnCallEverybody(World world, CallEverybodyMessage _)
    {
        // An order without an entity gives a default offer instead of being left out, or all later
        // places would move down by one.
        var offers = Enumerable.Range(1, MasterData.PartySlots.GetCount)
            .Select(order => SlotWith(world, order).Unwrap(slot => OfferOf(world, slot, Run.Of(world).Gold), default));
        var (_, payable, price) = WhoWaits(offers, Run.Of(world).Gold);
        // One payment covers them all, so the calls in the callback take no gold themselves.
        return new GoldPurchase(price, (uint)payable.Count).Buy(
            world, CoinChangeReason.SlotUpdate, "SlotEnable_Coins_Consume",
            () => Command.Batch(payable.Select(order => SlotWith(world, order).Unwrap(Call, Command.None))));
    }

    /// <summary>The adventurer comes to his place.</summary>
    static Command Call(Entity slot) => Call(slot, isNew: false);

    static Command Call(Entity slot, bool isNew)
    {
        SE.Play(SEType.UseGold);
        slot.Inspect<SlotState>((ref state) => state.IsEnbale = true);
        // Read after the change and copied, so the message below doesn't look at the slot again.
        var (id, state) = (slot.Id, slot.Get<SlotState>().WithDefault(default));
        // What he brings home counts from now on, not from the next report.
        if (PlayerData.UserDungeonPartySlots.TryGetData((uint)state.UserTableId, out var row))
            PlayerData.UserDungeonPartySlots.Replace(row with { Enable = true });
        return Dispatch.Just(_ => new InGameCharacterRunner.GenerationMessage(
            state.UserDungeonAdventurerId, id, state.Order, isNew));
    }

    /// <summary>Some levels teach the adventurer a skill, which may help the whole party.</summary>
    static Command Raise(Rules rules, Entity slot, uint levels)
    {
        SE.Play(SEType.UseGold);
        // Skills known after the levels minus those known before: from one skill to two it is -1 +
        // 2 = 1. Only then are the rules worked out again for everybody, since the DPS set here
        // still uses the old ones.
        var learned = 0;
        slot.Inspect((ref SlotState state, ref SlotParameterState parameters) =>
        {
            learned -= SlotSkills.CountAt(state.Level);
            state.Level += levels;
            learned += SlotSkills.CountAt(state.Level);
            parameters.DPS = parameters.DpsAt(rules, state.Level, state.Order);
        });
        var order = slot.Get<SlotState>().Unwrap(state => state.Order, 0);
        return Command.Batch(
            Dispatch.Just(_ => new RaisedMessage(order)),
            learned > 0 ? Dispatch.Just<CalculationAdventurerParameterMessage>() : Command.None);
    }

    static Command Unlock(World world, int order, LargeNumber cost)
    {
        SE.Play(SEType.UseGold);
        // Raised before the call goes out, so that a second press can't ask for another slot
        // meanwhile. No gold is taken yet.
        world.Entities.InspectFirst<UnlockState>((ref state) => state.IsOnItsWay = true);
        NextGuest.Light(Run.Of(world).Id, order);
        if (SixLampsRunner.IsAtHome(world))
            SixLampsRunner.ShowOnceLit(order);
        return Dispatch.FromTask(async (now, cancel) =>
        {
            // The report goes first, so that the server knows the gold. If it fails, the slot
            // isn't asked for at all.
            var run = Run.Of(now).Id;
            if (!(await RunReport.Send("SlotUnlock_Coins_Consume", now, cancel)).IsSuccessful
                || (await ApiList.UnlockParty(run, Command.None, cancel)).Response is not UnlockPartyResponse reply)
                return new RequestedUnlockSlotMessage(IsSuccessful: false, null, order, cost);
            // Stored before the message is sent, because Call looks up the new slot's row there.
            PlayerData.UserDungeonPartySlots.UpdateByData(reply.UserDungeonPartySlots);
            // The highest slot of the reply counts as the new one. An empty reply gives null,
            // which is handled like a refusal.
            return new(IsSuccessful: true, reply.UserDungeonPartySlots.MaxBy(slot => slot.SlotId), order, cost);
        });
    }

    static Command OnRequestedUnlockSlot(World world, RequestedUnlockSlotMessage message)
    {
        using var unlock = WebRequest.TakeOver();
        // Cleared before any return, or a refusal would block the slot buttons for good.
        world.Entities.InspectFirst<UnlockState>((ref state) => state.IsOnItsWay = false);
        if (message.UserDungeonPartySlotData is not { } row
            || !SlotWith(world, message.SelectSlotOrder).TryGet(out var slot))
            return Command.None;

        // The cost is the one from the moment of the press, carried through the call and not
        // worked out again.
        new GoldPurchase(message.Cost, Levels: 1).Pay(world, CoinChangeReason.SlotUpdate);
        // Has to come before Call, which takes the adventurer and the row's number from this
        // state.
        slot.Inspect<SlotState>((ref state) => (
            state.IsUnlock, state.IsEnbale, state.UserDungeonAdventurerId, state.UserTableId) = (
            true, row.Enable, row.UserDungeonAdventurer?.Id ?? 0, row.Id));
        return Command.Batch(Call(slot, isNew: true), Dispatch.Just<GoldPurchase.BoughtMessage>());
    }

    static SlotOffer OfferOf(World world, Entity slot, LargeNumber gold) => SlotOffer.Of(
        Rules.Of(world), slot.Get<SlotState>().WithDefault(default),
        slot.Get<SlotParameterState>().WithDefault(default).PurchaseCost, NextSlot(world.Entities),
        AdviceRunner.LevelsForSlot(
            world.Entities, slot.Get<SlotState>().WithDefault(default).Order,
            InGameContents.GetPartyBuyCount()),
        gold);

    internal static Maybe<Entity> SlotWith(World world, int order) =>
        world.Entities.FirstEntity<SlotState>((_, slot) => slot.Order == order);

    static bool IsWatched(ReadOnlyEntityCollection entities, EntityId party) =>
        Run.Of(entities).Battle.SelectPartyEntityId == party;
}
