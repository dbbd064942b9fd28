using System.Numerics;

namespace Engine;

/// <summary>How an adventurer looks: names of files in the art folder, and colours by slot.</summary>
/// <param name="Worn">Head, hair, headgear and whatever else is worn.</param>
/// <param name="Face">Drawings that lie on top of each other: eyes, brows, mouth, marks.</param>
public sealed record HeroLook(bool IsWoman, string Body, IReadOnlyList<string> Worn, IReadOnlyList<string> Face)
{
    public string? Weapon { get; init; }
    public string? OffHand { get; init; }
    public IReadOnlyDictionary<string, string> Colours { get; init; } = new Dictionary<string, string>();

    /// <summary>What the weapon is made for.</summary>
    public Act Attack => WeaponSays("attack", Act.Swing);

    /// <summary>What the weapon leaves in the air.</summary>
    internal Glow Trail => WeaponSays("trail", Glow.Slash);

    /// <summary>The colour of the clothes, as light: it tells whose blow it was.</summary>
    internal Vector3 Tint
    {
        get
        {
            var cloth = SKColor.Parse(Colours.GetValueOrDefault("cloth", Palette.HeroSlots["cloth"].Colour));
            var light = new Vector3(cloth.Red, cloth.Green, cloth.Blue);
            light /= MathF.Max(light.X, MathF.Max(light.Y, MathF.Max(light.Z, 1)));
            return light * light;
        }
    }

    T WeaponSays<T>(string name, T otherwise) where T : struct, Enum =>
        Weapon is not null && Figure.FindPart(Weapon).File.Settings.TryGetValue(name, out var line)
            ? Enum.Parse<T>(line[1], ignoreCase: true)
            : otherwise;
}
