using System.Numerics;

namespace Engine;

/// <summary>Makes the solid that a line of an art file describes.</summary>
static class Shapes
{
    static readonly string[] Flags = ["mirror", "face", "ghost"];
    static readonly string[] Known =
        ["turn", "blend", "round", "thick", "flat", "axis", "oval", "soft", "bow", "rough", "grain", "detail"];

    /// <param name="words">The shape, its numbers, its options.</param>
    public static (Solid Solid, Dictionary<string, string> Options) Read(string[] words, PartFile.Place place)
    {
        var numbers = words.Skip(1).TakeWhile(word => char.IsDigit(word[0]) || word[0] is '-' or '.').ToArray();
        var options = ArtWords.Options(words[(1 + numbers.Length)..], Known, Flags);
        var solid = Make(words[0], numbers, options, place.Size);
        // A tube brings its own position: its first point.
        if (solid is not Tube)
            solid.At = ArtWords.Vector(numbers[0]) * place.Size;
        if (options.TryGetValue("turn", out var turn))
        {
            var angles = ArtWords.Vector(turn) * (MathF.PI / 180);
            solid.Turn = Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z);
        }
        solid.Mirror = options.ContainsKey("mirror");
        solid.Rough = ArtWords.Option(options, "rough", 0) * place.Size;
        solid.Grain = ArtWords.Option(options, "grain", 6) / place.Size;
        if (place.At != default || place.Turn != 0)
        {
            if (solid.Mirror)
                throw new FormatException("`mirror` works only around x = 0, not in props that are placed elsewhere");
            solid.At = place.Apply(solid.At / place.Size);
            solid.Turn = place.Rotation * solid.Turn;
        }
        return (solid, options);
    }

    static Solid Make(string shape, string[] numbers, Dictionary<string, string> options, float size)
    {
        float Option(string name, float fallback) => ArtWords.Option(options, name, fallback);

        var isLathe = shape == "lathe";
        var (thick, round) = (Option("thick", 0) * size, Option("round", isLathe ? .01f : .02f) * size);
        var soft = (int)Option("soft", isLathe ? 2 : 0);
        switch (shape)
        {
            case "ball":
                return new Ball(ArtWords.Vector(numbers[1]) * size);
            case "box":
                return new Block(ArtWords.Vector(numbers[1]) * size, round);
            case "ring":
                return new Ring(ArtWords.Numbers(numbers[1])[0] * size, ArtWords.Numbers(numbers[1])[1] * size);
            case "lathe":
                return new Lathe(Outline(numbers, size), thick, round, Option("oval", 1), soft);
            case "plate":
                var bow = options.TryGetValue("bow", out var both) ? ArtWords.Numbers(both) : [0, 0];
                return new Plate(
                    Outline(numbers, size), thick > 0 ? thick : .04f * size, round, new Vector2(bow[0], bow[1]) / size,
                    soft);
            case "tube":
                var axis = options.TryGetValue("axis", out var way)
                    ? Vector3.Normalize(ArtWords.Vector(way))
                    : Vector3.UnitZ;
                return new Tube(
                    [.. numbers.Select(ArtWords.Numbers).Select(point => new Vector4(point) * size)],
                    Option("flat", 1), axis);
            default:
                throw new FormatException($"unknown shape '{shape}'");
        }
    }

    static Vector2[] Outline(string[] numbers, float size) =>
        [.. numbers[1..].Select(ArtWords.Numbers).Select(point => new Vector2(point) * size)];
}
