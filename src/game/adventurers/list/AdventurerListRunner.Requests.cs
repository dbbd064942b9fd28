using Newtonsoft.Json;
using static OSTREL.InGame.AdventurerListGroupUI;

namespace OSTREL.InGame;

/// <summary>What the list asks the server, and how it remembers the player's wishes.</summary>
public sealed partial class AdventurerListRunner
{
    static uint UserId => PlayerData.UserDungeon.GetAll() is [var first, ..] ? first.UserId : 0;

    /// <summary>
    /// Sort and filter as the player left them, the filter with the tag of its version. Texts of another version, and
    /// those that nobody can read, give way to the default.
    /// </summary>
    public static (string Sort, string Filter) GetAdventurerListFilter(OpenType openType)
    {
        var sort = Preferences.GetString(InGameContents.GetAdvListSortKey(UserId, openType));
        var filter = Preferences.GetString(InGameContents.GetAdvListFilterKey(UserId, openType));
        return (
            IsReadable(sort, SortFilterData.ToFilterObject) ? sort : SortFilterData.GetDefaultData().ToBase64String(),
            AdventurerFilterData.TryGetVersion(filter, out var version)
                && version == AdventurerFilterData.FILTER_ADV_VERSION && IsReadable(filter, ReadFilter)
                ? filter
                : FilterForAll);
    }

    static string FilterForAll => WithVersion(AdventurerFilterData.GetDefaultData());

    static string WithVersion(AdventurerFilterData filter) =>
        AdventurerFilterData.AddCurrentVersionString(filter.ToBase64String());

    static AdventurerFilterData ReadFilter(string text) =>
        FilterData.ToFilterObject<AdventurerFilterData>(AdventurerFilterData.RemoveVersionString(text));

    static bool IsReadable<T>(string text, Func<string, T> read)
    {
        try
        {
            return text != "" && read(text) is not null;
        }
        catch (Exception fault) when (fault is FormatException or JsonException)
        {
            return false;
        }
    }

    static void KeepSettings(AdventurerListStruct list)
    {
        Preferences.SetString(InGameContents.GetAdvListSortKey(UserId, list.OpenType), list.SortStr);
        Preferences.SetString(InGameContents.GetAdvListFilterKey(UserId, list.OpenType), list.FilterStr);
    }

    /// <summary>Asks for a page of the list.</summary>
    static Command RequestPage(EntityId id, State state, int page)
    {
        var list = state.AdventurerListStruct;
        KeepSettings(list);
        return Dispatch.FromTask(async (world, cancel) =>
        {
            var reply = await Read(Rules.Of(world), list.OpenType, list.SortStr, list.FilterStr, page, cancel);
            return new RequestedGetUserAdventurersDataMsg(
                id, state.Question, page, reply.Map(found => found.Rows), reply.Unwrap(found => found.Pages, 0));
        });
    }

    /// <summary>Whatever was asked before counts no longer.</summary>
    static State StartQuestion(World world, EntityId id)
    {
        world.Entities.Get(id).Inspect((ref State list) =>
        {
            list.Question++;
            (list.IsRequest, list.FailedPage) = (true, 0);
        });
        return world.Entities.Get<State>(id).WithDefault(default);
    }

    /// <summary>Reads a page of the list; nothing when the server has refused.</summary>
    static async Task<Maybe<(UserAdventurerData[] Rows, int Pages)>> Read(
        Rules rules, OpenType openType, string sort, string filter, int page, CancellationToken cancel)
    {
        var wanted = ReadFilter(filter);
        wanted.CheckCategoryFill();
        var filterText = wanted.ToBase64String();
        if (openType == OpenType.Sell)
        {
            var sellable = await ApiList.GetTradableUserAdventurer(cancel, sort, filterText, page);
            return sellable is { IsSuccessful: true, Response: TradableUserAdventurerResponse some }
                ? (some.UserAdventurers, some.TotalPages)
                : default(Maybe<(UserAdventurerData[], int)>);
        }

        // The server cannot tell who may still write a letter, so the whole list has to come.
        var order = SortFilterData.ToFilterObject(sort);
        var isPaged = order.IsPageableSort() && openType != OpenType.Introduce;
        var result = await PlayerData.UserAdventurer.RequestData(
            cancel, sort, filterText, page, isPaged, isFarewell: openType == OpenType.Farewell);
        if (result is not { IsSuccessful: true, Response: UserAdventurerResponse reply })
            return default;
        var found = openType == OpenType.Introduce
            ? [.. reply.UserAdventurers.Concat(await ReadSellers()).Where(adventurer => adventurer.GetCanMating())]
            : reply.UserAdventurers;
        return order.IsPageableSort()
            ? (found, reply.TotalPages)
            : (AdventurerSorter.Sort(rules, found, order.Type, order.OrderBy), reply.TotalPages);

        // Who stands on the market has to stay as he is offered. He is shown, so that nobody looks for him.
        async Task<IEnumerable<UserAdventurerData>> ReadSellers() =>
            (await PlayerData.UserAdventurer.RequestData(
                cancel, sort, filterText, page, isPaged, isFarewell: true)).Response is UserAdventurerResponse leaving
                ? leaving.UserAdventurers.Where(adventurer => adventurer.IsOnMarket)
                : [];
    }

    /// <summary>
    /// Who stands where, and how they are. Where somebody is given away this goes for all dungeons. Where letters are
    /// written everybody is as he was when the party came up.
    /// </summary>
    static Command RequestParties(EntityId list, OpenType openType) => openType switch
    {
        OpenType.Introduce => Command.None,
        OpenType.Sell or OpenType.Farewell => Dispatch.FromTask(async (_, cancel) =>
            new RequestedGetAllUserDungeonPartySlotMsg(list, await ReadBusy(cancel))),
        _ => Dispatch.FromTask(async (world, cancel) =>
        {
            var run = Run.IdOf(world) is > 0 and var entered
                ? entered
                : PlayerData.UserDungeon.GetMainDungeonData().Id;
            if (await PlayerData.UserDungeonPartySlots.SyncFromServer(run, cancel))
                await PlayerData.UserDungeonAdventurer.RequestData(cancel, run);
            return new RequestedGetAllUserDungeonPartySlotMsg(list, []);
        }),
    };

    /// <summary>
    /// Those who stand in any party whose event is not over; null when one of them does not answer.
    /// </summary>
    static async Task<HashSet<uint>?> ReadBusy(CancellationToken cancel)
    {
        if ((await ApiList.GetUserDungeon(cancel)).Response is not GetUserDungeonResponse all)
            return null;
        var busy = new HashSet<uint>();
        foreach (var dungeon in all.UserDungeons.Where(run => MasterData.Dungeon.GetData(run.DungeonId).IsOn(run)))
        {
            if ((await ApiList.GetPartySlots(dungeon.Id, cancel)).Response is not GetPartySlotResponse party)
                return null;
            busy.UnionWith(party.UserDungeonPartySlots.Select(slot => slot.UserDungeonAdventurer)
                .OfType<UserDungeonAdventurerData>().Select(member => member.UserAdventurerId));
        }
        return busy;
    }
}
