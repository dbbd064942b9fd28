/*
 * Draws the battle scene in a real window and times whole frames, the arrival of new fighters and
 * the painting of heads. Fight and Arrivals both open a window first, then a canvas, and let
 * Prepare fill and warm up a battle before the first frame that counts. Draw is their common
 * frame: it lets fighters strike when their turn comes and returns the milliseconds. Heads needs
 * no window and only paints portraits in parallel.
 */
using OSTREL.Common;
using OSTREL.Generator;
using Raylib_cs;

namespace Bench;

/// <summary>What a fight costs at 720 x 1280, in a real window, with the panel at its lowest place.</summary>
public static class StageMeasurements
{
    const int Frames = 400;
    /// <summary>
    /// How many seconds each place lags behind in the common rhythm of 2.6 seconds, so that the six
    /// do not strike together. Draw visits as many places as stand here, and each must have a hero.
    /// </summary>
    static readonly float[] Turns = [0, .85f, 1.7f, 1.3f, 2.1f, 2.54f];

    /// <summary>Six fighters take turns at a great boss.</summary>
    [Measure("battle-scene")]
    public static Figure Fight()
    {
        using var window = Open();
        using var canvas = new WindowCanvas();
        using var battle = Prepare(canvas, People(6));
        var times = new List<double>();
        for (var frame = 0; frame < Frames; frame++)
            times.Add(Draw(battle, canvas, frame / 60f));
        times.Sort();
        return new(times[Frames / 2], "ms");
    }

    /// <summary>Newcomers join while the fight goes on.</summary>
    [Measure("figure-ready")]
    public static IEnumerable<Figure> Arrivals()
    {
        using var window = Open();
        using var canvas = new WindowCanvas();
        var people = People(16);
        using var battle = Prepare(canvas, people[..6]);
        var waits = new List<double>();
        var frames = new List<double>();
        // Prepare has drawn up to 199 / 60, about 3.3 seconds, so the clock goes on from a later
        // moment.
        var now = 4f;
        for (var newcomer = 6; newcomer < people.Count; newcomer++)
        {
            var asked = Stopwatch.GetTimestamp();
            // Newcomers 6 to 15 take places 0 to 5 and then 0 to 3 again.
            var actor = battle.Hire(newcomer % 6, people[newcomer]);
            // Frames go on while the newcomer is made ready, so the wait is what a player would
            // see, and a frame held up by the work shows among the slowest.
            while (!actor.IsReady)
                frames.Add(Draw(battle, canvas, now += 1 / 60f));
            waits.Add(Stopwatch.GetElapsedTime(asked).TotalMilliseconds);
            // Sixty frames of rest keep one arrival from running into the next.
            for (var rest = 0; rest < 60; rest++)
                frames.Add(Draw(battle, canvas, now += 1 / 60f));
        }
        waits.Sort();
        frames.Sort();
        return [new(waits[waits.Count / 2], "ms"), new(frames[^1], "ms", "figure-ready-slowest-frame")];
    }

    /// <summary>One of many heads, as a list of adventurers wants them.</summary>
    [Measure("portrait")]
    public static Figure Heads()
    {
        var people = People(96);
        // A first round that does not count, so that compiling and first-time preparations stay
        // out of the figure.
        Parallel.ForEach(people, look => Portraits.Paint(look, 256));
        var start = Stopwatch.GetTimestamp();
        Parallel.ForEach(people, look => Portraits.Paint(look, 256));
        // Elapsed time of the whole round shared among 96 heads. As several cores paint at once, a
        // single head takes longer than this says.
        return new(Stopwatch.GetElapsedTime(start).TotalMilliseconds / people.Count, "ms");
    }

    static GameWindow Open() =>
        new(new(TestContext.Content), "Measurement", new(720, 1280));

    static List<HeroLook> People(int count)
    {
        // The fixed seed gives the same random numbers in each run, so that figures can be
        // compared.
        var generator = new AdventurerGenerator(new Random(7));
        var looks = new AdventurerLooks();
        return [.. Enumerable.Range(1, count).Select(number => looks.Find(
            generator.Create((uint)number, tokenId: 0, AdventurerGenerator.AnyOne).CreateModelData()))];
    }

    /// <summary>
    /// The battle belongs to the caller, who disposes of it before the canvas it draws on.
    /// </summary>
    static Battle Prepare(WindowCanvas canvas, IReadOnlyList<HeroLook> party)
    {
        var battle = new Battle(canvas);
        battle.Resize(720, 1040);
        battle.Enter("crypt", "G1");
        for (var place = 0; place < party.Count; place++)
            battle.Hire(place, party[place]);
        battle.Monster = battle.Meet("dragon");
        battle.Finish();
        // OpenGL prepares each kind of drawing when it first meets it.
        for (var frame = 0; frame < 200; frame++)
            Draw(battle, canvas, frame / 60f);
        return battle;
    }

    /// <summary>Until the picture is in the window.</summary>
    static double Draw(Battle battle, WindowCanvas canvas, float now)
    {
        var start = Stopwatch.GetTimestamp();
        // A hero strikes in the frame in which the whole number of his turns changes. Place 1 with
        // its lag of 0.85 first does so at 0.85 + 2.6 = 3.45 seconds; at 0.85 itself nothing
        // happens, since the cast cuts small negative numbers to 0 as well. This expects a clock
        // that moves by 1/60 a frame.
        for (var place = 0; place < Turns.Length; place++)
            if ((int)((now - Turns[place]) / 2.6f) != (int)((now - 1 / 60f - Turns[place]) / 2.6f))
                battle.Heroes[place]!.Do(battle.Heroes[place]!.Attack, now);
        Raylib.BeginDrawing();
        battle.Draw(now);
        canvas.Show(default);
        Raylib.EndDrawing();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
