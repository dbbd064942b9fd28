namespace OSTREL.InGame;

/// <summary>
/// Whoever has made way says a word in the place that was his. It covers the skills of whoever stands there now, and
/// no number.
/// </summary>
sealed class PartingWords : Row
{
    const float Seconds = 7;

    public PartingWords(AdventurerData born, string words)
    {
        (Left, Right, Bottom, Height) = (362, 406, 8, 86);
        (Gap, Padding, IsInert) = (12, (10, 0, 18, 0), true);
        Ground = Skin.Ringed(Skin.Petrol.Low, 26);
        Children =
        [
            new ThumbnailUI(70).With(face => face.Init(born)),
            new Label(words, TextStyle.Caption) { Grow = 1, Shrink = 1, Colour = Skin.White, Lines = 2, Least = 26 },
        ];
    }

    protected override void OnEnter()
    {
        _ = this.SlideFrom(40, 0.25f);
        _ = Leave();
    }

    async Task Leave()
    {
        await Tween(Seconds, Ease.Linear, part => Opacity = Math.Min(1, (1 - part) * 12));
        Parent?.Remove(this);
    }
}
