using OSTREL.InGame;

namespace OSTREL.DEBUG;

/// <summary>Every item and every box there is, how many the player has, and a way to have as many as fit.</summary>
[Tool("Items", NeedsRun = true)]
public sealed class ItemsDebugUI : Window
{
    readonly Dictionary<uint, int> items = [], boxes = [];
    readonly ScrollView[] tabs;
    readonly ItemsDebugCellUI[] cells;

    public ItemsDebugUI() : base("Items")
    {
        Gap = 24;
        tabs =
        [
            PageOf(MasterData.Item.GetAll().Select(item => new ItemsDebugCellUI(
                item.IconName, item.Name, item.Rarity, item.Max, () => items.GetValueOrDefault(item.Id))
            {
                OnGetMaxButtonClicked = () => Change(cancel => ApiList.AddUserItem(item.Id, item.Max, cancel)),
            })),
            PageOf(MasterData.ItemBoxData.GetAll().Select(box => new ItemsDebugCellUI(
                box.IconName, box.Name, box.Rarity, box.Max, () => boxes.GetValueOrDefault(box.Id))
            {
                OnGetMaxButtonClicked = () => Change(cancel => ApiList.AddUserItemBoxs(box.Id, box.Max, cancel)),
            })),
        ];
        cells = [.. tabs.SelectMany(tab => tab.All()).OfType<ItemsDebugCellUI>()];
        Body = [new TabBar(["Items", "Boxes"], isOnPaper: true) { OnChoose = SelectTab }, .. tabs];
        SelectTab(0);
    }

    protected override void OnEnter() => Frames.Current.Forget(Read);

    static ScrollView PageOf(IEnumerable<ItemsDebugCellUI> cells) =>
        new([.. cells]) { Height = 1880, Grow = 0, Shrink = 1, Gap = 16, Inset = (4, 8, 28, 24) };

    void SelectTab(int chosen)
    {
        foreach (var (place, tab) in tabs.Index())
            tab.IsVisible = place == chosen;
    }

    void Change(Func<CancellationToken, Task<ApiResult>> change) => Frames.Current.Forget(async () =>
    {
        using var mask = ApiMask.On();
        if (!(await change(default)).IsSuccessful)
            return;
        DebugRunner.Send<InGameInventoryItemRunner.RefreshItemStateMessage>();
        DebugRunner.Send<InGameInventoryItemRunner.RequestGetItemBoxMessage>();
        await Read();
    });

    async Task Read()
    {
        if ((await ApiList.GetUserItems(default)).Response is GetUserItemResponse bag)
            foreach (var item in bag.UserItems)
                items[item.ItemId] = (int)LargeNumber.Floor(LargeNumberExtra.Parse(item.Count));
        if ((await ApiList.GetItemBox(default)).Response is GetItemBoxResponse shelf)
            foreach (var kind in shelf.UserItemBoxes.GroupBy(box => box.Item_Box_Id))
                boxes[kind.Key] = kind.Count();
        foreach (var cell in cells)
            cell.Refresh();
    }
}
