/*
 * Builds the parties from the tables and the player's saved slots when the game starts, and
 * answers which slots belong to a party. OnInit creates an entity for each party and each slot,
 * then selects the first party for the battle. Slots are numbered through all parties, and the
 * lookups by order rely on that. GetUpdater joins this with the handlers for parameters, purchases
 * and swaps.
 */
namespace OSTREL.InGame;

/// <summary>
/// The player's parties: who stands in which slot, at which level, and how much damage that makes. All of them fight,
/// not only the one that is watched.
/// </summary>
public sealed partial class InGamePartyRunner : IInGameRunner
{
    public InGameOrder Order => InGameOrder.Party;

    /// <summary>
    /// Handlers report a changed status by raising UpdateEvent, and the watcher turns that into a
    /// message. A count of 0, which is also read when there is no EventState, gives IsSuccessful
    /// false.
    /// </summary>
    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Dispatch.OnChanged(
            world => world.Entities.First<StatusEffect.EventState>().WithDefault(default).UpdateEvent,
            (count, _, _) => new PartyStatusEffectUpdateMessage(IsSuccessful: count != 0))),
        Updater.CaseOf<InGameRunner.InitMessage>(OnInit), ParameterUpdater(), PurchaseUpdater(), SwapUpdater());

    /// <summary>The last slot of a party, counted through all parties.</summary>
    public static int MaxCurrentPartySlotOrder(World world, EntityId partyEntityId) =>
        MaxCurrentPartySlotOrder(world.Entities, partyEntityId);

    public static int MaxCurrentPartySlotOrder(ReadOnlyWorld world, EntityId partyEntityId) =>
        MaxCurrentPartySlotOrder(world.Entities, partyEntityId);

    public static List<SlotState> GetSelectSlotsForWorld(World world, EntityId partyId) =>
        SlotsOf(world.Entities, partyId);

    public static List<SlotState> GetSelectSlotsForReadOnlyWorld(ReadOnlyWorld readOnlyWorld, EntityId partyId) =>
        SlotsOf(readOnlyWorld.Entities, partyId);

    /// <summary>
    /// Counting the rows up to this party gives its last order only because OnInit numbers the
    /// slots without gaps, party by party. With three slots in each party, the second one gives 6.
    /// </summary>
    internal static int MaxCurrentPartySlotOrder(ReadOnlyEntityCollection entities, EntityId partyEntityId)
    {
        var party = entities.Get<PartyState>(partyEntityId).WithDefault(default).Order;
        var (slots, count) = (MasterData.PartySlots.GetAll(), 0);
        for (var i = 0; i < slots.Count; i++)
            if (slots[i].PartyNum <= party)
                count++;
        return count;
    }

    /// <summary>
    /// The list is new at each call and follows the order of the entities. It is not sorted by slot
    /// order, and it is empty for a party without slots.
    /// </summary>
    static List<SlotState> SlotsOf(ReadOnlyEntityCollection entities, EntityId party)
    {
        var slots = new List<SlotState>();
        entities.ForEach<SlotState>(slot =>
        {
            if (slot.PartyEntityId == party)
                slots.Add(slot);
        });
        return slots;
    }

    static Command OnInit(World world, InGameRunner.InitMessage _)
    {
        var (first, order) = (EntityId.None, 0);
        // Parties must come in ascending order, because the slot numbers run on from one to the
        // next.
        foreach (var party in MasterData.PartySlots.GetAll().GroupBy(row => row.PartyNum).OrderBy(party => party.Key))
        {
            var id = world.CreateEntity(
                new PartyState(Localizer.GetString("INGAME_PartyInfo_PARTY") + party.Key, party.Key));
            if (party.Key == 1)
                first = id;
            // The counter is not reset between parties: with three slots each, the first has 1 to
            // 3 and the second 4 to 6.
            foreach (var row in party.OrderBy(row => row.Id))
                CreateSlot(world, id, ++order, row);
        }
        world.CreateEntity(new LogicUpdateState());
        world.CreateEntity(new UnlockState());
        if (first != EntityId.None)
            return Dispatch.Just(_ => new InGameBattleRunner.SelectPartyMessage(
                IsFirst: true, IsChangeParty: false, first));
        Log.Error("The tables have no first party, so nobody fights.");
        return Command.None;
    }

    static void CreateSlot(World world, EntityId party, int order, PartySlotData row)
    {
        // A slot without a saved row is locked: level 1, not enabled, and 0 as its adventurer. An
        // owned slot where nobody stands has 0 there too. The damage is worked out in either case,
        // so locked slots also have their parameters.
        var owned = PlayerData.UserDungeonPartySlots.GetAll().FirstOrDefault(slot => slot.SlotId == row.Id);
        var level = owned is null ? 1 : LargeNumberExtra.Parse(owned.Level);
        var cost = LargeNumberExtra.Parse(row.GoldCost);
        var multiplier = LargeNumberExtra.FromDecimal(row.DPSMultiplier);
        world.CreateEntity(
            new SlotState(
                party, order, level, owned?.UserDungeonAdventurer?.Id ?? 0,
                IsUnlock: owned is not null, IsEnbale: owned?.Enable ?? false, owned?.Id ?? 0),
            new SlotParameterState(
                Rules.Of(world).SlotDPS(cost, level, order, multiplier), cost, multiplier));
    }
}
