namespace OSTREL.InGame;

/// <summary>Everything that may be in a box, with its amount. A press explains it.</summary>
public sealed class ItemBoxLotteryDetailsUI : Column
{
    readonly Emitter<int> onItem = new();

    public ItemBoxLotteryDetailsUI() => Gap = 28;

    /// <summary>The place of the prize that was pressed.</summary>
    public Listenable<int> OnClickItemButton => onItem;

    public void Show(string information, IReadOnlyList<PrizeLook> prizes) => Children =
    [
        new Label(information, TextStyle.Body) { Lines = 2, TextAlign = Align.Center },
        PrizeLine.List(prizes, onItem.Emit).With(list => list.Ground = Skin.Well),
    ];
}
