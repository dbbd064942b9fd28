using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Women and men: how wide hips, waist and shoulders are, and how strong the arms. Any body part file fits both.
/// </summary>
record Physique(float Hips, float Waist, float Shoulders, float Arms)
{
    public static readonly Physique Woman = new(1.10f, .80f, .86f, .86f);
    public static readonly Physique Man = new(.97f, 1.02f, 1.12f, 1.10f);
    readonly ConditionalWeakTable<Model, Dictionary<string, List<Mesh>>> fitted = [];

    float Width(float y) =>
        y < .47f
            ? float.Lerp(Hips, Waist, Animation.Ease((y - .2f) / .27f))
            : float.Lerp(Waist, Shoulders, Animation.Ease((y - .47f) / .27f));

    /// <summary>Where a joint or a point of that joint moves to.</summary>
    public Vector3 Fit(string bone, Vector3 p)
    {
        if (bone is "body" or "cape" or "scarf")
        {
            var w = Width(p.Y);
            return new(p.X * w, p.Y, p.Z * (1 + (w - 1) * .6f));
        }
        if (!bone.StartsWith("arm") && !bone.StartsWith("hand"))
            return p;
        float side = bone[^1] == 'R' ? -1 : 1;
        var outside = .26f + (p.X * side - .26f) * (.4f + .6f * Arms);
        return new(side * (outside + .24f * (Shoulders - 1)), p.Y, p.Z * Arms);
    }

    public Dictionary<string, List<Mesh>> Fit(Model model) => fitted.GetValue(model, m => m.Bones.ToDictionary(
        b => b.Key,
        b => b.Value.Select(mesh => mesh with
        {
            Vertices = mesh.Vertices.Select(v => v with { At = Fit(b.Key, v.At) }).ToArray(),
        }).ToList()));
}
