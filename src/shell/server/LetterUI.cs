/*
 * Lays out one letter as a card with its reason, address, code and two buttons. It decides nothing
 * itself: the buttons only run the actions that Letters hands in, and Letters also takes the card
 * off the screen.
 */
namespace OSTREL.Common;

/// <summary>
/// A letter with a code. It stays above everything until the player uses it or puts it away: it is needed below.
/// </summary>
public sealed class LetterUI : Row
{
    public LetterUI(Letter letter, Action onUse, Action onClose)
    {
        Top = 48;
        Left = Right = 48;
        Gap = 32;
        Padding = (40, 28, 40, 36);
        Ground = Skin.Card;
        IsLayer = true;
        Children =
        [
            new Icon("letter", 132),
            new Column
            {
                Grow = 1, Shrink = 1,
                Children =
                [
                    new Label(
                        Localizer.GetString($"LETTER_{letter.Reason.ToString().ToUpperInvariant()}"), TextStyle.Strong),
                    new Label(letter.Email, TextStyle.Small) { Colour = Skin.Text2, IsVisible = letter.Email != "" },
                    new Label(letter.Code, TextStyle.Hero),
                ],
            },
            new Button(Localizer.GetString("LETTER_USE"), Skin.Jade, size: ButtonSize.Small) { OnClick = onUse },
            new Button("", Skin.Cream, "close", ButtonSize.Small) { OnClick = onClose },
        ];
    }

    /// <summary>
    /// Drops in from 300 above its place. OutBack runs past 1 before it settles, so the opacity is
    /// clamped; at part 0.5 the card is fully opaque and still 150 too high.
    /// </summary>
    protected override void OnEnter() =>
        Tween(0.35f, Ease.OutBack, part => (Shift, Opacity) = (new(0, -300 * (1 - part)), Math.Clamp(part * 2, 0, 1)));
}
