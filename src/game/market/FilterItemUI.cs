/*
 * Offers a mark for each tradable item and chest, and turns the marks that are on into a
 * MarketProductItemsFilter and back. The marks are made once, with the object, and live in two
 * dictionaries keyed by id, so an item and a chest with the same id stay apart. Initialize sets
 * them from a filter, Filter reads them, and OnApplyButtonClicked tells the owner when to do so.
 */
namespace OSTREL.InGame;

/// <summary>Which things and chests the market shows: one mark for each that is ever traded.</summary>
public sealed class FilterItemUI : Column
{
    readonly Dictionary<uint, FilterChoiceUI> items = MasterData.Item.Where(row => row.IsNft).ToDictionary(
        row => row.Id, row => new FilterChoiceUI(row.IconName, Localizer.GetString(row.Name)));
    readonly Dictionary<uint, FilterChoiceUI> boxes = MasterData.ItemBoxData.Where(row => row.IsNft).ToDictionary(
        row => row.Id, row => new FilterChoiceUI(row.IconName, Localizer.GetString(row.Name)));
    readonly Button apply = FilterChoiceUI.Apply();

    public FilterItemUI()
    {
        (Gap, Shrink) = (28, 1);
        // Head and Wrap get the very marks that the dictionaries hold, so what is switched on
        // screen is what Chosen reads.
        FilterChoiceUI[] things = [.. items.Values], chests = [.. boxes.Values];
        Children =
        [
            new ScrollView(
                FilterChoiceUI.Head("SHOP_ITEMS", things), FilterChoiceUI.Wrap(things),
                FilterChoiceUI.Head("INGAME_InventoryInfoUI_ITEMBOX", chests), FilterChoiceUI.Wrap(chests))
            {
                Gap = 20, Grow = 0, Shrink = 1, Margin = (-22, 0), Inset = (24, 24, 24, 32),
            },
            FilterChoiceUI.Foot(apply, () => Initialize(MarketProductItemsFilter.GetDefaultData())),
        ];
    }

    public Listenable<Unit> OnApplyButtonClicked => apply.ToListenable();

    public MarketProductItemsFilter Filter => new() { ItemIds = Chosen(items), ItemBoxIds = Chosen(boxes) };

    public void Initialize(MarketProductItemsFilter filter)
    {
        // Marks missing from the filter are switched off, so nothing of an earlier choice stays.
        // An id without a mark is dropped, and the next read of Filter lacks it.
        foreach (var (id, mark) in items)
            mark.IsOn = filter.ItemIds.Contains(id);
        foreach (var (id, mark) in boxes)
            mark.IsOn = filter.ItemBoxIds.Contains(id);
    }

    /// <summary>
    /// Gives an empty array, not null, when no mark is on.
    /// </summary>
    static uint[] Chosen(Dictionary<uint, FilterChoiceUI> marks) =>
        [.. marks.Where(one => one.Value.IsOn).Select(one => one.Key)];
}
