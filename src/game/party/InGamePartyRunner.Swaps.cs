/*
 * Moves adventurers between party slots. A swap message becomes a list of places,
 * RequestUpdatePartyData sends it, and RequestedUpdatePartyDataMessage brings the same list to
 * OnPartiesChanged. There MoveIn writes the new adventurers into the slot entities and keeps each
 * slot's earlier state, which tells who leaves the fight and who takes a place in it. When the
 * request fails, the slots stay as they are.
 */
using static OSTREL.Api.UpdatePartyRequest;

namespace OSTREL.InGame;

/// <summary>
/// Who stands where is the server's to say. The old parties fight until it has answered. Later calls to the server wait
/// until the fighters have changed places too: <see cref="OnCalculation"/>, the last step, lets them go on.
/// </summary>
public sealed partial class InGamePartyRunner
{
    /// <param name="Before">The slot as it was when he came.</param>
    readonly record struct Move(uint Member, EntityId Slot, SlotState Before);

    static Updater SwapUpdater() => Updater.Batch(
        Updater.CaseOf<SwapPartySlotMessage>(OnSwapPartySlot),
        Updater.CaseOf<MultipleSwapPartySlotMessage>(OnMultipleSwap),
        Updater.CaseOf<RequestedUpdatePartyDataMessage>(OnPartiesChanged),
        Updater.CaseOf<EmitUpdateDungeonUpdateCheckMessage>(OnUpdateDungeonCheck));

    /// <param name="userDungeonPartySlots">Only the slots that change.</param>
    public static async Task<RequestedUpdatePartyDataMessage> RequestUpdatePartyData(
        uint userDungeonId, List<UserDungeonPartySlot> userDungeonPartySlots, bool isSwapParty,
        Maybe<EntityId> maybeWindowEntity, CancellationToken cancel)
    {
        var request = new UpdatePartyRequest { UserDungeonPartySlots = [.. userDungeonPartySlots] };
        var result = await ApiList.UpdateParty(userDungeonId, request, cancel, lockRequest: true);
        // Any other response counts as a failure. It carries no places and no window, so the
        // window that asked is not closed by it.
        if (result.Response is not UpdatePartyResponse reply)
            return new(IsSuccessful: false, isSwapParty, [], Maybe<EntityId>.Nothing);
        // The stored slots take the reply before the message goes out, so its handlers already
        // read the new state from PlayerData. The message itself carries the places that were
        // asked for, not those of the reply.
        PlayerData.UserDungeonPartySlots.UpdateByData(reply.UserDungeonPartySlots);
        return new(IsSuccessful: true, isSwapParty, userDungeonPartySlots, maybeWindowEntity);
    }

    static Command OnSwapPartySlot(World world, SwapPartySlotMessage message)
    {
        // If B from slot 5 is put into slot 2 in place of A, the list becomes (2, B) and (5, A).
        // If B stands in no slot, it is only (2, B).
        List<UserDungeonPartySlot> places =
        [
            new()
            {
                PartySlotId = message.SelectedTotalSlotOrder, UserAdventurerId = message.SelecetUserAdventurerId,
            },
        ];
        // Slots hold the id of the adventurer's row in this dungeon, while requests use
        // UserAdventurerId, so RowOf has to translate before the slots are searched.
        if (RowOf(message.SelecetUserAdventurerId) is { } row && world.Entities
            .First<SlotState>((_, slot) => slot.UserDungeonAdventurerId == row.Id).TryGet(out var left))
            places.Add(new()
            {
                PartySlotId = left.Order, UserAdventurerId = message.SelecetedUserAdventurerId,
            });
        return Dispatch.FromTask(async (now, cancel) =>
        {
            using (ApiMask.On())
                return await RequestUpdatePartyData(
                    Run.Of(now).Id, places, isSwapParty: true, message.MaybeWindowEntityId,
                    cancel);
        });
    }

