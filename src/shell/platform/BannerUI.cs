namespace OSTREL.Common;

/// <summary>A reminder that comes from above. A tap puts it away, and so does time.</summary>
public sealed class BannerUI : Row
{
    const float SecondsToRead = 6;

    /// <summary>In town it ends where short messages begin, and leaves the way back and the keeper's words free.</summary>
    const float UsualHeight = 170;

    public BannerUI(string title, string message)
    {
        (Top, Left, Right) = (48, 48, 48);
        (Gap, Padding, Ground, IsLayer) = (28, (36, 24, 40, 34), Skin.Card, true);
        Children =
        [
            new Icon("bell", 104),
            new Column
            {
                Grow = 1, Shrink = 1,
                Children =
                [
                    new Label(title, TextStyle.Strong) { IsVisible = title.Length > 0, Lines = 2 },
                    new Label(message, TextStyle.Small) { IsVisible = message.Length > 0, Lines = 3 },
                ],
            },
        ];
        OnClick = () => Parent?.Remove(this);
    }

    /// <summary>Lays it over everything that the player sees.</summary>
    public async Task Play(Screen screen)
    {
        Top = screen.ToastTop - UsualHeight ?? Top;
        screen.Place(this);
        screen.OnSound("Notification");
        _ = SlideFrom(-300, 0.3f, Ease.OutBack);
        await Tween(SecondsToRead, Ease.Linear, part => Opacity = Math.Min(1, (1 - part) * SecondsToRead * 3));
        Parent?.Remove(this);
    }
}
