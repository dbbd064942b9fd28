namespace OSTREL.InGame;

/// <summary>
/// Hangs above all heads when a great boss has fallen who was a match for the party: on the small stage where his name
/// and his hit points stood, on the large one in the air, where there is room for a larger one.
/// </summary>
sealed class TriumphBanner : Row
{
    const float FadeSeconds = 0.3f;

    /// <summary>Where its upper edge is on the small stage and on the large one, and its scale there.</summary>
    const float Low = InGameLayout.InfoTop + 8, High = 430, Largest = 1.5f;

    readonly FightPicture fight;

    readonly Label left = new("", TextStyle.Small.Black) { IsOutlined = true, Colour = Skin.Brass };
    readonly Row cloth;
    Motion? hanging;

    public TriumphBanner(FightPicture fight)
    {
        this.fight = fight;
        (Left, Width, Justify, IsInert, IsVisible) = (EnemyInfoUI.Start, 760, Justify.Center, true, false);
        cloth = new()
        {
            Ground = Skin.Pennant(Skin.Vermilion, hasRod: true), Overhang = 64, IsLayer = true, Height = 124,
            Padding = (64, 14, 64, 38), Gap = 20, Justify = Justify.Center,
            Children =
            [
                new Label(Localizer.GetString("INGAME_TRIUMPH"), TextStyle.Title) { IsOutlined = true }, left,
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
            (Top, Scale) = (float.Lerp(Low, High, fight.Openness), float.Lerp(1, Largest, fight.Openness));
            Opacity = Math.Clamp((1 - part) * seconds / FadeSeconds, 0, 1);
            IsVisible = part < 1;
        });
    }
}
