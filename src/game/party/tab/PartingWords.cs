namespace OSTREL.InGame;

/// <summary>
/// Whoever has made way says a word in the place that was his, below the name of whoever stands there now.
/// </summary>
sealed class PartingWords : Row
{
    const float Seconds = 7;

    public PartingWords(AdventurerData born, string title, string words)
    {
        (Left, Right, Bottom, Height) = (362, 406, 14, 140);
        (Gap, Padding, IsInert) = (14, (14, 0, 18, 0), true);
        Ground = Skin.Ringed(Skin.Petrol.Low, 34);
        Children =
        [
            new ThumbnailUI(104).With(face => face.Init(born)),
            new Column
            {
                Grow = 1, Shrink = 1,
                Children =
                [
                    new Label(title, TextStyle.Small.Black) { Colour = Skin.Brass, Least = 30 },
                    new Label(words, TextStyle.Small) { Colour = Skin.White, Lines = 2, Least = 28 },
                ],
            },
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
