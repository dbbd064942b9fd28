using System.Numerics;

namespace Engine;

/// <summary>One thing to paint: meshes with their matrices, and colours.</summary>
sealed class Subject
{
    public readonly List<(Mesh Mesh, Matrix4x4 World)> Meshes = [];
    public Palette Colours = new();

    // The painted face; eyes closed.
    public Face? Face;
    public bool Shut;
    public float Shine;

    // Outline width, 0 for scenery.
    public float Ink = 1;
}
