namespace OSTREL.InGame;

/// <summary>A mission: how far the player is, what he gets, and the button to take it.</summary>
public sealed class EventMissionCellUI : Row
{
    public enum State { Open, Achieved, Received }

    /// <param name="HasButton">Otherwise the reward comes by itself.</param>
    /// <param name="HasHint">Somebody can tell how it is done.</param>
    /// <param name="HasWay">There is a place where it is done, and a way from here.</param>
    public readonly record struct Look(
        string Text, int Progress, int Target, string Icon, int Rarity, string Count, State State, bool HasButton,
        bool HasHint, bool HasWay = false);

    public const float RowHeight = 190;

    readonly Label text = new("", TextStyle.Body.Bold) { Least = 34, Grow = 1, Shrink = 1, Lines = 2 };
    readonly RoundButton hint = new("help", Skin.Azure, 68);
    readonly Label part = new("", TextStyle.Caption.Black) { IsOutlined = true };
    readonly Gauge gauge;
    readonly ItemPicture reward = new(size: 136);
    readonly Button receive = new(Localizer.GetString("EVENT_RECEIVE"), size: ButtonSize.Small) { Width = 248 };
    readonly Button go = new("", Skin.Azure, "arrow_next", ButtonSize.Small)
    {
        Name = "Go", Width = 248,
    };
    readonly Row done = new()
    {
        Width = 248, Gap = 10, Justify = Justify.Center,
        Children =
        [
            new Icon("done", 56),
            new Label(Localizer.GetString("EVENT_RECEIVED"), TextStyle.Body.Black) { Colour = Skin.Good },
        ],
    };

    readonly Emitter<Unit> onReceiveClick = new();

    public EventMissionCellUI()
    {
        receive.OnClick = onReceiveClick.Emit;
        (Height, Gap, Padding, Ground) = (RowHeight, 22, (26, 16, 22, 26), Skin.Card);
        gauge = new(Skin.Azure, 44, part);
        Children =
        [
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 10,
                Children = [new Row { Gap = 20, MinHeight = 68, Children = [text, hint] }, gauge],
            },
            reward, receive, go, done,
        ];
    }

    /// <summary>The button, or anywhere else on a row whose reward waits.</summary>
    public Listenable<Unit> OnReceiveClick => onReceiveClick;
    public Listenable<Unit> OnGoClick => go.ToListenable();
    public Listenable<Unit> OnHintClick => hint.ToListenable();

    /// <summary>Where the reward lies before it flies off. A tap says what it is.</summary>
    public Node Reward => reward;

    public void Show(Look look)
    {
        var isReceived = look.State == State.Received;
        (text.Text, text.Colour) = (look.Text, isReceived ? Skin.Text2 : null);
        part.Text = $"{look.Progress:#,0} / {look.Target:#,0}";
        gauge.Enamel = look.State == State.Open ? Skin.Azure : Skin.Jade;
        gauge.Part = (float)look.Progress / look.Target;
        gauge.IsVisible = look.Target > 1; // what is done once is done or not
        (reward.Icon, reward.Rarity, reward.Count) = (look.Icon, look.Rarity, look.Count);
        reward.Opacity = isReceived ? 0.45f : 1;
        go.IsVisible = look is { HasWay: true, State: State.Open };
        (receive.IsVisible, receive.IsEnabled) = (
            look.HasButton && !isReceived && !go.IsVisible, look.State == State.Achieved);
        OnClick = look.HasButton && look.State == State.Achieved ? onReceiveClick.Emit : null;
        done.IsVisible = isReceived || (!look.HasButton && look.State != State.Open);
        hint.IsVisible = look.HasHint && look.State == State.Open;
        Ground = isReceived ? Skin.BarredCard : Skin.Card;
    }
}