    static Command OnPartiesChanged(World world, RequestedUpdatePartyDataMessage message)
    {
        // Mask and Auto are released before the outcome is looked at, because a failed request
        // must not leave either of them waiting.
        ApiMask.Off();
        world.Entities.InspectFirst<AutoPartyRunner.State>((ref auto) => auto.InProgress = false);
        if (!message.IsSuccessful)
            return Dispatch.Just(_ => new PartyInfoUIRunner.FooterUILoadingActiveMessage(IsActive: false));
        // The party is another one, so what Auto would bring is unknown again.
        world.Entities.InspectFirst<AutoPartyRunner.State>((ref auto) => (auto.Gain, auto.Known) = (1, ""));

        // MoveIn changes the slots as it runs, so the moves are put into an array at once. Going
        // through the query a second time would find the new adventurers where the old ones are
        // needed.
        Move[] moves = [.. message.UserDungeonPartySlots.Select(place => MoveIn(world, place)).OfType<Move>()];
        // Where two change places, only he leaves the fight whose new lamp is out.
        List<uint> leaving = message is { IsSwap: true, UserDungeonPartySlots.Count: > 1 }
            ? [.. moves.Where(move => !move.Before.IsEnbale).Select(move => move.Member)]
            : [.. moves.Select(move => move.Before.UserDungeonAdventurerId)];
        // Say A from lit slot 2 and B from dark slot 5 change places. Slot 5 was dark, so its new
        // member A is leaving, and B gets a Place in slot 2. If both slots are lit, nobody leaves
        // and both get one.
        List<InGameCharacterRunner.Place> staying =
        [
            .. moves.Where(move => move.Before.IsEnbale).Select(move => new InGameCharacterRunner.Place(
                move.Member, move.Slot, move.Before.Order,
                IsWatched(world.Entities, move.Before.PartyEntityId))),
        ];
        // The raised counter is what the OnChanged watcher in GetUpdater waits for. It answers
        // with a PartyStatusEffectUpdateMessage.
        world.Entities.InspectFirst<StatusEffect.EventState>((ref state) => state.UpdateEvent++);
        // SwapCharacterMessage is carried inside DestroyMessage instead of standing beside it in
        // the batch, so that the leaving fighters are dealt with first. The mission counts only if
        // some slot really got another adventurer.
        return Command.Batch(
            Dispatch.Just(_ => new PopupRunner.AsyncCloseMessage(message.MaybeWindowEntityId, Command.None)),
            Dispatch.Just(_ => new InGameCharacterRunner.DestroyMessage(
                IsPrestigeKill: false, leaving,
                Dispatch.Just(_ => new InGameCharacterRunner.SwapCharacterMessage(
                    staying, message.UserDungeonPartySlots)))),
            moves.Any(move => move.Before.UserDungeonAdventurerId != move.Member)
                ? Dispatch.Just(_ => new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
                    BeginnerMissionData.CompletionEnum.SetAdventurerToTarty))
                : Command.None);
    }

    static Move? MoveIn(World world, UserDungeonPartySlot place)
    {
        // A place without a row or a slot gives null, which OfType drops in OnPartiesChanged. The
        // other places are still filled.
        if (RowOf(place.UserAdventurerId) is not { } row || !SlotWith(world, place.PartySlotId).TryGet(out var slot))
        {
            Log.Error($"Adventurer {place.UserAdventurerId} cannot stand in slot {place.PartySlotId}.");
            return null;
        }
        // This has to be read before the next line overwrites the adventurer, since
        // OnPartiesChanged needs to know who stood here.
        var before = slot.Get<SlotState>().WithDefault(default);
        slot.Inspect<SlotState>((ref state) => state.UserDungeonAdventurerId = row.Id);
        return new(row.Id, slot.Id, before);
    }

    /// <summary>An adventurer's row in this dungeon.</summary>
    static UserDungeonAdventurerData? RowOf(uint userAdventurerId) => PlayerData.UserDungeonAdventurer.GetAll()
        .FirstOrDefault(row => row.UserAdventurerId == userAdventurerId);

    // Nothing in the game sends EmitUpdateDungeonUpdateCheckMessage, so neither of these is ever called.
    static Command OnUpdateDungeonCheck(World world, EmitUpdateDungeonUpdateCheckMessage message)
    {
        var changed = message.ChangeUserDungeonAdventurerIds;
        if (changed.Count > 0)
            world.CreateEntity(new UpdateDungeonLevelChangeState(changed));
        // Changed adventurers without any swap go straight to the calculation. Every other case
        // passes through the server request, even with an empty list of swaps.
        return message.SwapUpdateSlotStructs.Count > 0 || changed.Count == 0
            ? Dispatch.Just(_ => new MultipleSwapPartySlotMessage(message.SwapUpdateSlotStructs))
            : Dispatch.Just(_ => new CalculationAdventurerParameterMessage(UpdateType.UpdateDungeon));
    }

    static Command OnMultipleSwap(World world, MultipleSwapPartySlotMessage message)
    {
        var places = new List<UserDungeonPartySlot>();
        foreach (var swap in message.SwapUpdateSlotStructs)
        {
            places.Add(new() { PartySlotId = swap.BeforeSlotOrder, UserAdventurerId = swap.UpdateDungeonAdventurerId });
            // The second half of a swap is added only if the adventurer who moves in has a row in
            // this dungeon.
            if (RowOf(swap.UpdateDungeonAdventurerId) is not null)
                places.Add(new() { PartySlotId = swap.SlotOrder, UserAdventurerId = swap.StateAdventurerId });
        }
        return Dispatch.FromTask((now, cancel) => RequestUpdatePartyData(
            Run.Of(now).Id, places, isSwapParty: true, Maybe<EntityId>.Nothing, cancel));
    }
}
