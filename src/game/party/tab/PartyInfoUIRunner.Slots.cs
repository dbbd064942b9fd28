namespace OSTREL.InGame;

/// <summary>What gold buys for each slot. Slots are owned from the first one on, without a gap.</summary>
public sealed partial class PartyInfoUIRunner
{
    /// <summary>The party to which a slot belongs.</summary>
    public static int CurrentPartyOrder(int slotOrder) =>
        (slotOrder + InGameContents.MAX_PARTY_ADVENTURER_NUM - 1) / InGameContents.MAX_PARTY_ADVENTURER_NUM;

    /// <summary>The slot behind the last one that the player owns, with its party. (0, 0) when he owns all.</summary>
    public static (int PartyOrder, int SlotOrder) NextPartyOrderAndSlotOrder(int slotId)
    {
        var slots = MasterData.PartySlots.GetAll().OrderBy(row => row.PartyNum).ThenBy(row => row.Id).ToList();
        var next = slots.FindIndex(row => row.Id == slotId) + 1;
        return next < slots.Count ? (slots[next].PartyNum, next + 1) : (0, 0);
    }

    /// <summary>Something about the slots must be drawn anew. The count only rises, so no change gets lost.</summary>
    public static void UpdateSlotNotification(World world) =>
        world.Entities.InspectFirst<State>((ref tab) => tab.UpdateCount++);

    /// <summary>Finds an offer for each slot and opens the tab. Purchases on their way are left alone.</summary>
    static void OfferAll(World world)
    {
        var owned = PlayerData.UserDungeonPartySlots.GetAll();
        if (owned.Count == 0)
            return;
        var next = NextPartyOrderAndSlotOrder(owned.Max(slot => slot.SlotId));
        var gold = Run.Of(world).Gold;
        var slots = world.Entities.AsReadOnly()
            .ToList<InGamePartyRunner.SlotState, InGamePartyRunner.SlotState>(slot => slot);
        foreach (var slot in slots)
        {
            var found = world.Entities.FirstEntity<SlotCoinConsumeState>((_, other) => other.Order == slot.Order);
            var offer = found.Get<SlotCoinConsumeState>().WithDefault(new() { Order = slot.Order });
            if (offer.ProgressType != CoinConsumeProgressType.None)
                continue;
            (offer.PartyEntityId, offer.CoinConsumType) = (slot.PartyEntityId, KindOf(slot, next.SlotOrder));
            (offer.Cost, offer.CalculateBuyCount) = (0, 0);
            InGamePartyRunner.Price(Rules.Of(world), ref offer, InGamePartyRunner.SlotWith(world, slot.Order), gold);
            if (found == Maybe.Nothing)
                world.CreateEntity(offer);
            else
                found.Inspect<SlotCoinConsumeState>((ref state) => state = offer);
        }
        world.Entities.InspectFirst<State>((ref tab) =>
            (tab.IsReady, tab.NextUnlockPartyOrder, tab.NextUnlockSlotOrder) = (true, next.PartyOrder, next.SlotOrder));
    }

    /// <summary>
    /// Who has gone home with the last return, and what calls back as many as the gold lasts for. When it lasts for
    /// nobody, that is the price of the first.
    /// </summary>
    /// <param name="offers">By slot: the price rises with it.</param>
    internal static (int Waiting, List<int> Payable, LargeNumber Price) WhoWaits(
        IEnumerable<SlotCoinConsumeState> offers, LargeNumber gold)
    {
        var (waiting, payable, price, first) = (0, new List<int>(), (LargeNumber)0, (LargeNumber)0);
        foreach (var offer in offers)
        {
            if (offer.CoinConsumType != CoinConsumType.SlotEnable
                || offer.ProgressType != CoinConsumeProgressType.None)
                continue;
            if (waiting++ == 0)
                first = offer.Cost;
            if (price + offer.Cost > gold)
                continue;
            payable.Add(offer.Order);
            price += offer.Cost;
        }
        return (waiting, payable, payable.Count > 0 ? price : first);
    }

    static Command OnCallEverybody(World world, CallEverybodyMessage _)
    {
        var offers = world.Entities.AsReadOnly()
            .ToList<SlotCoinConsumeState, SlotCoinConsumeState>(offer => offer).OrderBy(offer => offer.Order);
        var (_, payable, _) = WhoWaits(offers, Run.Of(world).Gold);
        return Command.Batch(payable.Select(order =>
        {
            var offer = world.Entities.FirstEntity<SlotCoinConsumeState>((_, other) => other.Order == order);
            return Dispatch.Just(_ => new OnCoinConsumeMessage(
                Blocking: false, offer.Unwrap(found => found.Id, EntityId.None), AfterLevel: 0, IsAutoDebug: false));
        }));
    }

    static CoinConsumType KindOf(InGamePartyRunner.SlotState slot, int nextSlot) =>
        nextSlot != 0 && slot.Order > nextSlot ? CoinConsumType.None
        : slot.Order == nextSlot ? CoinConsumType.SlotUnlock
        : slot.IsEnbale ? CoinConsumType.SlotLevelUp
        : CoinConsumType.SlotEnable;

    internal static void InspectOffer(World world, int order, StateWriter<SlotCoinConsumeState> change) =>
        world.Entities.FirstEntity<SlotCoinConsumeState>((_, offer) => offer.Order == order).Inspect(change);
}
