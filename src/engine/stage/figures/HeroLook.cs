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
    public Act Attack =>
        Weapon is not null && Figure.FindPart(Weapon).File.Settings.TryGetValue("attack", out var line)
            ? Enum.Parse<Act>(line[1], ignoreCase: true)
            : Act.Swing;
}
