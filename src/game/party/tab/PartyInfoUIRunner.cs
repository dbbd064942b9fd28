namespace OSTREL.InGame;

/// <summary>
/// The party tab. It shows the slots of all parties as they are in each frame, and takes the player's orders. The party
/// runner carries out what is bought.
/// </summary>
public sealed partial class PartyInfoUIRunner(FooterUI footer) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.PartyInfo;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(RenderPartyInfoUI()),
        Updater.CaseOf<InGameRunner.InitMessage>(OnInit),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnSpawnLoaded),
        Updater.CaseOf<RequestGetPartyDataMessage>(OnRequestGetPartyData),
        Updater.CaseOf<RequestedGetPartyDataMessage>(OnRequestedGetPartyData),
        Updater.CaseOf<OnCoinConsumeMessage>(OnCoinConsume),
        Updater.CaseOf<CallEverybodyMessage>(OnCallEverybody),
        Updater.CaseOf<ReflectedInUIMessage>(OnReflectedInUI),
        Updater.CaseOf<OnBuyCountChangedMessage>(OnBuyCountChanged),
        Updater.CaseOf<RecalculateMessage>(OnRecalculate),
        Updater.CaseOf<UpdateAdventurerMessage>(OnUpdateAdventurer),
        Updater.CaseOf<UpdatePartyAdventurerMessage>(OnUpdatePartyAdventurer),
        Updater.CaseOf<CompleteUpdateAdventurerMessage>(OnCompleteUpdateAdventurer),
        Updater.CaseOf<CompleteUpdateDungeonChangeSlotMessage>(OnCompleteUpdateDungeonChangeSlot),
        Updater.CaseOf<FooterUILoadingActiveMessage>(
            (_, message) => Render.Just(_ => footer.LoadDisplay(message.IsActive))));

    Command RenderPartyInfoUI() => Spawner<State>.Spawn(
        Spawnable.FromTemplate(
            () => new PartyInfoUI(MasterData.PartySlots.GetAll().Max(slot => slot.PartyNum)), footer.Window),
        (_, entity, _, view) => Bind(entity.Id, view));

    /// <summary>
    /// While the screen is still dark, the tab opens once. So all in it has been painted before the player taps it.
    /// </summary>
    static Command OnInit(World world, InGameRunner.InitMessage _)
    {
        world.CreateEntity(State.New());
        return Command.None;
    }

    static Command OnSpawnLoaded(World world, InGameRunner.SpawnLoadedMessage _)
    {
        world.Entities.FirstEntity<State>().Inspect(tab => tab.Destroy());
        return Command.None;
    }

    /// <summary>What the game knows of the slots is enough to begin with. The server only confirms it.</summary>
    static Command OnRequestGetPartyData(World world, RequestGetPartyDataMessage message)
    {
        OfferAll(world);
        return Dispatch.FromTask(async (now, cancel) => new RequestedGetPartyDataMessage(
            await PlayerData.UserDungeonPartySlots.SyncFromServer(Run.Of(now).Id, cancel),
            message.LevelCap));
    }

    static Command OnRequestedGetPartyData(World world, RequestedGetPartyDataMessage message)
    {
        if (message.IsSuccessful)
            OfferAll(world);
        return Command.None;
    }

    static Command OnCoinConsume(World world, OnCoinConsumeMessage message)
    {
        var isFree = false;
        // Of two presses in one frame only the first one finds the slot free.
        world.Entities.Get(message.SlotCoinConsumedEntityId).Inspect<SlotCoinConsumeState>((ref offer) =>
        {
            isFree = !message.Blocking && offer.ProgressType == CoinConsumeProgressType.None;
            if (isFree)
                (offer.ProgressType, offer.AfterLevel) = (CoinConsumeProgressType.InProgress, message.AfterLevel);
        });
        return isFree
            ? Dispatch.Just(_ => new InGamePartyRunner.SlotCoinConsumeMessage(
                message.SlotCoinConsumedEntityId, message.IsAutoDebug))
            : Command.None;
    }

    static Command OnReflectedInUI(World world, ReflectedInUIMessage message)
    {
        InspectOffer(world, message.SlotOrder, (ref offer) =>
            (offer.ProgressType, offer.BeforeCoinConsumType) = (CoinConsumeProgressType.None, CoinConsumType.None));
        return Command.None;
    }

    static Command OnBuyCountChanged(World world, OnBuyCountChangedMessage message) => Command.Batch(
        message.BeforeBuyCount != message.AfterBuyCount
            ? Dispatch.Just(_ => new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
                BeginnerMissionData.CompletionEnum.TogglePurchaseButtonForParty))
            : Command.None,
        Dispatch.Just<RecalculateMessage>());

    static Command OnRecalculate(World world, RecalculateMessage _)
    {
        var (rules, gold) = (Rules.Of(world), Run.Of(world).Gold);
        world.Entities.ForEach<SlotCoinConsumeState>((ref offer) =>
        {
            // What the player has pressed costs what it said then.
            if (offer.ProgressType != CoinConsumeProgressType.InProgress)
                InGamePartyRunner.Price(rules, ref offer, InGamePartyRunner.SlotWith(world, offer.Order), gold);
        });
        UpdateSlotNotification(world);
        return Command.None;
    }

    static Command OnUpdateAdventurer(World world, UpdateAdventurerMessage message)
    {
        List<uint> noted = [message.UserAdventurerId];
        world.Entities.InspectFirst<State>((ref tab) =>
        {
            Note(tab, message.UserAdventurerId);
            noted = tab.UpdateUserAdventuerIds;
        });
        var changed = PlayerData.UserDungeonAdventurer.GetAll()
            .Where(row => noted.Contains(row.UserAdventurerId)).Select(row => row.Id).ToList();
        if (message.IsImmediatelyReflected && changed.Count > 0)
            return Dispatch.Just(_ => new InGamePartyRunner.CalculationAdventurerParameterMessage(
                InGamePartyRunner.UpdateType.Slot, message.ShouldUnlockAPI));
        if (message.ShouldUnlockAPI)
            WebRequest.Instance.RemoveAPILockRequest();
        return Command.None;
    }

    static Command OnUpdatePartyAdventurer(World world, UpdatePartyAdventurerMessage message)
    {
        if (message.MaybeUserAdventurerIds.TryGet(out var ids))
            world.Entities.InspectFirst<State>((ref tab) =>
            {
                foreach (var id in ids)
                    Note(tab, id);
                tab.IsUpdate = true;
            });
        return Command.None;
    }

    static Command OnCompleteUpdateAdventurer(World world, CompleteUpdateAdventurerMessage _)
    {
        world.Entities.InspectFirst<State>((ref tab) => (tab.UpdateUserAdventuerIds, tab.IsUpdate) = ([], false));
        return Command.None;
    }

    static Command OnCompleteUpdateDungeonChangeSlot(World world, CompleteUpdateDungeonChangeSlotMessage _)
    {
        world.Entities.ForEachEntity<InGamePartyRunner.UpdateDungeonLevelChangeState>(
            (entity, ref _) => entity.Destroy());
        world.Entities.InspectFirst<State>((ref tab) => tab.IsDungeonUpdateLevelChange = false);
        return Command.None;
    }

    static void Note(State tab, uint adventurer)
    {
        if (adventurer != 0 && !tab.UpdateUserAdventuerIds.Contains(adventurer))
            tab.UpdateUserAdventuerIds.Add(adventurer);
    }
}
