namespace OSTREL.InGame;

/// <summary>The town's welcome, high over the roofs.</summary>
sealed class Fireworks : Overlay
{
    const float SecondsBetween = 0.38f;

    /// <summary>They burst where neither the rewards nor the party hide them.</summary>
    static readonly (float X, float Y, SKColor Colour)[] Rockets =
    [
        (220, 290, Skin.Brass), (1210, 260, Skin.Jade.High), (270, 930, Skin.Vermilion.High),
        (1170, 900, Skin.Azure.High), (60, 600, Skin.Brass), (1380, 580, Skin.Violet.High),
        (1010, 960, Skin.Jade.High), (450, 950, Skin.Paper), (1240, 300, Skin.Vermilion.High),
        (190, 330, Skin.Azure.High),
    ];

    public Fireworks() => IsInert = true;

    public void Light()
    {
        if (Screen is not { HasMotion: true, IsCalm: false })
            return;
        var show = new Timeline();
        foreach (var (place, rocket) in Rockets.Index())
            show.Call(SecondsBetween * place, () => Explode(rocket.X, rocket.Y, rocket.Colour, seed: place));
        Play(show);
    }

    void Explode(float x, float y, SKColor colour, int seed)
    {
        Screen?.OnSound("MagicAttack"); // a puff and its sparks
        Add(new Burst(count: 22, seed)
        {
            Left = x, Top = y, Distance = 330, SparkSize = 36, Seconds = 1.4f, Fall = 150,
            Colours = [colour, Skin.White],
        });
        Add(new Burst(count: 12, seed + 1)
        {
            Left = x, Top = y, Distance = 170, SparkSize = 24, Seconds = 1.1f, Fall = 90, Shape = BurstShape.Round,
            Colours = [colour],
        });
    }
}
