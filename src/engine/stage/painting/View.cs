using System.Numerics;

namespace Engine;

/// <summary>A camera, and how large its picture is in pixels.</summary>
public sealed class View
{
    /// <param name="angle">How much it sees from top to bottom, in degrees.</param>
    public View(Vector3 eye, Vector3 target, float angle, int width, int height)
        : this(
            eye, target, height / 2f / MathF.Tan(angle * MathF.PI / 360), new(width / 2f, height / 2f), width, height)
    { }

    /// <param name="focal">Pixels for one unit that is one unit away.</param>
    /// <param name="centre">Where the target lies in the picture.</param>
    public View(Vector3 eye, Vector3 target, float focal, Vector2 centre, int width, int height)
    {
        (Eye, Focal, Centre, Width, Height) = (eye, focal, centre, width, height);
        Ahead = Vector3.Normalize(target - eye);
        Right = Vector3.Normalize(Vector3.Cross(Ahead, Vector3.UnitY));
        Up = Vector3.Cross(Right, Ahead);
        Line = height * .0029f;
    }

    public Vector3 Eye { get; }
    public Vector3 Ahead { get; }
    public Vector3 Right { get; }
    public Vector3 Up { get; }
    public float Focal { get; }
    public Vector2 Centre { get; }
    public int Width { get; }
    public int Height { get; }

    /// <summary>How wide the ink is, in pixels.</summary>
    public float Line { get; init; }

    /// <summary>
    /// How far behind its surface the ink lies, in units. A little: hidden layers do not bleed through thin cloth. As
    /// much as a thing is deep: only its contour is drawn.
    /// </summary>
    public float LineDepth { get; init; } = .05f;

    /// <summary>The same picture, shifted by a part of its width.</summary>
    public View Aside(float part) => part == 0
        ? this
        : new(Eye, Eye + Ahead, Focal, Centre + new Vector2(part * Width, 0), Width, Height)
        {
            Line = Line, LineDepth = LineDepth,
        };

    /// <summary>The pixel that shows a place, and 1 / distance.</summary>
    public Vector3 Project(Vector3 place)
    {
        place -= Eye;
        var near = 1 / Vector3.Dot(place, Ahead);
        return new(
            Centre.X + Vector3.Dot(place, Right) * Focal * near,
            Centre.Y - Vector3.Dot(place, Up) * Focal * near,
            near);
    }
}
