namespace OSTREL.InGame;

/// <summary>
/// The events' buttons. The most urgent one is always there, the others fold out beside it when the player wants to see
/// them. Until then he sees how many there are, and a badge tells of news.
/// </summary>
public sealed class EventSideButtonUI : Overlay
{
    /// <param name="News">Rewards that wait; -1 for an event that the player has not looked at.</param>
    public readonly record struct Look(uint EventId, string Icon, string Name, int News);

    const float Side = 96, CellWidth = 176;

    readonly Row others = new() { Align = Align.Start, Padding = (8, 4, 0, 12), IsVisible = false };
    readonly Icon back = new("arrow_next", 44) { Self = Align.Center, Turn = 180, IsVisible = false };
    readonly Label more = new("", TextStyle.Small.Black) { Left = 6, Bottom = 8, Colour = Skin.White };
    readonly Badge news = new() { Right = -24, Top = -22 };
    readonly Overlay handle;
    readonly Row drawer;
    readonly Emitter<uint> onEventClick = new();
    Look[] shown = [];

    public EventSideButtonUI()
    {
        // It takes the focus while it is open, and needs no ring for it.
        (Width, Height, IsVisible, SinksIn) = (Side, Side, false, true);
        handle = new()
        {
            Width = 64, Height = Side - 16, Name = "Events", OnClick = () => Fold(!others.IsVisible),
            Children = [back, more, news],
        };
        drawer = new()
        {
            Left = Side - 26, Padding = (26, 8, 4, 8), Align = Align.Start, IsLayer = true,
            Ground = Skin.Ringed(Skin.Deep, 36), Children = [others, handle],
        };
    }

    public Listenable<uint> OnEventClick => onEventClick;

    /// <summary>How far below the button the others fold out, for where something beside it must be seen.</summary>
    public Func<float> Drop { get; set; } = () => 0;

    public void Show(Look[] events)
    {
        if (events.SequenceEqual(shown))
            return;
        shown = events;
        IsVisible = events.Length > 0;
        if (!IsVisible)
            return;
        Children = [drawer, ButtonOf(events[0])];
        others.Children = [.. events[1..].Select(CellOf)];
        more.Text = $"+{events.Length - 1}";
        drawer.IsVisible = events.Length > 1;
        ShowNews();
    }

    Column CellOf(Look look) => new()
    {
        Width = CellWidth, Gap = 4, Align = Align.Center, OnClick = () => Choose(look), Children =
        [
            ButtonOf(look),
            new Label(look.Name, TextStyle.Caption)
            {
                Lines = 3, Colour = Skin.White, TextAlign = Align.Center, MaxWidth = CellWidth - 12,
            },
        ],
    };

    RoundButton ButtonOf(Look look) => new(look.Icon, Skin.Violet, Side)
    {
        Name = look.Name, News = look.News, OnClick = () => Choose(look),
    };

    void Choose(Look look)
    {
        Fold(isOpen: false);
        onEventClick.Emit(look.EventId);
    }

    void Fold(bool isOpen)
    {
        if (others.IsVisible == isOpen)
            return;
        (others.IsVisible, back.IsVisible, more.IsVisible) = (isOpen, isOpen, !isOpen);
        ShowNews();
        var drop = isOpen ? Drop() : 0;
        (drawer.Left, drawer.Top) = (drop > 0 ? 0 : Side - 26, drop);
        if (!isOpen)
            return;
        Screen?.Focus(this);
        foreach (var button in others.Children)
            button.Pop();
    }

    /// <summary>A press beside the drawer shuts it, and still does what it is meant for.</summary>
    protected override void OnBlur()
    {
        if (Screen?.Hovered?.IsIn(this) != true)
            Fold(isOpen: false);
    }

    /// <summary>Whether something waits that cannot be seen now.</summary>
    void ShowNews() => news.Count = !others.IsVisible && shown.Skip(1).Any(other => other.News != 0) ? -1 : 0;
}
