using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>
/// Named colours of one figure or room. A mesh stores only the index of its colour, so recolouring never touches the
/// mesh.
/// </summary>
sealed class Palette
{
    /// <summary>The slots every hero part may use; the figure decides what colour they have.</summary>
    public static readonly string[] HeroSlots =
    [
        "skin",
        "hair",
        "armour",
        "trim",
        "cloth",
        "cloth2",
        "leather",
        "weapon",
        "grip",
        "bone",
        "dark",
        "glow",
        "gem",
        "fur",
        "white",
        "wood",
    ];

    /// <summary>How a colour takes light. The order is the one in lit.fs.</summary>
    public static readonly string[] Finishes = ["matte", "metal", "glow", "gloss", "silk", "water", "lava"];

    public readonly List<string> Names = [];

    // Red, green, blue, finish.
    public readonly Vector4[] Values = new Vector4[32];

    public void Set(string name, string hex, string finish)
    {
        var kind = Array.IndexOf(Finishes, finish);

        var i = Names.IndexOf(name);
        if (kind < 0)
            throw new($"unknown finish '{finish}'");
        if (i < 0)
        {
            i = Names.Count;
            Names.Add(name);
        }
        Values[i] = new(Rgb(hex), kind);
    }

    public Palette Copy()
    {
        var p = new Palette();
        p.Names.AddRange(Names);
        Values.CopyTo(p.Values, 0);
        return p;
    }

    public static Vector3 Rgb(string hex)
    {
        var v = int.Parse(hex.TrimStart('#'), NumberStyles.HexNumber);
        return new Vector3(v >> 16 & 255, v >> 8 & 255, v & 255) / 255f;
    }
}
