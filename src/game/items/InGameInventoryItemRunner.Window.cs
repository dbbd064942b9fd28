using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>The open bag: things or boxes, five in a row.</summary>
public sealed partial class InGameInventoryItemRunner
{
    readonly record struct OnInventorySlotClickedMessage(UserItemData? Item, ItemBoxContent? Box) : IMessage;

    /// <summary>In the dungeon of an event, the player wants to see all his chests.</summary>
    readonly record struct OnAllBoxesMessage : IMessage;

    Updater WindowUpdater() => Updater.Batch(
        Updater.CaseOf<OpenInventoryUIMessage>((world, message) => OpenWindow(
            world, message.IsSellMode ? InventoryType.ShopMypage : InventoryType.InGameItem)),
        Updater.CaseOf<OpenItemBoxUIMessage>(OnOpenItemBoxes),
        Updater.CaseOf<OnClickToggleMessage>(OnClickToggle),
        Updater.CaseOf<OnInventorySlotClickedMessage>(OnInventorySlotClicked),
        Updater.CaseOf<OnAllBoxesMessage>(OnAllBoxes),
        Updater.CaseOf<PopupRunner.OnPopupPreCloseMessage>(OnPopupPreClose));

    /// <summary>A list of boxes that are all alike would only be one window more.</summary>
    static Command OnOpenItemBoxes(World world, OpenItemBoxUIMessage _)
    {
        var run = Run.DungeonOf(world);
        // In an event's dungeon that has given none yet, the player looks for those that he has.
        var isMain = TownWays.IsTown(world)
            || (MasterData.Dungeon.TryGetData(run, out var dungeon) && dungeon.IsMain)
            || BoxShelf.Count(kind => kind.DungeonId == run) == 0;
        if (BoxShelf.Sort(PlayerData.UserItemBoxes.GetAll(), _ => true, seen: []) is not [var only])
            return OpenWindow(world, isMain ? InventoryType.MainDungeonItemBox : InventoryType.EventDungeonItemBox);
        SeeCaught(world, areBoxes: true);
        return Command.Batch(SeeLucky(world), Dispatch.Just(_ => new OnItemBoxDetailsOpenMessage(only)));
    }

    static Command OpenWindow(World world, InventoryType type)
    {
        var isBoxes = type is InventoryType.MainDungeonItemBox or InventoryType.EventDungeonItemBox;
        SeeCaught(world, isBoxes);
        world.CreateEntity(
            new PopupRunner.State
            {
                TitleName = Localizer.GetString(
                    isBoxes ? "INGAME_InventoryInfoUI_ITEMBOX" : "INGAME_InventoryInfoUI_INVENTORY"),
            },
            new InventoryState(type, ToggleIndex: 0));
        return Command.None;
    }

    static string[] TabsOf(InventoryType type) => type switch
    {
        InventoryType.MainDungeonItemBox =>
            ["INGAME_InventoryInfoUI_ITEMBOX", "INGAME_InventoryInfoUI_LIMITED_ITEMBOX"],
        InventoryType.ShopMypage => ["INGAME_InventoryInfoUI_INVENTORY", "INGAME_InventoryInfoUI_ITEMBOX"],
        _ => [],
    };

