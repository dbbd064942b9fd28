namespace OSTREL.InGame;

/// <summary>
/// Whoever begins a second party stands alone in it, and the first six would seem to be gone. So the player sees once
/// where they are, and which button leads to them. Once it has its six, as every later party, that is good news too.
/// </summary>
public sealed class SecondPartyRunner(PopUpUI ui, InGameLayout layout) : IInGameRunner
{
    /// <summary>The place of its first adventurer.</summary>
    public const int FirstPlace = InGameContents.MAX_PARTY_ADVENTURER_NUM + 1;

    const string Known = "InGame/SecondParty";

    public record struct State(UserAdventurerData Founder) : IState;

    public InGameOrder Order => InGameOrder.PartyInfo;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<State, SecondPartyUI>(
            ui, () => new(), BindWindow, canClose: _ => false, width: 1280)),
        Updater.CaseOf<InGamePartyRunner.RequestedUnlockSlotMessage>(OnSlotUnlocked));

    Command OnSlotUnlocked(World world, InGamePartyRunner.RequestedUnlockSlotMessage message)
    {
        if (message is { IsSuccessful: true, SelectSlotOrder: > FirstPlace }
            && message.SelectSlotOrder % InGameContents.MAX_PARTY_ADVENTURER_NUM == 0)
            return Render.Just(_ => Celebrate(message.SelectSlotOrder));
        // Whoever has waited at the gate takes the place in a moment.
        var founder = NextGuest.Promised
            ?? message.UserDungeonPartySlotData?.UserDungeonAdventurer?.UserAdventurerData;
        if (message is not { IsSuccessful: true, SelectSlotOrder: FirstPlace } || Preferences.HasKey(Known)
            || founder is null)
            return Command.None;
        Preferences.SetInt(Known, 1);
        world.CreateEntity(
            new PopupRunner.State
            {
                TitleName = Localizer.GetString("INGAME_SecondParty_TITLE"),
                OkCommand = Dispatch.Just(_ => new TutorialPopupRunner.ShowHintMessage(
                    new(FooterType.None, PartySwitch.ButtonName))),
            },
            new State(founder));
        return Dispatch.Just<ReadingRunner.NewsMessage>();
    }

    /// <param name="friends">As many as there are places now.</param>
    void Celebrate(int friends) => layout.Speech.Say(new("tab_party", Localizer.GetStringFormat(
        "INGAME_SecondParty_FULL", friends / InGameContents.MAX_PARTY_ADVENTURER_NUM, friends))
    {
        Turn = Saying.Rank.Find, IsImportant = true,
    });

    Command BindWindow(State state, ReadOnlyEntity entity, ReadOnlyWorld world, SecondPartyUI view)
    {
        var id = entity.Id;
        view.Show(
            state.Founder.Name, [.. FirstSix, state.Founder.Adventurer!],
            hasGift: MasterData.Dungeon.GetData(Run.DungeonOf(world)).IsMain);
        if (ui.FindPopupWindowMap(id).TryGet(out var window))
            window.OnlyAnswer = view.GoOn;
        return Command.Just(() => view.GoOn.ToListenable().Listen(_ => ui.Close(id, PopUpUI.CloseType.OK)));
    }

    /// <summary>By place.</summary>
    static IEnumerable<AdventurerData> FirstSix => PlayerData.UserDungeonPartySlots.GetAll()
        .Take(InGameContents.MAX_PARTY_ADVENTURER_NUM)
        .Select(slot => slot.UserDungeonAdventurer?.UserAdventurerData?.Adventurer).OfType<AdventurerData>();
}
