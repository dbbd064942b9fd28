namespace OSTREL.InGame;

/// <summary>
/// One button for all events. It always looks the same and opens the list of them, so that they cover neither the
/// fighters nor the panel, and nobody lands elsewhere than he meant. A single event needs no list.
/// </summary>
public sealed class EventSideButtonUI : Overlay
{
    public const string ButtonName = "Events";

    /// <param name="Hint">What it is good for.</param>
    /// <param name="News">Rewards that wait; -1 for an event that the player has not looked at.</param>
    public readonly record struct Look(uint EventId, string Icon, string Name, string Hint, int News);

    readonly RoundButton button = new("Event_None_Icon", Skin.Violet, InGameLayout.ToolSize) { Name = ButtonName };
    readonly Emitter<uint> onEventClick = new();
    Look[] shown = [];
    Window? list;
    bool isFromList;

    public EventSideButtonUI()
    {
        (IsVisible, Children) = (false, [button]);
        button.OnClick = () =>
        {
            if (shown is [var only])
                onEventClick.Emit(only.EventId);
            else
                OpenList();
        };
    }

    public Listenable<uint> OnEventClick => onEventClick;

    public void Show(Look[] events)
    {
        if (events.SequenceEqual(shown))
            return;
        shown = events;
        IsVisible = events.Length > 0;
        var rewards = events.Sum(look => Math.Max(look.News, 0));
        button.News = rewards > 0 ? rewards : events.Min(look => (int?)look.News) ?? 0;
    }

    /// <summary>The player has looked at an event. In the list others may wait for him.</summary>
    public void GoBack()
    {
        if (isFromList && shown.Length > 1)
            OpenList();
        isFromList = false;
    }

    /// <summary>Closes the list: in the next scene its rows would lead nowhere.</summary>
    protected override void OnLeave() => _ = list?.Close();

    void OpenList()
    {
        list = new(Localizer.GetString("EVENTS_TITLE"), 1160) { Gap = 24 };
        list.OnOutside = () => _ = list.Close();
        list.Body = [.. shown.Select(look => RowOf(look, () =>
        {
            _ = list.Close();
            isFromList = true;
            onEventClick.Emit(look.EventId);
        }))];
        _ = Screen?.Open(list);
    }

    static Row RowOf(Look look, Action onClick) => new()
    {
        Gap = 30, Padding = (30, 22, 30, 34), Ground = Skin.Card, SinksIn = true, Name = look.Name, OnClick = onClick,
        Children =
        [
            new RoundButton(look.Icon, Skin.Violet, 112) { News = Math.Min(look.News, 0), IsInert = true },
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 6,
                Children =
                [
                    new Label(look.Name, TextStyle.Strong) { Least = 36 },
                    new Label(look.Hint, TextStyle.Small) { Colour = Skin.Text2, Lines = 2 },
                ],
            },
            new Chip($"{look.News}", Skin.Jade.Low, "menu_inbox", 68, 52) { IsVisible = look.News > 0 },
            new Icon("arrow_next", 64),
        ],
    };
}
