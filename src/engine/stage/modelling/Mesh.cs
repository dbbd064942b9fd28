namespace Engine;

/// <summary>The triangles of one piece.</summary>
sealed record Mesh(Vertex[] Vertices, ushort[] Corners, byte Colour, bool Face);
