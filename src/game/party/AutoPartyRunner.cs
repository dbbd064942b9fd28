namespace OSTREL.InGame;

/// <summary>The guild decides who fights where.</summary>
public sealed partial class AutoPartyRunner(InGameLayout layout) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.AutoParty;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart), Updater.CaseOf<OnClickAutoPartyMessage>(OnClickAutoParty));

    static Command OnStart(World world)
    {
        world.CreateEntity(new State());
        return Command.None;
    }

    Command OnClickAutoParty(World world, OnClickAutoPartyMessage _)
    {
        if (world.Entities.First<State>().WithDefault(default).InProgress)
            return Dispatch.Just(_ => new PartyInfoUIRunner.FooterUILoadingActiveMessage(IsActive: false));
        world.Entities.InspectFirst<State>((ref state) => state.InProgress = true);
        return Dispatch.FromTask(async (now, cancel) =>
        {
            var result = await ApiList.AutoPartySlot(Run.Of(now).Id, cancel, lockRequest: true);
            var slots = (result.Response as GetPartySlotResponse)?.UserDungeonPartySlots;
            if (slots is not null)
            {
                PlayerData.UserDungeonPartySlots.UpdateByData(slots);
                // Often nobody has to move, and a button that does nothing to be seen looks broken.
                layout.Speech.Say(new("auto", Localizer.GetString(Array.Exists(slots, slot => !slot.Enable)
                    ? "INGAME_PartyInfo_AUTOWAITING"
                    : "INGAME_PartyInfo_AUTODONE"))
                {
                    Turn = Saying.Rank.Urgent,
                });
            }
            return new InGamePartyRunner.RequestedUpdatePartyDataMessage(
                IsSuccessful: slots is not null, IsSwap: false,
                [
                    .. (slots ?? []).Where(slot => slot.UserDungeonAdventurer is not null).Select(slot =>
                        new UpdatePartyRequest.UserDungeonPartySlot
                        {
                            PartySlotId = slot.SlotId, UserAdventurerId = slot.UserDungeonAdventurer!.UserAdventurerId,
                        }),
                ],
                Maybe<EntityId>.Nothing);
        });
    }
}
