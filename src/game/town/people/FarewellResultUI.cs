using OSTREL.Films;

namespace OSTREL.Town;

/// <summary>What lay on the bench when they had gone. A press on something tells more about it.</summary>
public sealed class FarewellResultUI : Column
{
    readonly Emitter<int> detail = new();
    readonly Emitter<Unit> use = new();
    readonly Label plan = new("", TextStyle.Body) { TextAlign = Align.Center, Lines = 6, Colour = Skin.Text2 };
    readonly Button ok = new(Localizer.GetString("COMMON_Common_OK"), size: ButtonSize.Large) { MinWidth = 560 };

    public FarewellResultUI() => Gap = 44;

    public Listenable<Unit> OnOkButton => ok.ToListenable();
    public Listenable<Unit> OnUseButton => use;

    /// <summary>The place of the gift that was pressed.</summary>
    public Listenable<int> OpenItemDetailEvent => detail;

    /// <param name="words">What those who have gone do now.</param>
    /// <param name="places">Where he finds the gifts from now on.</param>
    /// <param name="offer">What he can do with one of them at once.</param>
    public void Show(
        string words, IReadOnlyList<FarewellGiftLook> looks, IReadOnlyList<GainFilm.Sign> places, GainFilm.Sign? offer)
    {
        plan.Text = words;
        ok.Enamel = offer is null ? Skin.Jade : Skin.Cream;
        Children =
        [
            plan, Prizes(looks, detail.Emit),
            GainFilm.Signpost(Localizer.GetString("GAIN_PLACES"), places, isOnPaper: true),
            offer is null ? new Row { Justify = Justify.Center, Children = [ok] } : new ButtonRow(ok, new Button(
                offer.Text, icon: offer.Icon, size: ButtonSize.Large)
            {
                Name = "Open", OnClick = () => use.Emit(default),
            }),
        ];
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
