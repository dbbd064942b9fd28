namespace Engine;

public enum BurstShape { Star, Round }

/// <summary>Sparks that fly out of the middle of a thing and fall. It goes by itself.</summary>
public sealed class Burst : Node
{
    static readonly SKPoint[] Star =
    [
        new(0, -10), new(2.5f, -2.5f), new(10, 0), new(2.5f, 2.5f),
        new(0, 10), new(-2.5f, 2.5f), new(-10, 0), new(-2.5f, -2.5f),
    ];

    readonly (float Way, float Speed, float Size, float Turn)[] sparks;
    readonly SKSize edge;
    float time;

    /// <param name="edge">They begin on a frame of this size, not in the middle.</param>
    public Burst(int count = 6, int seed = 0, SKSize edge = default)
    {
        this.edge = edge;
        (Width, Height, IsInert, Distance) = (0, 0, true, 150);
        var chance = new Random(seed);
        sparks = [.. Enumerable.Range(0, count).Select(index => (
            (index + chance.NextSingle() * 0.8f) * 2 * MathF.PI / count, 0.6f + 0.4f * chance.NextSingle(),
            0.7f + 0.6f * chance.NextSingle(), chance.NextSingle() * 360))];
    }

    public BurstShape Shape { get; init; }
    public SKColor[] Colours { get; init; } = [new(0xFFFFF3D6), Skin.Brass];

    /// <summary>How far they fly, in units.</summary>
    public float Distance
    {
        get;
        // Only what lies within reach is wiped when the sparks have gone, and they fall besides.
        init => (field, Overhang) = (value, value + 220 + Math.Max(edge.Width, edge.Height) / 2);
    }

    public float SparkSize { get; init; } = 26;
    public float Seconds { get; init; } = 0.5f;

    /// <summary>How far they have fallen at the end.</summary>
    public float Fall { get; init; } = 60;

    protected override bool IsAlwaysLive => true;
    protected internal override bool HasPicture => true;

    protected override void OnEnter() => _ = Fly();

    protected override void Paint(Painter painter)
    {
        // They go out as they shrink: a faded one would be grey, for its outline shows through. And they grow as they
        // part, or they would begin as one black lump.
        var rest = Math.Min(1, Math.Min(time * 8, (1 - time) * 3));
        for (var i = 0; i < sparks.Length; i++)
        {
            var (way, speed, size, turn) = sparks[i];
            var (y, x) = MathF.SinCos(way);
            var distance = Ease.Out(time) * Distance * speed;
            painter.Canvas.Save();
            painter.Canvas.Translate(
                x * distance + Framed(x) * edge.Width, y * distance + Framed(y) * edge.Height + Fall * time * time);
            painter.Canvas.RotateDegrees(turn + 180 * time);
            painter.Canvas.Scale(rest * size * SparkSize / 20);
            Draw(painter, Colours[i % Colours.Length]);
            painter.Canvas.Restore();
        }
    }

    /// <summary>A circle, pressed into a square with sides of 1.</summary>
    static float Framed(float part) => Math.Clamp(part * MathF.Sqrt(0.5f), -0.5f, 0.5f);

    void Draw(Painter painter, SKColor colour)
    {
        if (Shape == BurstShape.Star)
        {
            using var star = Skin.Shape(true, Star);
            painter.Path(star, Skin.Ink, 5);
            painter.Path(star, colour);
        }
        else
            painter.Fill(new(-8, -8, 8, 8), 8, colour);
    }

    async Task Fly()
    {
        await Tween(Seconds, Ease.Linear, part =>
        {
            time = part;
            Repaint();
        });
        Parent?.Remove(this);
    }
}
