using Loomwork;
using OSTREL.Common;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Localization;
using OSTREL.Shared;
using static OSTREL.InGame.AdventurerListGroupUI;
using Card = OSTREL.InGame.AdventurerListSlotUI.Look;

namespace OSTREL.InGame;

/// <summary>Shows the list, and tells what the player does with it.</summary>
public sealed partial class AdventurerListRunner
{
    /// <summary>So many cards without a face stand there until the first page has come.</summary>
    const int PlacesBeforeFirstPage = 12;

    Command RenderInventoryUI() => PopupRunner.SpawnContent<State, AdventurerListGroupUI>(
        ui, () => new AdventurerListGroupUI(), (_, entity, _, view) => Bind(entity.Id, view));

    static Command Bind(EntityId id, AdventurerListGroupUI view) => Command.Batch(
        Render.WithEntity<State>(id).OnChanged(
            (list, world) => (list.Refreshes, world.Entities.First<StatusEffect.EventState>().WithDefault(default).UpdateEvent),
            (_, _, world) => Show(world, world.Entities.Get<State>(id).WithDefault(default), view)),
        Render.WithEntity<State>(id).OnChanged((list, _) => list.Resets, (_, _, _) => view.ScrollToTop()),
        Render.OnChanged(_ => GameTimer.Now.Ticks / TimeSpan.TicksPerSecond, (_, _, _) => view.ShowTimes()),
        Dispatch.OnEveryFrameIf((_, world) => MissingPage(world, id, view)),
        Dispatch.OnEvent(view.OnSelect, (adventurer, _) => new SelectedMessage(adventurer)),
        Dispatch.OnEvent(view.OnFilter, _ => new OnFilterClickedMessage()),
        Dispatch.OnEvent(view.OnSort, (type, order, world) => new CheckFilterResultMessage(
            new SortFilterData { Type = type, OrderBy = order }.ToBase64String(), ListOf(world, id).FilterStr, default)),
        Dispatch.OnEvent(view.OnShowAll, world => new CheckFilterResultMessage(
            ListOf(world, id).SortStr, AdventurerFilterData.AddCurrentVersionString(
                AdventurerFilterData.GetDefaultData().ToBase64String()), default)),
        Dispatch.OnEvent(view.OnRetry, world => new NextPageRequestGetUserAdventurersDataMsg(
            world.Entities.Get<State>(id).WithDefault(default).FailedPage)),
        Dispatch.OnEvent(view.Choice.OnDetails, world => new AdventurerDetailRunner.OpenMsg(
            world.Entities.Get<State>(id).WithDefault(default).ChosenUserAdventurerId, 0,
            ListOf(world, id).OpenType == OpenType.Sell ? AdventurerDetailUI.OpenType.Sell : AdventurerDetailUI.OpenType.Normal,
            ForceDisableEffectBadge: false)),
        Dispatch.OnEvent(view.Choice.OnSwap, world => new InGamePartyRunner.SwapPartySlotMessage(
            OccupantOf(world, ListOf(world, id)), ListOf(world, id).TotalSlotOrder,
            world.Entities.Get<State>(id).WithDefault(default).ChosenUserAdventurerId, id)));

    static AdventurerListStruct ListOf(ReadOnlyWorld world, EntityId id) =>
        world.Entities.Get<State>(id).WithDefault(new() { AdventurerListStruct = new() }).AdventurerListStruct;

    /// <summary>Looks in each frame, so that no scrolling gets lost. A page that failed waits for the player.</summary>
    static Maybe<NextPageRequestGetUserAdventurersDataMsg> MissingPage(
        ReadOnlyWorld world, EntityId id, AdventurerListGroupUI view)
    {
        if (!world.Entities.Get<State>(id).TryGet(out var state) || state.IsRequest || state.FailedPage > 0)
            return default;
        var (from, to) = view.Visible;
        var page = state.AdventurerListStruct.FindMissingPage(from, to);
        return page > 0 ? new NextPageRequestGetUserAdventurersDataMsg(page) : default(Maybe<NextPageRequestGetUserAdventurersDataMsg>);
    }

    /// <summary>Who stands in the slot now. Others may have moved him since the list was opened.</summary>
    static uint OccupantOf(ReadOnlyWorld world, AdventurerListStruct list) =>
        world.Entities.First<InGamePartyRunner.SlotState>((_, slot) => slot.Order == list.TotalSlotOrder)
            .TryGet(out var slot)
        && PlayerData.UserDungeonAdventurer.TryGetData(slot.UserDungeonAdventurerId, out var member)
            ? member.UserAdventurerId
            : list.SelecedUserAdventuerId;

