using OSTREL.InGame;

namespace OSTREL.Town;

/// <summary>All kinds of boxes that a place has. A tap chooses one for it.</summary>
public sealed class MintContentsPopupItemBoxListUI : Column
{
    public sealed record Entry(InventorySlotUI.Look Box, bool IsChosen);

    readonly Emitter<int> changeView = new(), hint = new();

    /// <summary>The place of the kind that the player has chosen.</summary>
    public Listenable<int> OnClickChangeView => changeView;
    public Listenable<int> OnClickHintButton => hint;

    public void Show(IReadOnlyList<Entry> boxes) => Children =
    [
        new ScrollView([.. boxes.Select(Row)]) { Gap = 24, Inset = (8, 12, 8, 24), Grow = 0, Shrink = 1 },
    ];

    Row Row(Entry entry, int place)
    {
        var box = entry.Box;
        return new()
        {
            Gap = 28, Padding = (24, 20, 28, 32), SinksIn = true, OnClick = () => changeView.Emit(place),
            Ground = Skin.Slab(entry.IsChosen ? Skin.Marigold : Skin.Cream, hasGlint: false),
            Children =
            [
                new Overlay
                {
                    Children =
                    [
                        new ItemPicture(size: 200) { Icon = box.Icon, Rarity = box.Rarity, Count = box.Count },
                        new Icon("nft_badge", 60) { Left = 10, Top = 10, IsVisible = box.IsToken }.With(mark =>
                            mark.OnClick = () => mark.Screen!.ShowTooltip(
                                mark, new Tooltip("", Localizer.GetString("BAG_TOKEN_WHERE")))),
                        new Badge { Count = box.IsNew ? -1 : 0 },
                    ],
                },
                new Label(box.Name, TextStyle.Head) { Lines = 2, Least = 38, Grow = 1, Shrink = 1 },
                new Button(Localizer.GetString("TOWN_PRIZES"), Skin.Azure, "info", ButtonSize.Small)
                {
                    OnClick = () => hint.Emit(place),
                },
            ],
        };
    }
}
