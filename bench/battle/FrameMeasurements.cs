using OSTREL.Database.Master;

namespace Bench;

/// <summary>
/// Six fighters and a tapping player against a great boss, with all that is written over them: from the step of the
/// game until the picture is in the window.
/// </summary>
public static class FrameMeasurements
{
    const int Frames = 600;

    [Measure("battle-frame")]
    public static IEnumerable<Figure> Fight()
    {
        using var window = Open();
        using var studio = new FightStudio(isPanelLow: true, window: window);
        var draw = Begin(studio, window);
        var times = new List<double>();
        for (var frame = 0; frame < Frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            draw(frame);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        times.Sort();
        return [new(times[Frames / 2], "ms"), new(times[Frames * 19 / 20], "ms", "battle-frame-slow")];
    }

    /// <summary>
    /// What a frame takes of all cores together, without skills and with all of them. It hardly minds who else is busy
    /// on the machine.
    /// </summary>
    [Measure("battle-work")]
    public static IEnumerable<Figure> Work()
    {
        using var window = Open();
        foreach (var (stage, isPanelLow) in new[] { ("small", false), ("large", true) })
        {
            using var studio = new FightStudio(isPanelLow, window: window);
            var draw = Begin(studio, window);
            yield return Count(draw, $"battle-work-{stage}");
            foreach (var skill in Enum.GetValues<ActiveSkillType>()[1..])
                studio.Skills.Show(skill, isRunning: true);
            // Skills begin with more light than they keep.
            studio.Play(2);
            yield return Count(draw, $"battle-work-{stage}-skills");
        }
    }

    static GameWindow Open() => new(new(TestContext.Content), "Measurement", new(720, 1280));

    /// <summary>Returns what plays and draws a frame, when it has done so often enough to be fast.</summary>
    static Action<int> Begin(FightStudio studio, GameWindow window)
    {
        studio.Enter(floor: 6, room: 17);
        var party = studio.HireParty();
        studio.Enemy.Enter(new(24, IsBoss: true, IsMiniBoss: false));
        studio.Finish();
        for (var frame = 0; frame < Frames; frame++)
            Draw(frame);
        return Draw;

        void Draw(int frame)
        {
            if (frame % 5 == 0)
                studio.Fighters.Attack(party[frame / 5 % party.Length]);
            if (frame % 6 == 0)
                studio.Enemy.ShowHit(new(48.2e3 + frame, frame % 18 == 0, frame % 12 == 0, IsBlazing: false));
            studio.Enemy.Show(new(
                "Emberwing", 0.5f, 48.1e6 - frame * 1e3, IsBoss: true, HasTeleporter: false, 20 - frame / 30f % 20));
            studio.Play(1 / 30f);
            window.Draw();
        }
    }

    static Figure Count(Action<int> draw, string name)
    {
        var before = Environment.CpuUsage.TotalTime;
        for (var frame = 0; frame < Frames; frame++)
            draw(frame);
        return new((Environment.CpuUsage.TotalTime - before).TotalMilliseconds / Frames, "ms", name);
    }
}
