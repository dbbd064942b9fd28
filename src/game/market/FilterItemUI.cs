namespace OSTREL.InGame;

/// <summary>Which things and chests the market shows: one mark for each that is ever traded.</summary>
public sealed class FilterItemUI : Column
{
    readonly (uint Id, FilterChoiceUI Mark)[] items =
    [
        .. MasterData.Item.Where(row => row.IsNft)
            .Select(row => (row.Id, new FilterChoiceUI(row.IconName, Localizer.GetString(row.Name)))),
    ];
    readonly (uint Id, FilterChoiceUI Mark)[] boxes =
    [
        .. MasterData.ItemBoxData.Where(row => row.IsNft)
            .Select(row => (row.Id, new FilterChoiceUI(row.IconName, Localizer.GetString(row.Name)))),
    ];
    readonly Button apply = new(Localizer.GetString("ADVENTURER_LIST_APPLY")) { Grow = 2 };

    public FilterItemUI()
    {
        (Gap, Shrink) = (28, 1);
        FilterChoiceUI[] things = [.. items.Select(item => item.Mark)], chests = [.. boxes.Select(box => box.Mark)];
        Children =
        [
            new ScrollView(
                FilterChoiceUI.Head("SHOP_ITEMS", things), FilterChoiceUI.Wrap(things),
                FilterChoiceUI.Head("INGAME_InventoryInfoUI_ITEMBOX", chests), FilterChoiceUI.Wrap(chests))
            {
                Gap = 20, Grow = 0, Shrink = 1, Margin = (-22, 0), Inset = (24, 24, 24, 32),
            },
            new Row
            {
                Gap = 24,
                Children =
                [
                    new Button(Localizer.GetString("ADVENTURER_LIST_RESET"), Skin.Cream)
                    {
                        Grow = 1, OnClick = () => Initialize(MarketProductItemsFilter.GetDefaultData()),
                    },
                    apply,
                ],
            },
        ];
    }

    public Listenable<Unit> OnApplyButtonClicked => apply.ToListenable();

    public MarketProductItemsFilter Filter => new() { ItemIds = Chosen(items), ItemBoxIds = Chosen(boxes) };

    public void Initialize(MarketProductItemsFilter filter)
    {
        foreach (var (id, mark) in items)
            mark.IsOn = filter.ItemIds.Contains(id);
        foreach (var (id, mark) in boxes)
            mark.IsOn = filter.ItemBoxIds.Contains(id);
    }

    static uint[] Chosen((uint Id, FilterChoiceUI Mark)[] marks) =>
        [.. marks.Where(one => one.Mark.IsOn).Select(one => one.Id)];
}
