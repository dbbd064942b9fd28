using static OSTREL.Api.UpdatePartyRequest;

namespace OSTREL.InGame;

/// <summary>Who stands where is the server's to say. The old parties fight until it has answered.</summary>
public sealed partial class InGamePartyRunner
{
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
        if (result.Response is not UpdatePartyResponse reply)
            return new(IsSuccessful: false, isSwapParty, [], Maybe<EntityId>.Nothing);
        PlayerData.UserDungeonPartySlots.UpdateByData(reply.UserDungeonPartySlots);
        return new(IsSuccessful: true, isSwapParty, userDungeonPartySlots, maybeWindowEntity);
    }

    static Command OnSwapPartySlot(World world, SwapPartySlotMessage message)
    {
        List<UserDungeonPartySlot> places =
        [
            new()
            {
                PartySlotId = message.SelectedTotalSlotOrder, UserAdventurerId = message.SelecetUserAdventurerId,
            },
        ];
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

    static Command OnMultipleSwap(World world, MultipleSwapPartySlotMessage message)
    {
        var places = new List<UserDungeonPartySlot>();
        foreach (var swap in message.SwapUpdateSlotStructs)
        {
            places.Add(new() { PartySlotId = swap.BeforeSlotOrder, UserAdventurerId = swap.UpdateDungeonAdventurerId });
            if (RowOf(swap.UpdateDungeonAdventurerId) is not null)
                places.Add(new() { PartySlotId = swap.SlotOrder, UserAdventurerId = swap.StateAdventurerId });
        }
        return Dispatch.FromTask((now, cancel) => RequestUpdatePartyData(
            Run.Of(now).Id, places, isSwapParty: true, Maybe<EntityId>.Nothing, cancel));
    }

    static Command OnUpdateDungeonCheck(World world, EmitUpdateDungeonUpdateCheckMessage message)
    {
        var changed = message.ChangeUserDungeonAdventurerIds;
        if (changed.Count > 0)
            world.CreateEntity(new UpdateDungeonLevelChangeState(changed));
        return message.SwapUpdateSlotStructs.Count > 0 || changed.Count == 0
            ? Dispatch.Just(_ => new MultipleSwapPartySlotMessage(message.SwapUpdateSlotStructs))
            : Dispatch.Just(_ => new CalculationAdventurerParameterMessage(UpdateType.UpdateDungeon));
    }

    static Command OnPartiesChanged(World world, RequestedUpdatePartyDataMessage message)
    {
        ApiMask.Off();
        world.Entities.InspectFirst<AutoPartyRunner.State>((ref auto) => auto.InProgress = false);
        if (!message.IsSuccessful)
            return Dispatch.Just(_ => new PartyInfoUIRunner.FooterUILoadingActiveMessage(IsActive: false));
        // Whatever Auto would have brought is done, or unknown again.
        world.Entities.InspectFirst<AutoPartyRunner.State>((ref auto) => (auto.Gain, auto.Known) = (1, ""));

        var (staying, leaving, hasNewcomer) = (new List<InGameCharacterRunner.Place>(), new List<uint>(), false);
        var isExchange = message is { IsSwap: true, UserDungeonPartySlots.Count: > 1 };
        foreach (var place in message.UserDungeonPartySlots)
        {
            if (RowOf(place.UserAdventurerId) is not { } row
                || !SlotWith(world, place.PartySlotId).TryGet(out var entity))
            {
                Log.Error($"Adventurer {place.UserAdventurerId} cannot stand in slot {place.PartySlotId}.");
                continue;
            }
            var former = entity.Get<SlotState>().WithDefault(default);
            hasNewcomer |= former.UserDungeonAdventurerId != row.Id;
            entity.Inspect<SlotState>((ref slot) => slot.UserDungeonAdventurerId = row.Id);
            if (former.IsEnbale)
                staying.Add(new(
                    row.Id, entity.Id, place.PartySlotId,
                    IsWatched(world.Entities.AsReadOnly(), former.PartyEntityId)));
            if (!isExchange)
                leaving.Add(former.UserDungeonAdventurerId);
            else if (!former.IsEnbale)
                leaving.Add(row.Id);
        }
        world.Entities.InspectFirst<StatusEffect.EventState>((ref state) => state.UpdateEvent++);
        return Command.Batch(
            Dispatch.Just(_ => new PopupRunner.AsyncCloseMessage(message.MaybeWindowEntityId, Command.None)),
            Dispatch.Just(_ => new InGameCharacterRunner.DestroyMessage(
                IsPrestigeKill: false, leaving,
                Dispatch.Just(_ => new InGameCharacterRunner.SwapCharacterMessage(
                    staying, message.UserDungeonPartySlots)))),
            hasNewcomer
                ? Dispatch.Just(_ => new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
                    BeginnerMissionData.CompletionEnum.SetAdventurerToTarty))
                : Command.None);
    }

    /// <summary>An adventurer's row in this dungeon.</summary>
    static UserDungeonAdventurerData? RowOf(uint userAdventurerId) => PlayerData.UserDungeonAdventurer.GetAll()
        .FirstOrDefault(row => row.UserAdventurerId == userAdventurerId);
}
