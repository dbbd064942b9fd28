namespace OSTREL.InGame;

/// <summary>
/// Whoever has made way says a word in the place that was his, below the name of whoever stands there now.
/// </summary>
sealed class PartingWords : Row
{
    const float Seconds = 7;

    /// <param name="title">Where he goes, and which level he leaves behind.</param>
    public PartingWords(AdventurerData born, string title, string words)
    {
        (Left, Right, Bottom, Height) = (362, 406, 18, 132);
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
                    new Label(title, TextStyle.Caption.Black) { Colour = Skin.Brass, Least = 24 },
                    new Label(words, TextStyle.Caption)
                    {
                        Colour = Skin.White, Lines = 2, Least = 26,
                    },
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
