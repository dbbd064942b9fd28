using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Openness (ambient occlusion) and height within the piece travel with every corner. 32 bytes: the painter reads it
/// in one go.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
record struct Vertex(Vector3 At, float Open, Vector3 Normal, float Height);
