namespace OSTREL.InGame;

/// <summary>
/// The events' buttons. The most urgent one is always there, and beside it stands how many others there are: all of them
/// are listed in a window, so that they cover neither the fighters nor the panel.
/// </summary>
public sealed class EventSideButtonUI : Overlay
{
    /// <param name="Hint">What it is good for, or what it has for the player already.</param>
    /// <param name="News">Rewards that wait; -1 for an event that the player has not looked at.</param>
    public readonly record struct Look(uint EventId, string Icon, string Name, string Hint, int News);

    const float Side = 96;

    /// <summary>A hand so close is about to press, and shall get what it has seen.</summary>
    const float Reach = 240;

    readonly Label more = new("", TextStyle.Small.Black) { Left = 32, Bottom = 18, Colour = Skin.White };
    readonly Badge news = new() { Right = -20, Top = -12 };
    readonly Overlay others;
    readonly Emitter<uint> onEventClick = new();
    Look[] shown = [];
    Window? list;

    public EventSideButtonUI()
    {
        (Width, Height, IsVisible) = (Side, Side, false);
        others = new()
        {
            Left = Side - 26, Width = 96, Height = Side, Name = "Events", SinksIn = true, OnClick = OpenList,
            IsLayer = true, Ground = Skin.Ringed(Skin.Deep, 36), Children = [more, news],
        };
    }

    public Listenable<uint> OnEventClick => onEventClick;

    /// <summary>Rewards come first, then what the player has not looked at, and else all as they are given.</summary>
    public void Show(Look[] events)
    {
        var kept = shown.Length > 0 && IsHandNear ? shown[0].EventId : 0;
        events =
        [
            .. events.OrderBy(look => look.EventId == kept ? 0 : look.News switch { > 0 => 1, < 0 => 2, _ => 3 }),
        ];
        if (events.SequenceEqual(shown))
            return;
        shown = events;
        IsVisible = events.Length > 0;
        if (!IsVisible)
            return;
        Children = [others, ButtonOf(events[0])];
        more.Text = $"+{events.Length - 1}";
        others.IsVisible = events.Length > 1;
        news.Count = events.Skip(1).Any(other => other.News != 0) ? -1 : 0;
    }

    bool IsHandNear =>
        Screen is { } screen && SKPoint.Distance(screen.Pointer, ToCanvas(new(Side / 2, Side / 2))) < Reach;

    /// <summary>In the next scene its rows would lead nowhere.</summary>
    protected override void OnLeave() => _ = list?.Close();

    void OpenList()
    {
        list = new(Localizer.GetString("EVENTS_TITLE"), 1160) { Gap = 24 };
        list.OnOutside = () => _ = list.Close();
        list.Body = [.. shown.Select(look => RowOf(look, () =>
        {
            _ = list.Close();
            onEventClick.Emit(look.EventId);
        }))];
        _ = Screen?.Open(list);
    }

    static Row RowOf(Look look, Action onClick) => new()
    {
        Gap = 30, Padding = (30, 22, 30, 34), Ground = Skin.Card, SinksIn = true, Name = look.Name, OnClick = onClick,
        Children =
        [
            new RoundButton(look.Icon, Skin.Violet, 112) { News = look.News, IsInert = true },
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 6,
                Children =
                [
                    new Label(look.Name, TextStyle.Strong) { Least = 36 },
                    new Label(look.Hint, TextStyle.Small) { Colour = Skin.Text2, Lines = 2 },
                ],
            },
            new Icon("arrow_next", 64),
        ],
    };

    RoundButton ButtonOf(Look look) => new(look.Icon, Skin.Violet, Side)
    {
        Name = look.Name, News = look.News, OnClick = () => onEventClick.Emit(look.EventId),
    };
}
