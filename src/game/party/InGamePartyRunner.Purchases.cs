using static OSTREL.InGame.PartyInfoUIRunner;

namespace OSTREL.InGame;

/// <summary>
/// Slots are bought with gold, which is the client's: levels and lamps count at once, and the server hears of them.
/// Only a new slot waits for its answer, for it sends the adventurer. However it ends, the slot's button works again.
/// </summary>
public sealed partial class InGamePartyRunner
{
    static Updater PurchaseUpdater() => Updater.Batch(
        Updater.CaseOf<SlotCoinConsumeMessage>(OnSlotCoinConsume),
        Updater.CaseOf<RequestSlotUpdateDungeonMessage>(OnRequestSlotUpdateDungeon),
        Updater.CaseOf<RequestedSlotUpdateDungeonMessage>(OnRequestedSlotUpdateDungeon),
        Updater.CaseOf<RequestUnlockSlotMessage>(OnRequestUnlockSlot),
        Updater.CaseOf<RequestedUnlockSlotMessage>(OnRequestedUnlockSlot));

    /// <summary>Prices all slots anew but these two.</summary>
    public static void CaclulateSlotCostAndBuyCount(World world, int selectOrder, int nextUnlockSlotOrder)
    {
        var gold = Run.Of(world).Gold;
        world.Entities.ForEach<SlotCoinConsumeState>((ref offer) =>
        {
            if (offer.Order != selectOrder && offer.Order != nextUnlockSlotOrder)
                Price(Rules.Of(world), ref offer, SlotWith(world, offer.Order), gold);
        });
        UpdateSlotNotification(world);
    }

    static Command OnSlotCoinConsume(World world, SlotCoinConsumeMessage message)
    {
        var offer = world.Entities.Get<SlotCoinConsumeState>(message.SlotCoinConsumeEntityId).WithDefault(default);
        var found = world.Entities.FirstEntity<SlotState>(
            (_, other) => other.PartyEntityId == offer.PartyEntityId && other.Order == offer.Order);
        var isPossible = found.Get<SlotState>().TryGet(out var slot) && Run.Of(world).Gold >= offer.Cost
            && (offer.CoinConsumType == CoinConsumType.SlotUnlock) != slot.IsUnlock;
        if (!isPossible || offer.CoinConsumType == CoinConsumType.None)
            return Refuse(world, offer.Order);

        SE.Play(SEType.UseGold);
        if (offer.CoinConsumType == CoinConsumType.SlotUnlock)
            return Dispatch.Just(_ => new RequestUnlockSlotMessage(
                offer.PartyEntityId, offer.Order, offer.Cost, message.IsAutoDebug));

        Pay(world, offer.Cost);
        var bought = Command.None;
        if (offer.CoinConsumType == CoinConsumType.SlotLevelUp)
        {
            bought = RaiseLevel(Rules.Of(world), found, offer.CalculateBuyCount);
            OfferLevels(world, offer.Order);
        }
        else
        {
            found.Inspect<SlotState>((ref state) => state.IsEnbale = true);
        }
        CaclulateSlotCostAndBuyCount(world, offer.Order, nextUnlockSlotOrder: -1);
        return Command.Batch(bought, Dispatch.Just(_ => new RequestSlotUpdateDungeonMessage(
            slot.UserDungeonAdventurerId, found.Unwrap(row => row.Id, EntityId.None), offer.Order,
            offer.CoinConsumType, message.IsAutoDebug)));
    }

    /// <summary>
    /// The next levels can be bought at once, so that a held button does not wait for the server. From the first level
    /// that teaches a skill on, each level may change what the adventurer can do.
    /// </summary>
    static Command RaiseLevel(Rules rules, Maybe<Entity> slot, LargeNumber levels)
    {
        var (id, order, isSkilled) = (0u, 0, false);
        slot.Inspect((ref SlotState state, ref SlotParameterState parameters) =>
        {
            state.BeforeLevel = state.Level;
            state.Level = LargeNumber.Min(state.Level + levels, LevelCap);
            parameters.DPS = parameters.DpsAt(rules, state.Level, state.Order);
            (id, order) = (state.UserDungeonAdventurerId, state.Order);
            isSkilled = state.Level >= MasterData.PartySlotSkillLevels.FirstData.ConditionLevel;
        });
        return Command.Batch(
            Dispatch.Just(_ => new ReflectedInUIMessage(CoinConsumType.SlotLevelUp, order)),
            isSkilled
                ? Dispatch.Just<CalculationAdventurerParameterMessage>()
                : Command.None);
    }

    static Command OnRequestSlotUpdateDungeon(World world, RequestSlotUpdateDungeonMessage message)
    {
        WillReport(world, UpdateDungeonTaskType.UpdatePartySlots);
        var caller = message.BeforeType switch
        {
            CoinConsumType.SlotEnable => "SlotEnable_Coins_Consume",
            CoinConsumType.SlotLevelUp => "SlotLevelUp_Coins_Consume",
            _ => "Not Found",
        };
        return Dispatch.FromTask(async (now, cancel) =>
        {
            var result = await InGameStageRunner.Report(caller, now, cancel);
            if (result.Response is UpdateDungeonResponse reply)
                PlayerData.UserDungeonPartySlots.UpdateByData(UpdateDungeonHelper.UpdateDungeonSlotDataToPartySlotData(
                    reply.UpdateDungeonUserDungeonPartySlotData));
            return new RequestedSlotUpdateDungeonMessage(
                result.IsSuccessful, message.UserDungeonAdventurerId, message.SlotEntityId, message.SelectSlotOrder,
                message.BeforeType);
        });
    }