    static void Show(ReadOnlyWorld world, State state, AdventurerListGroupUI view)
    {
        var list = state.AdventurerListStruct;
        var sort = SortFilterData.ToFilterObject(list.SortStr);
        var occupant = OccupantOf(world, list);
        var dungeon = world.Entities.First<InGameBattleRunner.State>().WithDefault(default).DungeonId;
        view.Find = place => PlayerData.UserAdventurer.TryGetData(list.Find(place), out var adventurer)
            ? CardOf(adventurer, list, sort.Type, dungeon, occupant, state.ChosenUserAdventurerId)
            : null;
        view.Show(new(
            list.OpenType, sort.Type, sort.OrderBy, ReadFilter(list.FilterStr).CountRestrictions(),
            list.Pages.Count == 0 ? PlacesBeforeFirstPage : list.Count, state.FailedPage > 0));
        view.Choice.Show(ChoiceOf(state, list, occupant));
    }

    static Card CardOf(
        UserAdventurerData adventurer, AdventurerListStruct list, SortType sort, uint dungeon, uint occupant, uint chosen)
    {
        var born = adventurer.Adventurer!;
        var member = PlayerData.UserDungeonAdventurer.GetAll().FirstOrDefault(row => row.UserAdventurerId == adventurer.Id);
        var slot = member is null ? 0 : PlayerData.UserDungeonPartySlots.GetAll()
            .FirstOrDefault(slot => slot.UserDungeonAdventurer?.Id == member.Id)?.SlotId ?? 0;
        var status = member is null ? StatusEffect.State.New() : new StatusEffect.State(member);
        var isForSale = list.OpenType == OpenType.Sell;
        var barred = list.OpenType switch
        {
            OpenType.Sell when adventurer.MiningPower != 100 => "ADVENTURER_LIST_TIRED",
            OpenType.Sell when list.Busy.Contains(adventurer.Id) => "ADVENTURER_LIST_BUSY",
            OpenType.Sell when status.IsOn => "ADVENTURER_LIST_ILL",
            OpenType.Swap when adventurer.Id == occupant => "ADVENTURER_LIST_HERE",
            _ => "",
        };
        var (first, second) = FactsOf(adventurer, sort);
        return new(
            adventurer.Id, born, adventurer.Name, Math.Max(adventurer.ProficiencyNum, 1),
            (double)AdventurerFact.DamageOf(adventurer, isForSale), first, second,
            [.. AdventurerUtility.GetSkillsData(born).Select(skill => skill.IconName)],
            PartyInfoUIRunner.CurrentPartyOrder(slot), status, barred == "" ? "" : Localizer.GetString(barred),
            adventurer.Id == chosen, !isForSale && IsStronger(dungeon, born));
    }

    /// <summary>What the list is sorted by stands on the card, and what else matters most.</summary>
    static (AdventurerListSlotUI.Fact, AdventurerListSlotUI.Fact) FactsOf(UserAdventurerData adventurer, SortType sort)
    {
        // Who can earn no UT has other merits.
        var (first, second) = adventurer.Adventurer!.IsMaxMiningPowerZero()
            ? (SortType.trap_search, SortType.luck)
            : (SortType.alchemical_power, SortType.mining_power);
        if (AdventurerFact.Of(sort) is { Icon: not "", Topic: not "" } && sort != SortType.proficiency_num && sort != second)
            first = sort;
        return (FactOf(first), FactOf(second));

        AdventurerListSlotUI.Fact FactOf(SortType type) => new(
            AdventurerFact.Of(type).Icon, AdventurerFact.Of(type).Read(adventurer),
            type == SortType.mining_power && AdventurerFact.IsTired(adventurer));
    }

    static bool IsStronger(uint dungeon, AdventurerData born) =>
        AdventurerUtility.HasDungeonEffect(dungeon, born) || AdventurerUtility.OverridePassiveEffectNum(dungeon, born) > 0;

    /// <summary>Nothing to show where a press already opens the sheet.</summary>
    static ChosenAdventurerUI.Look? ChoiceOf(State state, AdventurerListStruct list, uint occupant)
    {
        PlayerData.UserAdventurer.TryGetData(occupant, out var here);
        if (!PlayerData.UserAdventurer.TryGetData(state.ChosenUserAdventurerId, out var chosen))
            return list.OpenType == OpenType.Swap && here is not null
                ? new(
                    here.Adventurer!, Localizer.GetStringFormat("ADVENTURER_LIST_WHOSEPLACE", here.Name), IsChosen: false,
                    default, CanSwap: false, IsWaiting: false)
                : null;
        var isSwap = list.OpenType == OpenType.Swap;
        return new(
            chosen.Adventurer!, chosen.Name, IsChosen: true,
            isSwap && here is not null
                ? ((double)AdventurerFact.DamageOf(here), (double)AdventurerFact.DamageOf(chosen))
                : default,
            CanSwap: isSwap && chosen != here, state.IsSwapping);
    }
}
