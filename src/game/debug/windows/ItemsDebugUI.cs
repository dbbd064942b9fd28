using OSTREL.InGame;

namespace OSTREL.DEBUG;

/// <summary>Every item and every box there is, how many the player has, and a way to have as many as fit.</summary>
[Tool("Items", NeedsRun = true)]
public sealed class ItemsDebugUI : Window
{
    readonly Dictionary<uint, int> items = [], boxes = [];
    readonly DebugPagesUI pages;

    public ItemsDebugUI() : base("Items")
    {
        pages = new(
            height: 1880,
            ("Items", MasterData.Item.GetAll().Select(item => new ItemsDebugCellUI(
                item.IconName, item.Name, item.Rarity, item.Max, () => items.GetValueOrDefault(item.Id))
            {
                OnGetMaxButtonClicked = () => Change(cancel => ApiList.AddUserItem(item.Id, item.Max, cancel)),
            })),
            ("Boxes", MasterData.ItemBoxData.GetAll().Select(box => new ItemsDebugCellUI(
                box.IconName, box.Name, box.Rarity, box.Max, () => boxes.GetValueOrDefault(box.Id))
            {
                OnGetMaxButtonClicked = () => Change(cancel => ApiList.AddUserItemBoxs(box.Id, box.Max, cancel)),
            })))
        {
            OnChoose = Refresh,
        };
        Body = [pages];
    }

    protected override void OnEnter() => Frames.Current.Forget(Read);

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
        Refresh();
    }

    void Refresh()
    {
        foreach (var cell in pages.CellsNow<ItemsDebugCellUI>())
            cell.Refresh();
    }
}
