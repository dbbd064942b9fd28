using Testing;

namespace Tests;

static class TitlePictures
{
    [Picture("title")]
    public static Screen Title() => Show("Start");

    [Picture("title-guest")]
    public static Screen Guest() => Show("Start", "Play as a guest");

    /// <summary>The title after some taps, with everybody at the gate.</summary>
    static Screen Show(params string[] taps)
    {
        var stage = new TitleStage();
        foreach (var tap in taps[..^1])
            stage.Tap(tap);
        stage.WaitFor(taps[^1]);
        if (taps.Length > 1)
            stage.Tap(taps[^1]);
        Portraits.Finish();
        stage.Step(30);
        return stage.Screen;
    }
}
