namespace Bench;

/// <summary>What a picture costs at 720 x 1280, in a real window.</summary>
public static class PictureMeasurements
{
    /// <summary>From the start of the program until its first picture, the best of three starts.</summary>
    [Measure("first-frame")]
    public static Figure FirstFrame()
    {
        var best = Enumerable.Range(0, 3).Min(_ => Task.Run(async () =>
        {
            using var game = await GameDriver.Start(size: "720x1280");
            return await game.FirstFrame();
        }).GetAwaiter().GetResult());
        return new(best.TotalMilliseconds, "ms");
    }
}
