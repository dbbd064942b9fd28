namespace OSTREL.InGame;

/// <summary>A campaign that lets the guild rest faster: what its people count, and what they get for it.</summary>
public sealed class EventPrtUI : Column
{
    public readonly record struct Look(string Text, int Value, int Minutes);

    readonly Label text = new("", TextStyle.Body) { Lines = 6, TextAlign = Align.Center };
    readonly Label value = new("", TextStyle.Big), time = new("", TextStyle.Big) { Colour = Skin.Good };

    public EventPrtUI()
    {
        Gap = 28;
        Children =
        [
            new Icon("Event_Campaign_Icon", 220) { Self = Align.Center }, text,
            Line("user", Localizer.GetString("EVENT_PRT_VALUE"), value),
            Line("hourglass", Localizer.GetString("EVENT_PRT_TIME"), time),
        ];
    }

    public void Show(Look look) => (text.Text, value.Text, time.Text) = (
        look.Text, $"{look.Value}", IdleRewardRunner.TimeText(TimeSpan.FromMinutes(look.Minutes)));

    static Row Line(string icon, string words, Label amount) => new()
    {
        Height = 140, Padding = (28, 12, 32, 24), Gap = 20, Ground = Skin.Card,
        Children =
        [
            new Icon(icon, 80), new Label(words, TextStyle.Body.Bold) { Grow = 1, Shrink = 1, Lines = 2 }, amount,
        ],
    };
}
