namespace OSTREL.InGame;

/// <summary>
/// The sixth adventurer makes the guild what it is called. That happens once, and nobody should miss it.
/// </summary>
public sealed class SixLampsRunner(PopUpUI ui) : IInGameRunner
{
    public record struct State : IState;

    public InGameOrder Order => InGameOrder.PartyInfo;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<State, SixLampsUI>(
            ui, () => new SixLampsUI([
                .. PlayerData.UserDungeonPartySlots.GetAll().Take(InGameContents.MAX_PARTY_ADVENTURER_NUM)
                    .Select(slot => slot.UserDungeonAdventurer?.UserAdventurerData?.Adventurer),
            ]),
            (_, entity, _, view) =>
            {
                var id = entity.Id;
                if (ui.FindPopupWindowMap(id).TryGet(out var window))
                    window.OnlyAnswer = view.GoOn;
                return Command.Just(() => view.GoOn.ToListenable().Listen(_ => ui.Close(id, PopUpUI.CloseType.OK)));
            },
            canClose: _ => false, // whoever levels up in haste would tap it away unseen
            width: 1280)),
        Updater.CaseOf<InGamePartyRunner.RequestedUnlockSlotMessage>(OnSlotUnlocked));

    static Command OnSlotUnlocked(World world, InGamePartyRunner.RequestedUnlockSlotMessage message)
    {
        if (message is { IsSuccessful: true, SelectSlotOrder: InGameContents.MAX_PARTY_ADVENTURER_NUM })
            world.CreateEntity(
                new PopupRunner.State { TitleName = Localizer.GetString("INGAME_SixLamps_TITLE") }, new State());
        return Command.None;
    }
}
