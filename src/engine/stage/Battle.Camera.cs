using System.Numerics;

namespace Engine;

/// <summary>From where we look.</summary>
public sealed partial class Battle
{
    /// <summary>The canvas, and how much of it the battle has above a low and above a high panel.</summary>
    const int CanvasWidth = 1440, Tallest = 2080, Least = 870;

    /// <summary>From the top down to here stand the enemy's name and hit points, so no head reaches above.</summary>
    const int Ceiling = 366;

    /// <summary>A great boss reaches up to his hit points, but from Tools on only to the round buttons.</summary>
    const int GreatCeiling = 316, Tools = 1083;

    /// <summary>A great boss is so much larger than modelled, where there is room.</summary>
    const float Greatest = 1.07f;

    /// <summary>So far to the right reaches a monster that stands still or flinches.</summary>
    const int Edge = 1416;

    /// <summary>No ear and no weapon of the party comes nearer to the left edge.</summary>
    const int Brim = 20;

    /// <summary>The height of a hero until somebody has measured him, in units of the room.</summary>
    const float HeightOfHero = 2;

    /// <summary>
    /// The hat of a hero who sits is at this share of his height, and his head hangs so far to the side.
    /// </summary>
    const float Seated = .63f, Aslant = .1f;

    /// <summary>When a figure is measured: eight times in a breath, for wings beat twice, and flinching.</summary>
    static readonly (Act, float)[] Widest =
    [
        .. Enumerable.Range(0, 8).Select(part => (Act.Idle, Animation.Seconds(Act.Idle) * part / 8)), (Act.Hurt, .07f),
    ];

    /// <summary>What the camera looks at.</summary>
    internal static Vector3 Target { get; } = new(0, 1.2f, .15f);

    /// <summary>How far the camera shakes, in widths of the picture: .01 is a heavy blow.</summary>
    public float Tremor { get; set; }

    /// <summary>How high the battle is while the panel lies low.</summary>
    internal static int TallestFor(int width) => width * Tallest / CanvasWidth;

    /// <summary>How high the battle is while the panel stands high.</summary>
    internal static int LeastFor(int width) => width * Least / CanvasWidth;

    /// <summary>From 0 above the high panel to 1 above the low one.</summary>
    internal static float LowFor(int width, int height)
    {
        const float least = (float)Least / CanvasWidth, range = (float)(Tallest - Least) / CanvasWidth;
        return Math.Clamp(((float)height / width - least) / range, 0, 1);
    }

    /// <summary>The faces of the party are left of this pixel. No monster comes so far, not even with a blow.</summary>
    static float FrontOf(View view) =>
        float.Lerp(804, 715, LowFor(view.Width, view.Height)) * view.Width / CanvasWidth;

    /// <summary>
    /// The lower the panel, the closer we stand. Eye and direction never change, so pictures for one height fit every
    /// other one, smaller or larger.
    /// </summary>
    internal static View ViewFor(int width, int height)
    {
        var low = LowFor(width, height);
        // On the high panel's edge lie the guild master's skills, and nobody's feet shall hide behind them.
        var focal = width * 1.12f * MathF.Pow(1.70f / 1.12f, low);
        var centre = new Vector2(width * float.Lerp(.54f, .51f, low), height * float.Lerp(.704f, .563f, low));
        return new(new(0, 7, 12.8f), Target, focal, centre, width, height) { Line = focal / 640 };
    }

    /// <summary>
    /// How a figure has to stand so that neither its crown hides behind the enemy's hit points nor a wing is cut off,
    /// also when a blow throws it back.
    /// </summary>
    internal static Stance StanceOf(Figure figure, Pose pose, View view)
    {
        var pixel = (float)view.Width / CanvasWidth;
        var low = LowFor(view.Width, view.Height);
        pose(figure, Act.Idle, 0, low);
        var isFoe = figure.At == MonsterPlace;
        var foot = view.Project(figure.At);
        var (height, left, right) = (0f, 0f, 0f);
        var most = figure.IsGreat ? Greatest : 1;
        foreach (var (act, clock) in Widest)
        {
            pose(figure, act, clock, low);
            foreach (var piece in figure.Pose().Meshes)
                foreach (var vertex in piece.Mesh.Vertices)
                {
                    var point = view.Project(Vector3.Transform(vertex.At, piece.World));
                    var ceiling = figure.IsGreat && point.X < Tools * pixel ? GreatCeiling : Ceiling;
                    if (point.Y < foot.Y)
                        most = MathF.Min(most, (foot.Y - ceiling * pixel) / (foot.Y - point.Y));
                    (height, left, right) = (
                        MathF.Max(height, foot.Y - point.Y), MathF.Max(left, foot.X - point.X),
                        MathF.Max(right, point.X - foot.X));
                }
        }
        var (front, edge) = (isFoe ? FrontOf(view) : Brim * pixel, Edge * pixel);
        var size = MathF.Min(most, (edge - front) / (left + right));
        float TooFar(float size) => MathF.Max(0, foot.X + right * size - edge);
        float TooNear(float size) => MathF.Max(0, front - foot.X + left * size);
        var unit = view.Focal * foot.Z;
        var onEasel = TooFar(1) - (isFoe ? 0 : TooNear(1));
        return new(size, (TooFar(size) - TooNear(size)) / unit, onEasel / unit, height * size / unit);
    }

    /// <summary>The pixel of the battle that shows a place.</summary>
    public Vector2 Project(Vector3 place)
    {
        var at = view.Project(place);
        return new(at.X, at.Y);
    }

    /// <summary>How far above the feet an actor ends, in pixels. Wings and hats count.</summary>
    public float HeightOf(Actor actor) =>
        actor.Role.Current.HeightAt(Low) * view.Focal * view.Project(actor.Home).Z;

    /// <summary>
    /// The place over a hero's hat, wherever he is thrown. Once he sits on the floor it is on the hat: above it there
    /// may be somebody else.
    /// </summary>
    public Vector3 CrownOf(Actor hero, float now)
    {
        var height = hero.Role.Current.HeightAt(Low) is > 0 and var measured ? measured : HeightOfHero;
        var down = hero.OutSince is { } since ? Animation.Ease((now - since) / Animation.Seconds(Act.Sit)) : 0;
        return hero.Home + hero.Shift + Vector3.UnitY * height / view.Up.Y * float.Lerp(1, Seated, down)
            - view.Right * Aslant * down;
    }

    /// <summary>The place that a pixel shows, so far from the camera.</summary>
    public Vector3 Locate(Vector2 pixel, float distance)
    {
        var way = (pixel - view.Centre) / view.Focal;
        return view.Eye + distance * (view.Ahead + way.X * view.Right - way.Y * view.Up);
    }

    /// <summary>Shakes the view, a little closer, so that the room still reaches every edge.</summary>
    View Shake(View still, float now)
    {
        if (Tremor <= 0)
            return still;
        var way = new Vector2(MathF.Sin(now * 71), .5f * MathF.Sin(now * 97)) * Tremor * still.Width;
        return new(
            still.Eye, Target, still.Focal * (1 + 2.5f * Tremor), still.Centre + way, still.Width, still.Height);
    }
}
