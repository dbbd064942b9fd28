namespace OSTREL.InGame;

/// <summary>A notice on the board: its headline and how it begins.</summary>
public sealed class InformationSlotUI : Column
{
    public readonly record struct Look(
        string Title, string Text, string Time, NotificationType Type, bool IsRead);

    public const float RowHeight = 232;

    readonly Label title = new("", TextStyle.Strong) { Grow = 1, Shrink = 1 };
    readonly Label text = new("", TextStyle.Small) { Colour = Skin.Text2 };
    readonly Label time = new("", TextStyle.Note) { Colour = Skin.Text2, Grow = 1 };
    readonly Overlay type = new();
    readonly Badge isNew = new() { Right = Auto, Top = Auto };

    public InformationSlotUI()
    {
        (Height, Padding, Gap) = (RowHeight, (32, 24, 32, 32), 10);
        Children =
        [
            new Row { Gap = 12, Height = 56, Children = [time, type, isNew] }, title, text,
        ];
    }

    public void Show(Look look)
    {
        (title.Text, text.Text, time.Text) = (look.Title, look.Text, look.Time);
        type.Children = TagOf(look.Type) is { } tag ? [tag] : [];
        (isNew.Count, Ground) = (look.IsRead ? 0 : -1, look.IsRead ? Skin.BarredCard : Skin.Card);
    }

    /// <summary>Ordinary notices have none.</summary>
    public static Chip? TagOf(NotificationType type) => type switch
    {
        NotificationType.important => new(Localizer.GetString("INGAME_Common_INPORTANT"), Skin.Vermilion.Mid),
        NotificationType.updated => new(Localizer.GetString("INGAME_Common_UPDATE"), Skin.Azure.Low),
        _ => null,
    };
}
