namespace Bench;

public static class FrameMeasurements
{
    const int Frames = 600;

    /// <summary>
    /// Six fighters and a tapping player against a great boss above the low panel, with all that is written over them:
    /// from the step of the game until the picture is in the window.
    /// </summary>
    [Measure("battle-frame")]
    public static IEnumerable<Figure> Fight()
    {
        using var window = new GameWindow(
            new(TestContext.Content), "Measurement", new(720, 1280));
        using var studio = new FightStudio(isPanelLow: true, window: window);
        studio.Enter(floor: 6, room: 17);
        var party = studio.HireParty();
        studio.Enemy.Enter(new(24, IsBoss: true, IsMiniBoss: false));
        studio.Finish();

        var times = new List<double>();
        for (var frame = -Frames; frame < Frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            if (frame % 5 == 0)
                studio.Fighters.Attack(party[(frame / 5 + Frames) % party.Length]);
            if (frame % 6 == 0)
                studio.Enemy.ShowHit(new(48.2e3 + frame, frame % 18 == 0, frame % 12 == 0, IsBlazing: false));
            studio.Enemy.Show(new(
                "Emberwing", 0.5f, 48.1e6 - frame * 1e3, IsBoss: true, HasTeleporter: false, 20 - frame / 30f % 20));
            studio.Play(1 / 30f);
            window.Draw();
            if (frame >= 0)
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        times.Sort();
        return [new(times[Frames / 2], "ms"), new(times[Frames * 19 / 20], "ms", "battle-frame-slow")];
    }
}
