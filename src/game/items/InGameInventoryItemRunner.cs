using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>
/// The player's bag, in the dungeon and in town: what is in it, what is new, and every way to open a box. Items and
/// boxes belong to the server; here stands what it said last.
/// </summary>
public sealed partial class InGameInventoryItemRunner(PopUpUI popups) : IInGameRunner, IMintContentsRunner
{
    public InGameOrder Order => InGameOrder.Inventory;
    public MintContentsOrder MintOrder => MintContentsOrder.Inventory;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<InGameRunner.InitMessage>((_, _) => Command.Batch(
            Dispatch.Just<RefreshItemStateMessage>(), Dispatch.Just<RequestGetItemBoxMessage>())),
        Updater.CaseOf<RefreshItemStateMessage>(OnRefreshItemState),
        Updater.CaseOf<RequestedItemStateMessage>(OnRequestedItemState),
        Updater.CaseOf<ItemBoxResultCloseMessage>(OnItemBoxResultClose),
        Updater.CaseOf<RequestGetItemBoxMessage>(OnRequestGetItemBox),
        Updater.CaseOf<RequestedGetItemBoxMessage>((_, _) => BoxesChanged),
        Updater.CaseOf<RefreshItemBoxNotificationMessage>(OnRefreshItemBoxNotification),
        Updater.CaseOf<CaughtMessage>(OnCaught),
        WindowUpdater(), DetailUpdater(), OpeningUpdater(), TrapUpdater(), GainUpdater(),
        ShardUpdater());

    Command OnStart(World world)
    {
        world.CreateEntity(new ItemBoxNotificationState(default, Ashe: false, Candidate: false, ReadSeenBoxes()));
        world.CreateEntity(ReadCaught());
        return Command.Batch(
            Dispatch.OnEvent(WebRequest.Instance.OnItemboxRefreshEvent, _ => new RequestGetItemBoxMessage()),
            InventoryWindow(), ItemDetails(), RewardDetails(), BoxDetails(), PrizeList(), OpeningQuestion(),
            TrapWindow());
    }

    /// <summary>Whoever shows boxes or tells of them has to look again.</summary>
    static Command BoxesChanged { get; } = Command.Batch(
        Dispatch.Just<OptionNoticeSettingsUIRunner.SetLocalNotificationMessage>(),
        Dispatch.Just<RefreshItemBoxNotificationMessage>());

    internal static UserItemData[] ItemsOf(ReadOnlyWorld world) =>
        world.Entities.First<ItemsState>().Unwrap(state => state.Items, []);

    /// <summary>How many of an item the player has.</summary>
    internal static int CountOf(ReadOnlyWorld world, uint? item) =>
        Find(world, item) is { } owned ? (int)LargeNumberExtra.Parse(owned.Count) : 0;

    internal static UserItemData? Find(ReadOnlyWorld world, uint? item) =>
        ItemsOf(world).FirstOrDefault(row => row.ItemId == item);

    static Command OnRefreshItemState(World world, RefreshItemStateMessage message) =>
        Dispatch.FromTask(async (_, cancel) => new RequestedItemStateMessage(
            await ReadItems(cancel), Command.Batch(message.MaybeRefreshItemsStateAfterCommands.WithDefault([]))));

    static async Task<UserItemData[]?> ReadItems(CancellationToken cancel) =>
        ((await ApiList.GetUserItems(cancel)).Response as GetUserItemResponse)?.UserItems;

    static Command OnRequestedItemState(World world, RequestedItemStateMessage message)
    {
        TakeItems(world, message.Items);
        return Command.Batch(Dispatch.Just<RefreshItemBoxNotificationMessage>(), message.AfterCommand);
    }

    static void TakeItems(World world, UserItemData[]? items)
    {
        if (items is not null)
            world.Entities.InspectFirst<ItemsState>((ref state) => state.Items = items);
    }

    static Command OnRequestGetItemBox(World world, RequestGetItemBoxMessage _) =>
        Dispatch.FromTask(async (_, cancel) =>
        {
            await PlayerData.UserItemBoxes.SyncFromServer(cancel);
            return new RequestedGetItemBoxMessage();
        });

    static Command OnRefreshItemBoxNotification(World world, RefreshItemBoxNotificationMessage _)
    {
        var now = world.AsReadOnly();
        var keys = ItemsOf(now).Select(item => (uint?)item.ItemId).ToHashSet();
        var isMain = MasterData.Dungeon.TryGetData(Run.DungeonOf(now), out var dungeon) && dungeon.IsMain;
        world.Entities.InspectFirst<ItemBoxNotificationState>((ref state) =>
        {
            var (hasUrn, hasList, hasFlower, hasLucky) = (false, false, false, false);
            foreach (var box in PlayerData.UserItemBoxes.GetAll())
            {
                if (state.ReadedID.Contains(box.Id)
                    || !MasterData.ItemBoxData.TryGetData(box.Item_Box_Id, out var kind))
                    continue;
                hasUrn |= kind.GetDisplayType == ItemBoxData.DisplayItemBoxType.adventurers_ashe
                    && keys.Contains(kind.KeyItemId);
                hasList |= kind.GetDisplayType == ItemBoxData.DisplayItemBoxType.candidate_list;
                hasFlower |= kind.GetDisplayType == ItemBoxData.DisplayItemBoxType.adventurer_monument;
                hasLucky |= IsLucky(kind) && BoxShelf.GetItemBoxMode(box.Openable_At, kind) != ItemBoxMode.Timing;
            }
            (state.Ashe, state.Candidate, state.Monument) = (hasUrn, hasList, hasFlower);
            if (isMain)
                state.LuckyBoxNotificationType = hasLucky
                    ? ItemBoxNotificationState.Type.Green
                    : ItemBoxNotificationState.Type.None;
        });
        return Command.None;
    }

    static bool IsLucky(ItemBoxData kind) => kind.GetLotTypeFromString() == ItemBoxData.LotType.Luck;

    static HashSet<uint> ReadSeenBoxes()
    {
        try
        {
            var seen = Preferences.GetString(InGameContents.ITEMBOX_NOTIFICATION_READED);
            return Json.ReadWire<HashSet<uint>?>(seen) ?? [];
        }
        catch (Newtonsoft.Json.JsonException)
        {
            return []; // somebody has changed the file by hand
        }
    }
}
