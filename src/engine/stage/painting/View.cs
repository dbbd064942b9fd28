using System.Numerics;

namespace Engine;

/// <summary>A camera and the size of its picture in pixels.</summary>
sealed class View
{
    public readonly Vector3 Eye;

    public readonly Vector3 Ahead;

    public readonly Vector3 Right;

    public readonly Vector3 Up;
    public readonly int Width;

    public readonly int Height;

    // Pixels per unit, one unit away from the eye.
    public readonly float Focal;

    // Ink width in pixels.
    public float Line;

    public View(Vector3 eye, Vector3 target, float fov, int width, int height)
    {
        (Eye, Width, Height) = (eye, width, height);
        Ahead = Vector3.Normalize(target - eye);
        Right = Vector3.Normalize(Vector3.Cross(Ahead, Vector3.UnitY));
        Up = Vector3.Cross(Right, Ahead);
        Focal = height / 2f / MathF.Tan(fov * MathF.PI / 360);
        Line = height * .0029f;
    }

    /// <summary>Pixel position and 1 / distance.</summary>
    public Vector3 Project(Vector3 p)
    {
        p -= Eye;
        var near = 1 / Vector3.Dot(p, Ahead);
        return new(
            Width * .5f + Vector3.Dot(p, Right) * Focal * near,
            Height * .5f - Vector3.Dot(p, Up) * Focal * near,
            near
        );
    }
}
