using System.Numerics;

namespace Engine;

/// <summary>Figures as pictures for the interface. Any thread may paint them.</summary>
public static class Portraits
{
    static readonly Mood Studio = new() { KeyDir = Vector3.Normalize(new(-.5f, .62f, .75f)) };

    /// <summary>Head and shoulders on a transparent ground.</summary>
    public static Painting Paint(HeroLook look, int size, bool isShiny = false)
    {
        var figure = Figure.Hero(look, isShiny);
        (figure.Turn, figure.Clock) = (24, .6f);
        figure.HideLegs();
        var (tall, head) = (figure.Build.Y, MathF.Max(figure.Build.Z, 1));
        // From the chest to the top of the head, or of a tall hat.
        var (low, high) = (1.36f * tall - .88f * head, 1.36f * tall + .88f * head);
        high = MathF.Max(high, figure.FindTop() + .1f);
        var angle = 2 * MathF.Atan((high - low) / 16) * 180 / MathF.PI;
        var view = new View(new(0, 1.75f * tall, 8), new(0, (low + high) / 2, 0), angle, size, size)
        {
            Line = size * .0064f,
        };
        return ScenePainter.Mine.Draw(view, Studio, [figure.Pose()], grade: false, fine: 4);
    }

    /// <summary>The same from a thread of the workshop, after the portraits that were asked for earlier.</summary>
    public static Task<Painting> PaintLater(HeroLook look, int size, bool isShiny = false) =>
        Workshop.Run(() => Paint(look, size, isShiny));

    /// <summary>Waits for everything that is painted later: for tests and pictures, not for the game.</summary>
    public static void Finish() => Workshop.Finish();

    /// <summary>A whole figure, standing.</summary>
    /// <param name="turn">In degrees; at 0 the face looks at us.</param>
    public static Painting PaintFigure(HeroLook look, int width, int height, float turn) =>
        PaintFigure(Figure.Hero(look), width, height, turn, threads: 1);

    /// <summary>One step of a walk, in so many pictures. They repeat.</summary>
    /// <param name="turn">At 0 the figure comes to us, at 180 it goes away.</param>
    public static Task<Painting[]> PaintWalkLater(
        HeroLook look, int width, int height, int count, float turn) => Workshop.Run(() =>
        Enumerable.Range(0, count).Select(picture =>
        {
            var figure = Figure.Hero(look);
            (figure.Act, figure.Clock) = (Act.Trot, Animation.Seconds(Act.Trot) * picture / count);
            return PaintFigure(figure, width, height, turn, threads: 1);
        }).ToArray());

    /// <summary>The feet are low in the picture, so that a witch's hat fits above them.</summary>
    internal static Painting PaintFigure(Figure figure, int width, int height, float turn, int threads)
    {
        var high = MathF.Max(2.8f, 2.1f * height / width);
        return PaintFigure(figure, width, height, turn, threads, high, middle: high / 2 - .22f);
    }

    /// <param name="high">How much is seen from top to bottom, in units of the room.</param>
    /// <param name="middle">How high its middle is.</param>
    internal static Painting PaintFigure(
        Figure figure, int width, int height, float turn, int threads, float high, float middle)
    {
        figure.Turn = turn;
        var angle = 2 * MathF.Atan(high / 18) * 180 / MathF.PI;
        var view = new View(new(0, 2.2f, 9), new(0, middle, 0), angle, width, height);
        return ScenePainter.Mine.Draw(view, Studio, [figure.Pose()], threads: threads, grade: false);
    }
}
