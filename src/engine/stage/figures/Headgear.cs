using System.Numerics;

namespace Engine;

/// <summary>Hair gives way to what is worn on it, so that every haircut goes with every hat.</summary>
static class Headgear
{
    /// <summary>How deep below the surface of a hat hair lies, as a part of its size.</summary>
    const float Snug = .93f;

    /// <summary>How thick hair stays under a band, as a part of what it was.</summary>
    const float Layers = .12f;

    /// <summary>How high a band sits on a bare head.</summary>
    const float Brow = 1.52f;

    /// <summary>How far a band reaches on a bare head: to the sides, and to the front and the back.</summary>
    static readonly Vector3 Skull = new(.415f, 0, .38f);

    /// <summary>The hair as it lies below a hat or a band; nothing if it may stay as it is.</summary>
    public static Dictionary<string, List<Mesh>>? Press(Model hair, Model? gear) =>
        gear is not null && FindPress(gear.File) is { } press ? Bend(hair, press) : null;

    /// <summary>A band is made for a head of hair. Where there is none it sits lower and closer.</summary>
    public static Dictionary<string, List<Mesh>>? Fit(Model gear, Model? hair) =>
        LiesOnSkin(gear, hair) && FindBand(gear.File) is { } band
            ? Bend(gear, point => Close(point, band.Height, band.Radius))
            : null;

    public static bool LiesOnSkin(Model? gear, Model? hair) =>
        gear?.File.Settings.ContainsKey("ties") == true && hair?.File.Settings.ContainsKey("bare") == true;

    static Dictionary<string, List<Mesh>> Bend(Model model, Func<Vector3, Vector3> move) => model.Bones.ToDictionary(
        bone => bone.Key,
        bone => bone.Value.Select(mesh => mesh with
        {
            Vertices = [.. mesh.Vertices.Select(vertex => vertex with { At = move(vertex.At) })],
        }).ToList());

    static (float Height, float Radius)? FindBand(PartFile gear) =>
        gear.Settings.TryGetValue("ties", out var ties) ? (ArtWords.Number(ties[1]), ArtWords.Number(ties[2])) : null;

    static Func<Vector3, Vector3>? FindPress(PartFile gear)
    {
        if (FindBand(gear) is { } band)
            return point => Tie(point, band.Height, band.Radius);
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

    /// <summary>A band draws in the hair; below it the hair is as full as ever.</summary>
    static Vector3 Tie(Vector3 point, float height, float radius)
    {
        var away = new Vector2(point.X, point.Z).Length();
        // Heads are longer behind the ears than before them.
        var behind = .04f * Animation.Ease(-point.Z / .4f);
        var (above, below) = (Math.Clamp(point.Y - height, 0, .3f), MathF.Min(point.Y - height, 0));
        // Above the band hair arches over the head, or it would look like a pumpkin. Tails have their room at the back.
        var tail = Animation.Ease((-point.Z / MathF.Max(away, .01f) - .7f) / .2f);
        var waist = radius + behind + 2 * below * below + float.Lerp(-1.1f, 2, tail) * above * above;
        if (away < waist)
            return point;
        var loose = Animation.Ease((away - waist - .15f) / .2f);
        // Strands keep their order, or they would shine through each other.
        var narrow = (waist + Layers * (away - waist)) / away;
        var tied = new Vector3(point.X * narrow, point.Y, point.Z * narrow);
        return Vector3.Lerp(tied, point, loose);
    }

    static Vector3 Close(Vector3 point, float height, float radius)
    {
        var away = new Vector2(point.X, point.Z).Length();
        // What stands out from the band, such as a snout or a wing, keeps its shape.
        var held = point * MathF.Min(1, (radius + .07f) / MathF.Max(away, .01f));
        var closer = held * (Skull / radius - Vector3.One);
        var lower = Brow - height;
        // A mask over the mouth is no part of the band, and its ends hang as ever.
        var share = Animation.Ease((point.Y - height + .3f) / .15f);
        return point + new Vector3(closer.X, lower, closer.Z) * share;
    }
}
