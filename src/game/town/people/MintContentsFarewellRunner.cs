using OSTREL.InGame;
using OSTREL.SpendingWallet;
using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.Town;

/// <summary>
/// The road out of town: the player chooses up to ten adventurers, sees what they would leave behind, and lets them go.
/// The list of adventurers reads them; this runner shows them in its own place.
/// </summary>
public sealed partial class MintContentsFarewellRunner(MintContentsLayout layout, TownHost host, PopUpUI popups)
    : IMintContentsTab
{
    /// <summary>The place is open.</summary>
    /// <param name="List">The entity with the list of those who could go.</param>
    /// <param name="SelectedFarewellAdventurers">Another array after each change.</param>
    public record struct State(EntityId List, uint[] SelectedFarewellAdventurers) : IState;

    /// <summary>The player has pressed somebody.</summary>
    readonly record struct ChooseMessage(uint UserAdventurerId) : IMessage;
    readonly record struct ResetSelectedFarewellAdventurersMessage : IMessage;

    /// <summary>Somebody has left the guild, or has come out of the player's wallet.</summary>
    readonly record struct GuildChangedMessage : IMessage;

    const int SelectAdventurerMaxValue = 10;

    public ContentsType Contents => ContentsType.Farewell;
    public MintContentsOrder MintOrder => MintContentsOrder.Farewell;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Spawner<State>.Spawn(
                Spawnable.FromTemplate(() => new MintContentsFarewellUI(), layout.Pages),
                (state, _, _, view) => Bind(state.List, view)),
            ProvidedPopup(), ConfirmPopup(), ResultPopup())),
        Updater.CaseOf<ChooseMessage>(OnChoose),
        Updater.CaseOf<ResetSelectedFarewellAdventurersMessage>((world, _) => Choose(world, [])),
        Updater.CaseOf<GuildChangedMessage>(OnGuildChanged),
        FarewellUpdater());

    /// <summary>Companions of the first days never leave.</summary>
    public bool IsIdle(ReadOnlyWorld world) => PlayerData.UserAdventurer.GetAll()
        .All(person => person.Adventurer is { } born && PersonalWords.IsCompanion(born));

    /// <summary>Nobody has to leave, so nothing opens this door before its time.</summary>
    public bool KeepsSomething(ReadOnlyWorld world) => false;

    public Command Open(World world)
    {
        var (list, reading) = AdventurerListRunner.OpenWithoutWindow(world, AdventurerListGroupUI.OpenType.Farewell);
        world.CreateEntity(new State(list, []));
        return Command.Batch(reading, Dispatch.FromTask(async (_, cancel) =>
        {
            // Who stands in a saved line-up is marked.
            await PlayerData.UserPartyPresets.SyncFromServer(cancel);
            return new AdventurerListRunner.RefreshMsg();
        }));
    }

    public void Close(World world)
    {
        world.Entities.WithAny<State, AdventurerListRunner.State>().ForEachEntity(entity => entity.Destroy());
        world.Entities.WithAny<FarewellProvidedUIState, FarewellConfirmUIState, FarewellResultUIState>()
            .ForEachEntity(popup => popup.Destroy());
    }

    internal static HashSet<uint> LeavingIn(ReadOnlyWorld world) => [.. SelectedIn(world)];

    static uint[] SelectedIn(ReadOnlyWorld world) =>
        world.Entities.First<State>().Unwrap(state => state.SelectedFarewellAdventurers, []);

    Command Bind(EntityId list, MintContentsFarewellUI view) => Command.Batch(
        host.Welcome(view.Page, Contents, "TOWN_FAREWELL_HELLO"),
        Render.WithEntity<AdventurerListRunner.State>(list).OnChanged(
            (state, _) => state.Refreshes,
            (_, _, world) => Show(world, AdventurerListRunner.StateOf(world, list), view)),
        Render.WithEntity<AdventurerListRunner.State>(list).OnChanged(
            (state, _) => state.Resets, (_, _, _) => view.ScrollToTop()),
        Dispatch.OnEveryFrameIf((_, world) => AdventurerListRunner.FindMissingPage(
            AdventurerListRunner.StateOf(world, list), view.Visible)),
        Dispatch.OnLoopEvent(SpendingWalletPresenter.OnClosed, _ => new GuildChangedMessage()),
        Dispatch.OnEvent(view.OnRetry, world => new AdventurerListRunner.NextPageRequestGetUserAdventurersDataMsg(
            AdventurerListRunner.StateOf(world, list).FailedPage)),
        Dispatch.OnEvent(view.OnSelect, (adventurer, _) => new ChooseMessage(adventurer)),
        Render.OnEvent(view.OnSelect, (world, adventurer) =>
        {
            if (SelectedIn(world) is { Length: SelectAdventurerMaxValue } all && !all.Contains(adventurer))
                view.Page.Place.Say(Localizer.GetString("FAREWELL_TOOMANY"));
        }),
        Dispatch.OnEvent(view.OnFilterButton, _ => new AdventurerListRunner.OnFilterClickedMessage()),
        Dispatch.OnEvent(view.OnResetButton, _ => new ResetSelectedFarewellAdventurersMessage()),
        Dispatch.OnEvent(view.OnOfferPercentageButton, _ => new OpenFarewellProvidedUIMessage()),
        Dispatch.OnEvent(view.OnConfirmButton, _ => new ConfirmSelectedFarewellAdventurersMessage()));

    static void Show(ReadOnlyWorld world, AdventurerListRunner.State state, MintContentsFarewellUI view)
    {
        view.Find = AdventurerListRunner.CardsOf(world, state).Find;
        var list = AdventurerListRunner.LookOf(state);
        view.Show(new(
            list.Count, SelectedIn(world).Length, SelectAdventurerMaxValue, list.Filters > 0, list.HasFailed));
    }

    static Command OnChoose(World world, ChooseMessage message)
    {
        var chosen = SelectedIn(world);
        if (chosen.Contains(message.UserAdventurerId))
            return Choose(world, [.. chosen.Where(other => other != message.UserAdventurerId)]);
        return chosen.Length < SelectAdventurerMaxValue
            ? Choose(world, [.. chosen, message.UserAdventurerId])
            : Command.None;
    }

    static Command OnGuildChanged(World world, GuildChangedMessage _) => Command.Batch(
        Choose(
            world,
            [.. SelectedIn(world).Where(id => PlayerData.UserAdventurer.TryGetData(id, out var _))]),
        Dispatch.Just(_ => new AdventurerListRunner.ReloadPageMessage(
            AdventurerListRunner.ReloadPageMessage.UseType.Page, 1)));

    static Command Choose(World world, uint[] adventurers)
    {
        world.Entities.InspectFirst<State>((ref state) => state.SelectedFarewellAdventurers = adventurers);
        return Dispatch.Just<AdventurerListRunner.RefreshMsg>();
    }
}
