using OSTREL.Town;
using static OSTREL.InGame.AdventurerListGroupUI;

namespace OSTREL.InGame;

/// <summary>Shows the list, and tells what the player does with it.</summary>
public sealed partial class AdventurerListRunner
{
    /// <summary>The number of cards without a face that stand there until the first page has come.</summary>
    const int PlacesBeforeFirstPage = 12;

    Command RenderInventoryUI() => PopupRunner.SpawnContent<WindowState, AdventurerListGroupUI>(
        ui, () => new AdventurerListGroupUI(), (_, entity, _, view) => Command.Batch(
            BindLook(entity.Id, view), BindList(entity.Id, view), BindChoice(entity.Id, view.Choice),
            IntroductionRunner.Bind(view.Introduction)));

    static Command BindLook(EntityId id, AdventurerListGroupUI view) => Command.Batch(
        Render.WithEntity<State>(id).OnChanged(
            (list, world) => (list.Refreshes, world.Entities.First<StatusEffect.EventState>()),
            (_, _, world) => Show(world, StateOf(world, id), view)),
        Render.WithEntity<State>(id).OnChanged((list, _) => list.Resets, (_, _, _) => view.ScrollToTop()),
        Render.OnChanged(_ => GameTimer.Now.Ticks / TimeSpan.TicksPerSecond, (_, _, _) => view.ShowTimes()));

    static Command BindList(EntityId id, AdventurerListGroupUI view) => Command.Batch(
        Dispatch.OnEveryFrameIf((_, world) => FindMissingPage(StateOf(world, id), view.Visible)),
        Dispatch.OnEvent(view.OnSelectEvent, (adventurer, _) => new SelectedMessage(adventurer)),
        Dispatch.OnEvent(view.OnLongSelectEvent, (adventurer, world) => SheetOf(
            StateOf(world, id).AdventurerListStruct.OpenType, adventurer)),
        Dispatch.OnEvent(view.OnFilterEvent, _ => new OnFilterClickedMessage()),
        Dispatch.OnEvent(view.OnSort, (type, order, world) => new CheckFilterResultMessage(
            new SortFilterData { Type = type, OrderBy = order }.ToBase64String(),
            StateOf(world, id).AdventurerListStruct.FilterStr, default)),
        Dispatch.OnEvent(view.OnShowAll, world => new CheckFilterResultMessage(
            StateOf(world, id).AdventurerListStruct.SortStr, FilterForAll, default)),
        Dispatch.OnEvent(view.OnRetry, world => new NextPageRequestGetUserAdventurersDataMsg(
            StateOf(world, id).FailedPage)));

    static Command BindChoice(EntityId id, SwapFunctionUI view) => Command.Batch(
        Dispatch.OnEvent(view.OnDetailEvent, world => SheetOf(
            StateOf(world, id).AdventurerListStruct.OpenType, StateOf(world, id).ChosenUserAdventurerId)),
        Dispatch.OnEvent(view.OnSwapEvent, world => new InGamePartyRunner.SwapPartySlotMessage(
            OccupantOf(world, StateOf(world, id).AdventurerListStruct),
            StateOf(world, id).AdventurerListStruct.TotalSlotOrder, StateOf(world, id).ChosenUserAdventurerId, id)));

    static AdventurerDetailRunner.OpenMsg SheetOf(OpenType openType, uint adventurer) => new(
        adventurer,
        openType == OpenType.Sell ? AdventurerDetailUI.OpenType.Sell : AdventurerDetailUI.OpenType.Normal,
        ForceDisableEffectBadge: false);

    internal static State StateOf(ReadOnlyWorld world, EntityId id) =>
        world.Entities.Get<State>(id).WithDefaultLazy(() => new() { AdventurerListStruct = new() });

    /// <summary>Looks in each frame, so that no scrolling gets lost. A page that failed waits for the player.</summary>
    internal static Maybe<NextPageRequestGetUserAdventurersDataMsg> FindMissingPage(
        State state, (int From, int To) visible) =>
        !state.IsRequest && state.FailedPage == 0
        && state.AdventurerListStruct.FindMissingPage(visible.From, visible.To) is > 0 and var page
            ? new NextPageRequestGetUserAdventurersDataMsg(page)
            : default(Maybe<NextPageRequestGetUserAdventurersDataMsg>);

    /// <summary>Who stands in the slot now. Others may have moved him since the list was opened.</summary>
    static uint OccupantOf(ReadOnlyWorld world, AdventurerListStruct list) =>
        world.Entities.First<InGamePartyRunner.SlotState>((_, slot) => slot.Order == list.TotalSlotOrder)
            .TryGet(out var slot)
        && PlayerData.UserDungeonAdventurer.TryGetData(slot.UserDungeonAdventurerId, out var member)
            ? member.UserAdventurerId
            : list.SelecedUserAdventuerId;

    static void Show(ReadOnlyWorld world, State state, AdventurerListGroupUI view)
    {
        var cards = CardsOf(world, state);
        view.Find = cards.Find;
        view.Show(LookOf(state));
        view.Choice.Show(cards.FindChoice(state.IsSwapping));
    }

    internal static AdventurerCards CardsOf(ReadOnlyWorld world, State state)
    {
        var list = state.AdventurerListStruct;
        IReadOnlySet<uint> chosen = list.OpenType switch
        {
            OpenType.Introduce => IntroductionRunner.SponsorsIn(world),
            OpenType.Farewell => MintContentsFarewellRunner.LeavingIn(world),
            _ => new HashSet<uint> { state.ChosenUserAdventurerId },
        };
        return new(
            Rules.Of(world), list, SortFilterData.ToFilterObject(list.SortStr).Type,
            Run.DungeonOf(world), OccupantOf(world, list), chosen, TownDoors.HasTrade(world))
        {
            Party = list.OpenType == OpenType.Swap ? Companions.Of(world) : null,
        };
    }

    internal static Look LookOf(State state)
    {
        var list = state.AdventurerListStruct;
        var sort = SortFilterData.ToFilterObject(list.SortStr);
        return new(
            list.OpenType, sort.Type, sort.OrderBy, ReadFilter(list.FilterStr).CountRestrictions(),
            list.Pages.Count == 0 ? state.FailedPage > 0 ? 0 : PlacesBeforeFirstPage : list.Count,
            state.FailedPage > 0);
    }
}
