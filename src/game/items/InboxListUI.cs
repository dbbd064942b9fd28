namespace OSTREL.InGame;

/// <summary>Everything that was sent to the player, and a button that takes it all.</summary>
public sealed class InboxListUI : Column
{
    readonly Repeat<InboxListSlotUI> slots;
    readonly ScrollView scroll;
    readonly EmptyState noItemTip = new(
        "menu_inbox", Localizer.GetString("INBOX_EMPTY"), Localizer.GetString("INBOX_EMPTY_HINT"));
    readonly Button collectAll = new(Localizer.GetString("INBOX_ALL"), size: ButtonSize.Large) { Name = "Collect all" };
    readonly Emitter<int> onSlot = new(), onTake = new();

    public InboxListUI()
    {
        Gap = 32;
        slots = new(MakeSlot, (slot, place) => ShowSlot?.Invoke(slot, place)) { RowHeight = 244, LineGap = 22 };
        scroll = new(slots) { MaxHeight = 1600, Grow = 0, Shrink = 1, Inset = (4, 8, 4, 20) };
        Children = [noItemTip, scroll, collectAll];
    }

    /// <summary>Fills the card of the present at this place.</summary>
    public Action<InboxListSlotUI, int>? ShowSlot { get; set; }

    public Listenable<Unit> OnAllCollectClick => collectAll.ToListenable();

    /// <summary>The place of the present that was pressed.</summary>
    public Listenable<int> OnSlotClick => onSlot;
    public Listenable<int> OnTakeClick => onTake;

    public void Show(int count, bool canCollect)
    {
        (noItemTip.IsVisible, scroll.IsVisible, slots.Count) = (count == 0, count > 0, count);
        collectAll.IsVisible = canCollect;
        slots.Refresh();
    }

    InboxListSlotUI MakeSlot()
    {
        var slot = new InboxListSlotUI();
        slot.OnClick = () => onSlot.Emit(slots.EntryOf(slot));
        slot.OnTake.Listen(_ => onTake.Emit(slots.EntryOf(slot)));
        return slot;
    }
}
