/*
 * Keeps the state of the tab in a State entity, from which the panel is spawned and bound. Changed
 * adventurers gather in that entity's list until IsUpdate rises; Bind then sends
 * CompleteUpdateAdventurerMessage, and its handler starts an empty list. The handlers reach the
 * entity through InspectFirst, so without a tab they skip that step and still do the rest.
 */
namespace OSTREL.InGame;

/// <summary>
/// The party tab. It shows the slots of all parties as they are in each frame, and takes the player's orders. The party
/// runner carries out what is bought.
/// </summary>
public sealed partial class PartyInfoUIRunner(FooterUI footer, ICharacterViews fighters) : IInGameRunner
{
    /// <summary>
    /// Belongs to the runner and not to a panel, so the PartyLooks of each opening gets the same
    /// one.
    /// </summary>
    readonly PartyToolbox toolbox = new();

    /// <summary>How far the list is scrolled. Whoever comes back to the tab finds the same buttons there.</summary>
    float offset;

    public InGameOrder Order => InGameOrder.PartyInfo;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(RenderPartyInfoUI()),
        Updater.CaseOf<InGameRunner.InitMessage>(OnInit),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnSpawnLoaded),
        Updater.CaseOf<OnBuyCountChangedMessage>(OnBuyCountChanged),
        Updater.CaseOf<UpdateAdventurerMessage>(OnUpdateAdventurer),
        Updater.CaseOf<UpdatePartyAdventurerMessage>(OnUpdatePartyAdventurer),
        Updater.CaseOf<CompleteUpdateAdventurerMessage>(OnCompleteUpdateAdventurer),
        Updater.CaseOf<CompleteUpdateDungeonChangeSlotMessage>(OnCompleteUpdateDungeonChangeSlot),
        Updater.CaseOf<FooterUILoadingActiveMessage>(
            (_, message) => Render.Just(_ => footer.LoadDisplay(message.IsActive))));

    /// <summary>The party to which a slot belongs.</summary>
    public static int CurrentPartyOrder(int slotOrder) => new PartyPlace(slotOrder).Party;

    /// <summary>
    /// The template reads offset when it builds a panel, not when the command is made. Max needs at
    /// least one row in PartySlots.
    /// </summary>
    Command RenderPartyInfoUI() => Spawner<State>.Spawn(
        Spawnable.FromTemplate(
            () => new PartyInfoUI(MasterData.PartySlots.GetAll().Max(slot => slot.PartyNum)) { Offset = offset },
            footer.Window),
        (_, entity, world, view) => Bind(entity.Id, Run.Of(world).Id, view));

    /// <summary>
    /// While the screen is still dark, the tab opens once. So all in it has been painted before the player taps it.
    /// </summary>
    static Command OnInit(World world, InGameRunner.InitMessage _)
    {
        world.CreateEntity(State.New());
        return Command.None;
    }

    /// <summary>
    /// Ends the opening that OnInit began. Without a State entity there is nothing to destroy.
    /// </summary>
    static Command OnSpawnLoaded(World world, InGameRunner.SpawnLoadedMessage _)
    {
        world.Entities.FirstEntity<State>().Inspect(tab => tab.Destroy());
        return Command.None;
    }

    /// <summary>
    /// Choosing the count that is already set, such as 10 after 10, does not fulfil the mission.
    /// </summary>
    static Command OnBuyCountChanged(World world, OnBuyCountChangedMessage message) =>
        message.BeforeBuyCount != message.AfterBuyCount
            ? Dispatch.Just(_ => new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
                BeginnerMissionData.CompletionEnum.TogglePurchaseButtonForParty))
            : Command.None;

    /// <summary>
    /// ShouldUnlockAPI must be honoured on either way out: the calculation message takes it along,
    /// or the lock is removed here. IsUpdate is not raised here, so noted ids may wait for a later
    /// message.
    /// </summary>
    static Command OnUpdateAdventurer(World world, UpdateAdventurerMessage message)
    {
        // Without a tab only this adventurer counts; with one, the whole list gathered so far
        // does.
        List<uint> noted = [message.UserAdventurerId];
        world.Entities.InspectFirst<State>((ref tab) =>
        {
            Note(tab, message.UserAdventurerId);
            noted = tab.UpdateUserAdventuerIds;
        });
        // Keeps those with a row in the dungeon. If 7 was noted earlier and 9 comes now, a row for
        // 7 alone is enough to start the calculation.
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
                // Raised even when ids is empty, but not when the message holds no list at all.
                tab.IsUpdate = true;
            });
        return Command.None;
    }

    static Command OnCompleteUpdateAdventurer(World world, CompleteUpdateAdventurerMessage _)
    {
        // Lowering the flag lets the next rise be noticed. The list is replaced and not cleared,
        // since copies of State share it.
        world.Entities.InspectFirst<State>((ref tab) => (tab.UpdateUserAdventuerIds, tab.IsUpdate) = ([], false));
        return Command.None;
    }

    static Command OnCompleteUpdateDungeonChangeSlot(World world, CompleteUpdateDungeonChangeSlotMessage _)
    {
        // All these entities go together with the flag, so none is left over for the next change.
        world.Entities.ForEachEntity<InGamePartyRunner.UpdateDungeonLevelChangeState>(
            (entity, ref _) => entity.Destroy());
        world.Entities.InspectFirst<State>((ref tab) => tab.IsDungeonUpdateLevelChange = false);
        return Command.None;
    }

    /// <summary>
    /// Gets a copy of the struct, yet the addition reaches the entity because both point to the
    /// same list. That list must exist, which State.New sees to. An id of 0 means nobody, and a
    /// second mention adds nothing.
    /// </summary>
    static void Note(State tab, uint adventurer)
    {
        if (adventurer != 0 && !tab.UpdateUserAdventuerIds.Contains(adventurer))
            tab.UpdateUserAdventuerIds.Add(adventurer);
    }
}
