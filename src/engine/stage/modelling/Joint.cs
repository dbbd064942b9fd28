using System.Numerics;

namespace Engine;

/// <summary>A joint of a figure: its pieces and children turn around Pivot.</summary>
record Joint(string Name, Vector3 Pivot, string? Parent);
