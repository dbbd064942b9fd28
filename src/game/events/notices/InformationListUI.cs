namespace OSTREL.InGame;

/// <summary>The board with all notices, the latest on top.</summary>
public sealed class InformationListUI : Column
{
    readonly EmptyState none = new(
        "menu_news", Localizer.GetString("INGAME_InformationListUI_NOMESSAGETIP"),
        Localizer.GetString("NOTICE_NONE_TIP"));
    readonly Repeat<InformationSlotUI> rows;
    readonly Emitter<int> onRowClick = new();

    public InformationListUI()
    {
        Shrink = 1;
        rows = new(MakeRow, (row, place) => ShowRow?.Invoke(row, place))
        {
            RowHeight = InformationSlotUI.RowHeight, LineGap = 16,
        };
        Children = [new ScrollView(none, rows) { Inset = (0, 8, 0, 20), Grow = 0, Shrink = 1 }];
    }

    /// <summary>Fills a row that comes into view.</summary>
    public Action<InformationSlotUI, int>? ShowRow { get; set; }

    public Listenable<int> OnRowClick => onRowClick;

    public void Show(int count)
    {
        (none.IsVisible, rows.Count) = (count == 0, count);
        rows.Refresh();
    }

    InformationSlotUI MakeRow()
    {
        var row = new InformationSlotUI();
        row.OnClick = () => onRowClick.Emit(rows.EntryOf(row));
        return row;
    }
}
