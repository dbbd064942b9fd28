namespace Tests;

/// <summary>Monsters and rooms alone, as the battle's camera sees them.</summary>
static class MonsterStudio
{
    static readonly Mood Mood = Scenery.LoadMood("crypt");

    public static Painting Paint(string model, int width, int height)
    {
        var figure = Figure.Monster(model);
        (figure.Turn, figure.Clock) = (-28, .5f);
        var view = new View(new(0, 6, 12), new(0, 1.65f, 0), angle: 22, width, height) { Line = height / 220f };
        return new ScenePainter().Draw(view, Mood, [figure.Pose()]);
    }

    public static Painting PaintRoom(string model, string pattern, int width, int height)
    {
        var scenery = Scenery.Load(model, pattern);
        var view = Battle.ViewFor(width, height);
        var painting = scenery.Paint(new ScenePainter(), view, threads: 1);
        SparkArt.AddTo(painting, view, scenery.Sparks(3));
        return painting;
    }
}
