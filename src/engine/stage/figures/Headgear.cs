using System.Numerics;

namespace Engine;

/// <summary>Hair gives way to what is worn on it, so that every haircut goes with every hat.</summary>
static class Headgear
{
    /// <summary>How deep below the surface of a hat hair lies, as a part of its size.</summary>
    const float Snug = .93f;

    /// <summary>The hair as it lies below a hat or a band; nothing if it may stay as it is.</summary>
    public static Dictionary<string, List<Mesh>>? Press(Model hair, Model? gear) =>
        gear is not null && FindPress(gear.File) is { } press
            ? hair.Bones.ToDictionary(bone => bone.Key, bone => bone.Value.Select(mesh => mesh with
            {
                Vertices = [.. mesh.Vertices.Select(vertex => vertex with { At = press(vertex.At) })],
            }).ToList())
            : null;

    static Func<Vector3, Vector3>? FindPress(PartFile gear)
    {
        if (gear.Settings.TryGetValue("ties", out var ties))
        {
            var (height, radius) = (ArtWords.Number(ties[1]), ArtWords.Number(ties[2]));
            return point => Tie(point, height, radius);
        }
        // The first piece of a hat is its bowl. A brim keeps clear of the hair.
        var bowl = gear.Pieces[0];
        return gear.Settings.ContainsKey("hides") && bowl.Steps[0].Solid is Ball ? point => Cover(point, bowl) : null;
    }

    static Vector3 Cover(Vector3 point, Piece bowl)
    {
        var whole = bowl.Steps[0].Solid;
        var way = (point - whole.At) / whole.Reach;
        // Hair falls: below the middle of the bowl it gives way only sideways, and not into the head.
        var fall = new Vector3(0, MathF.Min(way.Y, 0), 0);
        var room = MathF.Sqrt(MathF.Max(Snug * Snug - fall.LengthSquared() / 4, 0));
        var aside = way - fall;
        if (aside.Length() <= room)
            return point;
        var below = whole.At + (fall + Vector3.Normalize(aside) * room) * whole.Reach;
        // Where the bowl ends or leaves the face free, hair comes out little by little.
        var open = Animation.Ease(bowl.Dist(below)[0] / .12f);
        // Tails hang outside, and only their roots go below.
        var loose = Animation.Ease((way.Length() - 1.2f) / .3f);
        return Vector3.Lerp(below, point, MathF.Max(open, loose));
    }

    /// <summary>A band draws in the hair before the ears; above and below it the hair is as full as ever.</summary>
    static Vector3 Tie(Vector3 point, float height, float radius)
    {
        var away = new Vector2(point.X, point.Z).Length();
        var waist = radius + 2 * (point.Y - height) * (point.Y - height);
        if (away < waist)
            return point;
        var behind = 1 - Animation.Ease((point.Z + .1f) / .2f);
        var loose = Animation.Ease((away - waist - .15f) / .2f);
        var tied = new Vector3(point.X * waist / away, point.Y, point.Z * waist / away);
        return Vector3.Lerp(tied, point, MathF.Max(behind, loose));
    }
}