    static Command OnRequestedSlotUpdateDungeon(World world, RequestedSlotUpdateDungeonMessage message)
    {
        // The gold is gone and the slot is better for it, so the server must hear of it all the same.
        if (!message.IsSuccessful)
            WillReport(world, UpdateDungeonTaskType.UpdatePartySlots);
        if (message.BeforeType != CoinConsumType.SlotEnable)
            return Command.None;
        OfferLevels(world, message.SelectSlotOrder);
        return Dispatch.Just(_ => new InGameCharacterRunner.GenerationMessage(
            message.UserDungeonAdventurerId, message.SlotEntityId, message.SelectSlotOrder, message.BeforeType));
    }

    static Command OnRequestUnlockSlot(World world, RequestUnlockSlotMessage message) =>
        Dispatch.FromTask(async (now, cancel) =>
        {
            var refusal = new RequestedUnlockSlotMessage(
                IsSuccessful: false, null, message.PartyEntityId, message.SelectSlotOrder, message.Cost);
            var run = Run.Of(now).Id;
            // The server looks at the gold that it knows of.
            if (!(await InGameStageRunner.Report("SlotUnlock_Coins_Consume", now, cancel)).IsSuccessful
                || (await ApiList.UnlockParty(run, Command.None, cancel)).Response is not UnlockPartyResponse reply)
                return refusal;
            PlayerData.UserDungeonPartySlots.UpdateByData(reply.UserDungeonPartySlots);
            return refusal with
            {
                IsSuccessful = true,
                UserDungeonPartySlotData = reply.UserDungeonPartySlots.MaxBy(slot => slot.SlotId),
            };
        });

    static Command OnRequestedUnlockSlot(World world, RequestedUnlockSlotMessage message)
    {
        using var unlock = Disposable.Create(WebRequest.Instance.RemoveAPILockRequest);
        var order = message.SelectSlotOrder;
        if (!message.IsSuccessful || message.UserDungeonPartySlotData is not { } row)
            return Refuse(world, order);

        Pay(world, message.Cost);
        WillReport(world, UpdateDungeonTaskType.UpdatePartySlots);
        var slot = SlotWith(world, order);
        var adventurer = row.UserDungeonAdventurer?.Id ?? 0;
        slot.Inspect<SlotState>((ref state) => (
            state.IsUnlock, state.IsEnbale, state.UserDungeonAdventurerId, state.UserTableId) = (
            true, row.Enable, adventurer, row.Id));
        OfferLevels(world, order);
        var next = NextPartyOrderAndSlotOrder(row.SlotId);
        world.Entities.InspectFirst<PartyInfoUIRunner.State>(
            (ref tab) => (tab.NextUnlockPartyOrder, tab.NextUnlockSlotOrder) = next);
        InspectOffer(world, next.SlotOrder, (ref offer) =>
        {
            offer.CoinConsumType = CoinConsumType.SlotUnlock;
            Price(Rules.Of(world), ref offer, SlotWith(world, offer.Order), Run.Of(world).Gold);
        });
        CaclulateSlotCostAndBuyCount(world, order, next.SlotOrder);
        return Dispatch.Just(_ => new InGameCharacterRunner.GenerationMessage(
            adventurer, slot.Unwrap(found => found.Id, EntityId.None), order, CoinConsumType.SlotUnlock));
    }

    /// <summary>Nothing has been bought; the button is free again.</summary>
    static Command Refuse(World world, int order)
    {
        InspectOffer(world, order, (ref offer) => offer.ProgressType = CoinConsumeProgressType.None);
        UpdateSlotNotification(world);
        return Command.None;
    }

    static void OfferLevels(World world, int order) => InspectOffer(world, order, (ref offer) =>
    {
        (offer.BeforeCoinConsumType, offer.CoinConsumType) = (offer.CoinConsumType, CoinConsumType.SlotLevelUp);
        Price(Rules.Of(world), ref offer, SlotWith(world, order), Run.Of(world).Gold);
    });

    internal static void Price(
        Rules rules, ref SlotCoinConsumeState offer, Maybe<Entity> entity, LargeNumber gold)
    {
        if (!entity.Get<SlotState>().TryGet(out var slot)
            || !entity.Get<SlotParameterState>().TryGet(out var parameters))
            return;
        if (offer.CoinConsumType == CoinConsumType.SlotLevelUp)
            (offer.Cost, offer.CalculateBuyCount) = rules.SlotMultipleLevelUpCost(
                gold, InGameContents.GetPartyBuyCount(), parameters.PurchaseCost, slot.Level, LevelCap,
                InGameCharacterRunner.FindAdventurer(slot.UserDungeonAdventurerId, out _, out var user)
                    ? user.Adventurer
                    : null);
        else if (offer.CoinConsumType != CoinConsumType.None)
            (offer.Cost, offer.CalculateBuyCount) = (
                rules.SlotActivationCost(parameters.PurchaseCost), 1);
    }

    internal static Maybe<Entity> SlotWith(World world, int order) =>
        world.Entities.FirstEntity<SlotState>((_, slot) => slot.Order == order);

    static int LevelCap => MasterData.GameIntSetting.GetDataByLabel("PARTY_SLOTS_MAX_LEVEL");

    static void Pay(World world, LargeNumber gold) => world.Entities.InspectFirst<PlayerState>(
        (ref player) => player.Coin = player.Coin.WithSubtracted(gold, CoinChangeReason.SlotUpdate));

    static bool IsWatched(ReadOnlyEntityCollection entities, EntityId party) =>
        Run.Of(entities).Battle.SelectPartyEntityId == party;

    static void WillReport(World world, UpdateDungeonTaskType task) =>
        world.Entities.InspectFirst<InGameStageRunner.UpdateDungeonTaskState>((ref state) => state.TaskSet.Add(task));
}
