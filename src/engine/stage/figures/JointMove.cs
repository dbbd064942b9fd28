using System.Numerics;

namespace Engine;

/// <param name="Turn">In degrees.</param>
readonly record struct JointMove(Vector3 Turn, Vector3 Shift, Vector3 Scale);