    Command InventoryWindow() => PopupRunner.SpawnContent<InventoryState, InventoryItemUI>(
        popups, () => new(), (state, entity, first, view) =>
        {
            var id = entity.Id;
            var (items, boxes) = (Array.Empty<UserItemData>(), Array.Empty<ItemBoxContent>());
            var (nextEnd, knowsTrade) = (DateTime.MaxValue, TownDoors.HasTrade(first));
            view.ShowSlot = (slot, place) => slot.Show(items.Length > 0
                ? SlotLooks.Of(items[place], knowsTrade)
                : SlotLooks.Of(boxes[place], knowsTrade));
            return Command.Batch(
                Render.OnChanged(
                    world => (
                        world.Entities.Get<InventoryState>(id).WithDefault(state), ItemsOf(world),
                        PlayerData.UserItemBoxes.Edition, nextEnd <= GameTimer.Now),
                    (now, _, world) =>
                    {
                        var (window, all, _, _) = now;
                        var hadAny = items.Length > 0;
                        items = window.IsInventorySet ? Listed(all, window.IsSellMode) : [];
                        // Whoever has used the last thing has nothing left to do here.
                        if (hadAny && items.Length == 0 && window is { IsInventorySet: true, IsSellMode: false })
                            popups.Close(id, PopUpUI.CloseType.OK);
                        boxes = window.IsInventorySet ? [] : Listed(window, world);
                        nextEnd = boxes.Where(box => box.BoxMode == ItemBoxMode.Timing)
                            .Select(box => box.OpenTime).DefaultIfEmpty(DateTime.MaxValue).Min();
                        view.SetTabs([.. TabsOf(window.Type).Select(Localizer.GetString)]);
                        view.Show(
                            items.Length + boxes.Length, window.IsInventorySet,
                            areOfEvents: window is { Type: InventoryType.MainDungeonItemBox, ToggleIndex: 1 },
                            elsewhere: window.Type == InventoryType.EventDungeonItemBox
                                ? BoxShelf.Count(kind => kind.DungeonId != Run.DungeonOf(world)) : 0);
                    }),
                Render.OnChanged(
                    _ => nextEnd < DateTime.MaxValue ? GameTimer.Now.Second : -1, (_, _, _) => view.Refresh()),
                Dispatch.OnEvent(view.OnClickToggle, (tab, _) => new OnClickToggleMessage(tab)),
                Dispatch.OnEvent(view.OnAllBoxes, _ => new OnAllBoxesMessage()),
                Dispatch.OnEvent(view.OnSlotClicked, (place, _) => new OnInventorySlotClickedMessage(
                    items.ElementAtOrDefault(place), boxes.ElementAtOrDefault(place))));
        });

    /// <summary>The rarest first.</summary>
    static UserItemData[] Listed(UserItemData[] items, bool isSellMode) =>
    [
        .. items.Where(item => MasterData.Item.TryGetData(item.ItemId, out var kind) && (!isSellMode || kind.IsNft))
            .OrderByDescending(item => MasterData.Item.GetData(item.ItemId).Rarity),
    ];

    static ItemBoxContent[] Listed(InventoryState window, ReadOnlyWorld world)
    {
        var dungeon = Run.DungeonOf(world);
        return BoxShelf.Sort(
            PlayerData.UserItemBoxes.GetAll(),
            kind => window.Type switch
            {
                InventoryType.MainDungeonItemBox => kind.DungeonId is null == (window.ToggleIndex == 0),
                InventoryType.EventDungeonItemBox => kind.DungeonId == dungeon,
                _ => true,
            },
            world.Entities.First<ItemBoxNotificationState>().Unwrap(state => state.ReadedID, []), window.IsSellMode);
    }

    static Command OnClickToggle(World world, OnClickToggleMessage message)
    {
        world.Entities.InspectFirst<InventoryState>((ref window) => window.ToggleIndex = message.Index);
        return Command.None;
    }

    static Command OnAllBoxes(World world, OnAllBoxesMessage _)
    {
        world.Entities.InspectFirst<InventoryState>((ref window) => window.Type = InventoryType.MainDungeonItemBox);
        return Command.None;
    }

    static Command OnInventorySlotClicked(World world, OnInventorySlotClickedMessage message) =>
        message.Item is { } item ? Dispatch.Just(_ => new OnClickSlotItemMessage(item))
        : message.Box is { } box ? Dispatch.Just(_ => new OnItemBoxDetailsOpenMessage(box))
        : Command.None;

    /// <summary>Whoever closes the bag has seen the lucky boxes in it.</summary>
    Command OnPopupPreClose(World world, PopupRunner.OnPopupPreCloseMessage message)
    {
        if (!world.Entities.Get<InventoryState>(message.Id).TryGet(out var window) || window.IsInventorySet)
            return Command.None;
        TakeScenery()?.Dispose();
        return SeeLucky(world);
    }

    static Command SeeLucky(World world)
    {
        MarkSeen(world, (box, kind) => IsLucky(kind)
            && BoxShelf.GetItemBoxMode(box.Openable_At, kind) is not (ItemBoxMode.WaitStart or ItemBoxMode.Timing));
        return Dispatch.Just<RefreshItemBoxNotificationMessage>();
    }
}
