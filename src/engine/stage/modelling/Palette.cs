using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>
/// Named colours of one figure or room. A mesh stores only the number of its colour, so recolouring never touches it.
/// </summary>
sealed class Palette
{
    /// <summary>The slots that every hero part may use. The figure decides what colour they have.</summary>
    public static readonly OrderedDictionary<string, (string Colour, string Finish)> HeroSlots = new()
    {
        ["skin"] = ("#f2c39b", "gloss"), ["hair"] = ("#6b3f2a", "silk"), ["armour"] = ("#8d9cb8", "metal"),
        ["trim"] = ("#e8b04a", "metal"), ["cloth"] = ("#b23a48", "matte"), ["cloth2"] = ("#efe3cf", "matte"),
        ["leather"] = ("#7a4a32", "matte"), ["weapon"] = ("#dbe6f4", "metal"), ["grip"] = ("#5a3328", "matte"),
        ["bone"] = ("#efe2c4", "matte"), ["dark"] = ("#2c2438", "matte"), ["glow"] = ("#6fe3ff", "glow"),
        ["gem"] = ("#ff5a6e", "gloss"), ["fur"] = ("#e8dcc8", "silk"), ["white"] = ("#f6f2ea", "matte"),
        ["wood"] = ("#8a5a3a", "matte"),
    };

    /// <summary>Finishes from this number on move.</summary>
    public const int FirstLiquid = 5;

    /// <summary>How a colour takes light. <see cref="ScenePainter"/> knows them by number.</summary>
    static readonly string[] Finishes = ["matte", "metal", "glow", "gloss", "silk", "water", "lava"];

    public List<string> Names { get; } = [];

    /// <summary>Red, green, blue, finish.</summary>
    public Vector4[] Values { get; } = new Vector4[32];

    public void Set(string name, string colour, string finish)
    {
        var kind = Array.IndexOf(Finishes, finish);
        if (kind < 0)
            throw new FormatException($"There is no finish \"{finish}\".");
        if (!Names.Contains(name))
            Names.Add(name);
        Values[Names.IndexOf(name)] = new(Rgb(colour), kind);
    }

    public static Vector3 Rgb(string colour)
    {
        var v = int.Parse(colour.TrimStart('#'), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return new Vector3(v >> 16 & 255, v >> 8 & 255, v & 255) / 255f;
    }
}
