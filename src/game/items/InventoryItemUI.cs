namespace OSTREL.InGame;

/// <summary>The bag: a grid of things or boxes, under two tabs where there are two kinds.</summary>
public sealed class InventoryItemUI : Column
{
    /// <summary>How far the list reaches into the window's edge, where the scroll bar hides nothing.</summary>
    const float Edge = 36;

    /// <summary>A window of one row looks lost.</summary>
    const float Least = 660;

    readonly Repeat<InventorySlotUI> slots;
    readonly ScrollView scroll;
    readonly EmptyState noItems = new(
        "potion_cure", Localizer.GetString("BAG_EMPTY"), Localizer.GetString("INGAME_InventoryItemUI_NOITEMTIP"));
    readonly EmptyState noBoxes = new(
        "box_wood", Localizer.GetString("SHELF_EMPTY"), Localizer.GetString("INGAME_InventoryItemUI_NOITEMBOXTIP"))
    {
        Justify = Justify.Center,
    };
    readonly EmptyState noEventBoxes = new(
        "box_wood", Localizer.GetString("SHELF_NOEVENT"), Localizer.GetString("SHELF_NOEVENT_HINT"))
    {
        Justify = Justify.Center,
    };
    readonly Button allBoxes = new(" ", Skin.Azure, "box_wood") { Name = "All chests" };
    readonly Button allItems = new(" ", Skin.Azure, "potion_cure") { Name = "All items" };
    readonly ButtonRow elsewheres;
    readonly Emitter<int> onToggle = new();
    readonly Emitter<int> onSlot = new();
    TabBar? tabs;

    public InventoryItemUI()
    {
        Gap = 32;
        slots = new(MakeSlot, (slot, place) => ShowSlot?.Invoke(slot, place))
        {
            Columns = 5, RowHeight = InventorySlotUI.Picture + 84, Gap = 16, LineGap = 20,
        };
        scroll = new(slots)
        {
            MaxHeight = 1560, Grow = 0, Shrink = 1, Margin = (-Edge, 0),
            Inset = (8 + Edge, 16, 8 + Edge, 24),
        };
        Children = [noItems, noBoxes, noEventBoxes, scroll, elsewheres = new(allBoxes, allItems) { IsVisible = false }];
    }

    /// <summary>Fills the slot for this place. Only slots that can be seen are asked for.</summary>
    public Action<InventorySlotUI, int>? ShowSlot { get; set; }

    public Listenable<int> OnClickToggle => onToggle;

    /// <summary>The place of the slot that was pressed.</summary>
    public Listenable<int> OnSlotClicked => onSlot;

    public Listenable<Unit> OnAllBoxes => allBoxes.ToListenable();
    public Listenable<Unit> OnAllItems => allItems.ToListenable();

    public void SetTabs(string[] names)
    {
        if (names.Length > 0 && tabs is null)
            Insert(0, tabs = new(names, isOnPaper: true) { OnChoose = onToggle.Emit });
    }

    /// <param name="elsewhere">So many more chests wait behind a button.</param>
    /// <param name="inBag">In the whole bag, which another button opens.</param>
    public void Show(int count, bool areItems, bool areOfEvents = false, int elsewhere = 0, int inBag = 0)
    {
        (allItems.IsVisible, allItems.Text) =
            (inBag > 0, Localizer.GetStringFormat("BAG_ELSEWHERE", inBag));
        (allBoxes.IsVisible, allBoxes.Text) = (
            elsewhere > 0, Localizer.GetStringFormat(areItems ? "SHELF_ALL" : "SHELF_ELSEWHERE", elsewhere));
        elsewheres.IsVisible = elsewhere + inBag > 0;
        (noItems.IsVisible, noBoxes.IsVisible, noEventBoxes.IsVisible) =
            (count == 0 && areItems, count == 0 && !areItems && !areOfEvents, count == 0 && areOfEvents);
        (slots.Count, scroll.IsVisible) = (count, count > 0);
        var height = elsewhere + inBag > 0 ? 0 : Least;
        // Under the tabs it stays as high as it has been, or they would move away from the pointer.
        if (tabs is not null)
            noBoxes.MinHeight = noEventBoxes.MinHeight = height = float.MaxNumber(height, scroll.Size.Height);
        scroll.MinHeight = height;
        slots.Refresh();
    }

    /// <summary>Time has passed.</summary>
    public void Refresh() => slots.Refresh();

    InventorySlotUI MakeSlot()
    {
        var slot = new InventorySlotUI();
        slot.OnClick = () => onSlot.Emit(slots.EntryOf(slot));
        return slot;
    }
}
