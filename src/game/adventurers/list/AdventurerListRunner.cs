using OSTREL.Town;
using static OSTREL.InGame.AdventurerListGroupUI;

namespace OSTREL.InGame;

/// <summary>
/// The list of the player's adventurers: to look at them, to put one into a party slot, or to choose some for sale, for
/// a letter or for a farewell. It opens at once and reads page after page while the player scrolls.
/// </summary>
public sealed partial class AdventurerListRunner(PopUpUI ui) : IInGameRunner, IMintContentsRunner
{
    public InGameOrder Order => InGameOrder.AdventurerList;
    public MintContentsOrder MintOrder => MintContentsOrder.AdventurerList;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(_ => Command.Batch(RenderInventoryUI(), RenderFilterUI())),
        Updater.CaseOf<OpenMsg>(OnOpen),
        Updater.CaseOf<RefreshMsg>((world, _) => Change(world, (ref _) => { })),
        Updater.CaseOf<ReloadPageMessage>(OnReloadPage),
        Updater.CaseOf<NextPageRequestGetUserAdventurersDataMsg>(OnNextPage),
        Updater.CaseOf<RequestedGetUserAdventurersDataMsg>(OnPage),
        Updater.CaseOf<RequestedGetAllUserDungeonPartySlotMsg>(OnParties),
        Updater.CaseOf<SelectedMessage>(OnSelected),
        Updater.CaseOf<InGamePartyRunner.SwapPartySlotMessage>(
            (world, _) => Change(world, (ref list) => list.IsSwapping = true)),
        Updater.CaseOf<InGamePartyRunner.RequestedUpdatePartyDataMessage>(
            (world, _) => Change(world, (ref list) => list.IsSwapping = false)),
        Updater.CaseOf<PopupRunner.OnPopupPreCloseMessage>(OnPopupPreClose),
        FilterUpdater());

    static Command OnOpen(World world, OpenMsg message)
    {
        var state = Begin(world, message);
        var id = world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString("INGAME_AdventurerListGroupUI_TITLE") },
            new WindowState(), state);
        return RequestPage(id, state, 1);
    }

    /// <summary>A list that another runner shows in a view of its own. It lives as long as its entity.</summary>
    public static (EntityId List, Command Reading) OpenWithoutWindow(World world, OpenType openType)
    {
        var state = Begin(world, new(openType, 0, 0));
        var id = world.CreateEntity(state);
        return (id, RequestPage(id, state, 1));
    }

    static State Begin(World world, OpenMsg message)
    {
        world.Entities.FirstEntity<State>().Inspect(former => former.Destroy());
        var (sort, filter) = GetAdventurerListFilter(message.OpenType);
        return new()
        {
            AdventurerListStruct = new()
            {
                OpenType = message.OpenType, TotalSlotOrder = message.TotalSlotOrder,
                SelecedUserAdventuerId = message.SelecedUserAdventuerId, SortStr = sort, FilterStr = filter,
            },
            Question = 1, IsRequest = true,
        };
    }

    static Command OnReloadPage(World world, ReloadPageMessage message)
    {
        if (!world.Entities.FirstEntity<State>().TryGet(out var entity))
            return Dispatch.Just(_ => new OpenMsg(OpenType.Normal, 0, 0));
        var list = entity.Get<State>().WithDefault(default).AdventurerListStruct;
        var fromTop = message.Type == ReloadPageMessage.UseType.Page;
        var start = fromTop ? message.Value : list.SearchPageByUserAdventurerID((uint)message.Value);
        // The old page stays until the new one is there, or a list that is shorter for a moment would move.
        foreach (var page in list.Pages.Keys.Where(page => page > start || (fromTop && page == start)).ToArray())
            list.Pages.Remove(page);
        Change(world, (ref changed) => changed.Resets += fromTop ? 1 : 0);
        return RequestPage(entity.Id, StartQuestion(world, entity.Id), start);
    }

    /// <summary>One page at a time: whoever scrolls on asks again.</summary>
    static Command OnNextPage(World world, NextPageRequestGetUserAdventurersDataMsg message) =>
        world.Entities.FirstEntity<State>((_, list) => !list.IsRequest).TryGet(out var list)
            ? RequestPage(list.Id, StartQuestion(world, list.Id), message.Page)
            : Command.None;

    static Command OnPage(World world, RequestedGetUserAdventurersDataMsg message)
    {
        if (!world.Entities.Get<State>(message.List).TryGet(out var state) || state.Question != message.Question)
            return Command.None;
        var isRead = message.UserAdventurerDatas.TryGet(out var adventurers);
        var isFirst = state.AdventurerListStruct.Pages.Count == 0;
        if (!isRead && isFirst && world.Entities.Get<WindowState>(message.List).TryGet(out _))
        {
            // Without its first page there is nothing to look at.
            world.Entities.Get(message.List).Inspect(list => list.Destroy());
            return Command.None;
        }
        Change(world, (ref list) =>
        {
            (list.IsRequest, list.FailedPage) = (false, isRead ? 0 : message.Page);
            if (isRead)
                list.AdventurerListStruct.Take(message.Page, adventurers!, message.UserAdventurerTotalPage);
        });
        return isRead && isFirst
            ? RequestParties(message.List, state.AdventurerListStruct.OpenType)
            : Command.None;
    }

    static Command OnParties(World world, RequestedGetAllUserDungeonPartySlotMsg message)
    {
        world.Entities.Get(message.List).Inspect((ref State list) =>
        {
            if (message.Busy is { } busy)
                list.AdventurerListStruct.Busy = busy;
            else
            {
                // Until all parties are known, nobody may go. The list asks again with its first page.
                list.AdventurerListStruct.Pages.Clear();
                list.FailedPage = 1;
            }
            list.Refreshes++;
        });
        return Command.None;
    }

    static Command OnSelected(World world, SelectedMessage message)
    {
        var type = world.Entities.First<State>().Unwrap(list => list.AdventurerListStruct.OpenType, OpenType.Normal);
        return type switch
        {
            OpenType.Normal => Dispatch.Just(_ => SheetOf(type, message.UserAdventurerId)),
            OpenType.Introduce => Dispatch.Just(_ => new IntroductionRunner.ChooseMessage(message.UserAdventurerId)),
            OpenType.Sell => Dispatch.Just(_ =>
                new MyPageTabInfoRunner.CheckPartyPresetSellMessage(message.UserAdventurerId)),
            _ => Change(world, (ref list) => list.ChosenUserAdventurerId = message.UserAdventurerId),
        };
    }

    /// <summary>What has changed in the list reaches the party's tab when the player is back there.</summary>
    static Command OnPopupPreClose(World world, PopupRunner.OnPopupPreCloseMessage message) =>
        world.Entities.Get<State>(message.Id).TryGet(out _)
        && world.Entities.First<PartyInfoUIRunner.State>().TryGet(out var tab)
        && tab.UpdateUserAdventuerIds is { Count: > 0 }
            ? Dispatch.Just(_ => new PartyInfoUIRunner.UpdateAdventurerMessage(
                IsImmediatelyReflected: true, UserAdventurerId: 0, ShouldUnlockAPI: false))
            : Command.None;

    /// <summary>Changes the open list, if there is one, and has it drawn anew.</summary>
    static Command Change(World world, StateWriter<State> change)
    {
        world.Entities.InspectFirst((ref State list) =>
        {
            change(ref list);
            list.Refreshes++;
        });
        return Command.None;
    }
}
