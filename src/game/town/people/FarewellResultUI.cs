namespace OSTREL.Town;

/// <summary>What lay on the bench when they had gone. A press on something tells more about it.</summary>
public sealed class FarewellResultUI : Column
{
    readonly Emitter<int> detail = new();
    readonly Label plan = new("", TextStyle.Body) { TextAlign = Align.Center, Lines = 6, Colour = Skin.Text2 };
    readonly Column gifts = new();
    readonly Button ok = new(Localizer.GetString("COMMON_Common_OK"), size: ButtonSize.Large)
    {
        Width = 560, Self = Align.Center,
    };

    public FarewellResultUI() => (Gap, Children) = (44, [plan, gifts, ok]);

    public Listenable<Unit> OnOkButton => ok.ToListenable();

    /// <summary>The place of the gift that was pressed.</summary>
    public Listenable<int> OpenItemDetailEvent => detail;

    /// <param name="words">What those who have gone do now.</param>
    public void Show(string words, IReadOnlyList<FarewellGiftLook> looks)
    {
        plan.Text = words;
        gifts.Children = [Prizes(looks, detail.Emit)];
    }

    internal static Row Prizes(IReadOnlyList<FarewellGiftLook> gifts, Action<int>? onClick = null) => new()
    {
        Wraps = true, Justify = Justify.Center, Gap = 24, LineGap = 24, Align = Align.Start,
        Children =
        [
            .. gifts.Select((gift, place) => new Prize(gift.Icon, $"×{gift.Count}", gift.Name, gift.Rarity)
            {
                SinksIn = onClick is not null, OnClick = onClick is null ? null : () => onClick(place),
            }),
        ],
    };
}
