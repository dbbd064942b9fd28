namespace OSTREL.InGame;

/// <summary>
/// Hangs where the name and the hit points of a great boss stood who was a match for the party: above all heads.
/// </summary>
sealed class TriumphBanner : Row
{
    const float FadeSeconds = 0.3f;

    readonly Label left = new("", TextStyle.Small.Black) { IsOutlined = true, Colour = Skin.Brass };
    readonly Row cloth;
    Motion? hanging;

    public TriumphBanner()
    {
        (Left, Top, Width, Justify, IsInert, IsVisible) =
            (EnemyInfoUI.Start, InGameLayout.InfoTop, 760, Justify.Center, true, false);
        cloth = new()
        {
            Ground = Skin.Pennant(Skin.Vermilion, hasRod: true), Overhang = 64, IsLayer = true, Height = 150,
            MinWidth = 420, Padding = (90, 12, 90, 34), Justify = Justify.Center,
            Children =
            [
                new Column
                {
                    Align = Align.Center,
                    Children =
                    [
                        new Label(Localizer.GetString("INGAME_TRIUMPH"), TextStyle.Title) { IsOutlined = true }, left,
                    ],
                },
            ],
        };
        Children = [cloth];
    }

    /// <param name="secondsLeft">Of the time to beat him.</param>
    public void Show(float secondsLeft, float seconds)
    {
        left.Text = Localizer.GetStringFormat("INGAME_TRIUMPH_LEFT", $"{secondsLeft:0.0}");
        hanging?.Stop();
        IsVisible = true;
        _ = cloth.Pop();
        hanging = Tween(seconds, Ease.Linear, part =>
        {
            Opacity = Math.Clamp((1 - part) * seconds / FadeSeconds, 0, 1);
            IsVisible = part < 1;
        });
    }
}
