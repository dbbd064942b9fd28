/*
 * Builds one row for each rarity, with the names of its gifts and their pictures with counts. Show
 * makes the content anew from its rows, and a press on a picture hands the gift itself to whoever
 * listens to OnGiftClick.
 */
namespace OSTREL.Town;

/// <summary>What each kind of adventurer leaves behind. A tap on a gift tells what it is good for.</summary>
public sealed class FarewellProvidedUI : Column
{
    /// <summary>
    /// Belongs to the view and not to a row, so listeners stay connected when Show replaces the
    /// rows.
    /// </summary>
    readonly Emitter<FarewellGiftLook> onGiftClick = new();

    public Listenable<FarewellGiftLook> OnGiftClick => onGiftClick;

    public void Show(IReadOnlyList<(AdventurerType.Rarity Rarity, FarewellGiftLook[] Gifts)> rows)
    {
        Gap = 16;
        // The name of the rarity forms both the icon and the text label, so renaming an enum value
        // breaks both lookups. With no rows only the heading remains.
        Children =
        [
            new Label(Localizer.GetString("FAREWELL_PROVIDED"), TextStyle.Body)
            {
                Colour = Skin.Text2, Lines = 4, Margin = (0, 0, 0, 12),
            },
            .. rows.Select(row => new Row
            {
                Gap = 20, Padding = (28, 16, 28, 20), Ground = Skin.Well,
                Children =
                [
                    new Icon($"{row.Rarity}_Icon", 76),
                    new Column
                    {
                        Grow = 1, Shrink = 1,
                        Children =
                        [
                            new Label(Localizer.GetString($"RARITY_{row.Rarity}"), TextStyle.Strong),
                            .. row.Gifts.Select(gift => new Label(gift.Name, TextStyle.Small)
                            {
                                Colour = Skin.Text2, Least = 28,
                            }),
                        ],
                    },
                    .. row.Gifts.Select(gift => new ItemPicture(gift.Icon, gift.Rarity, $"×{gift.Count}", 150)
                    {
                        OnClick = () => onGiftClick.Emit(gift),
                    }),
                ],
            }),
        ];
    }
}
