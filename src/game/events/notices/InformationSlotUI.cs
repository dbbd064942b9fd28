/*
 * Draws one row of the notice board: a round sign with an icon, then the headline with an optional
 * tag, the text and the time. The constructor builds the nodes once and Show only refills them, so
 * the same row can later take another notice. The detail view borrows TagOf, so both give a notice
 * the same tag.
 */
namespace OSTREL.InGame;

/// <summary>A notice on the board: what it is about, its headline and how it begins.</summary>
public sealed class InformationSlotUI : Row
{
    public readonly record struct Look(
        string Icon, string Title, string Text, string Time, NotificationType Type, bool IsRead);

    public const float RowHeight = 338;

    readonly RoundButton sign = new("", Skin.Azure, 132) { IsInert = true };
    readonly Label title = new("", TextStyle.Strong) { Grow = 1, Shrink = 1, Least = 36 };
    readonly Label text = new("", TextStyle.Small) { Colour = Skin.Slate, Lines = 4 };
    readonly Label time = new("", TextStyle.Note) { Colour = Skin.Text2 };
    readonly Overlay type = new();

    public InformationSlotUI()
    {
        (Height, Padding, Gap, Ground, SinksIn) = (RowHeight, (28, 20, 32, 32), 28, Skin.Card, true);
        Children =
        [
            sign,
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 6,
                Children = [new Row { Gap = 12, Height = 56, Children = [title, type] }, text, time],
            },
        ];
    }

    public void Show(Look look)
    {
        (sign.Icon, title.Text, text.Text, time.Text) = (look.Icon, look.Title, look.Text, look.Time);
        // The overlay stays in the row and only its children change; a type without a tag leaves
        // it empty, which also removes the tag of the notice shown before.
        type.Children = TagOf(look.Type) is { } tag ? [tag] : [];
        (sign.News, sign.Opacity) = look.IsRead ? (0, 0.6f) : (-1, 1);
    }

    /// <summary>Ordinary notices have none.</summary>
    public static Chip? TagOf(NotificationType type) => type switch
    {
        NotificationType.important => new(Localizer.GetString("INGAME_Common_INPORTANT"), Skin.Vermilion.Mid),
        NotificationType.updated => new(Localizer.GetString("INGAME_Common_UPDATE"), Skin.Azure.Low),
        _ => null,
    };
}
