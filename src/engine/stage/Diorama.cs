using System.Numerics;

namespace Engine;

/// <summary>A room with people in it, painted in one piece: for help pages, banners and maps.</summary>
public static class Diorama
{
    /// <param name="monster">Its model, or nothing.</param>
    public static Painting Paint(
        string room, string pattern, IReadOnlyList<HeroLook> heroes, string? monster, int width, int height)
    {
        var low = Battle.LowFor(width, height);
        var figures = heroes.Select((look, place) => Battle.Stand(Figure.Hero(look), place, low)).ToList();
        if (monster is not null)
            figures.Add(Battle.Stand(Figure.Monster(monster)));
        var scenery = Scenery.Load(room, pattern);
        scenery.PutFeet(figures.Select(figure => (figure.At, figure.Girth)));
        var view = figures.Count > 0 ? Closer(width, height, figures) : Battle.ViewFor(width, height);
        var threads = Math.Max(1, Environment.ProcessorCount / 4);
        using var painter = new ScenePainter();
        var painting = scenery.Paint(painter, view, threads, [.. figures.Select(figure => figure.Pose())]);
        SparkArt.AddTo(painting, view, scenery.Sparks(time: 3));
        return painting;
    }

    public static Task<Painting> PaintLater(
        string room, string pattern, IReadOnlyList<HeroLook> heroes, string? monster, int width, int height) =>
        Workshop.Run(() => Paint(room, pattern, heroes, monster, width, height));

    /// <summary>The people stand in the middle, whatever is behind them.</summary>
    static View Closer(int width, int height, List<Figure> people)
    {
        const float zoom = 1.55f;
        var far = Battle.ViewFor(width, height);
        var middle = far.Project(
            people.Aggregate(Vector3.Zero, (sum, figure) => sum + figure.At) / people.Count + new Vector3(0, .9f, 0));
        var centre = new Vector2(width * .5f, height * .62f) + (far.Centre - new Vector2(middle.X, middle.Y)) * zoom;
        return new(far.Eye, Battle.Target, far.Focal * zoom, centre, width, height) { Line = far.Line * zoom };
    }
}
