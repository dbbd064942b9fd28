namespace Engine;

/// <summary>What an adventurer wears; ids name files in parts/.</summary>
record HeroLook(
    string Body,
    string Head,
    string? Hair,
    string? Gear,
    string? Weapon,
    string? OffHand,
    string Face,
    bool Woman,
    Dictionary<string, string> Colours
)
{
    /// <summary>
    /// How the weapon is used: its file says `attack swing` (default), `attack throw` or `attack cast`.
    /// </summary>
    public Act Attack =>
        Weapon != null && PartFile.Load($"parts/{Weapon}.txt").Settings.TryGetValue("attack", out var a)
            ? Enum.Parse<Act>(a[1], true)
            : Act.Swing;

    public static readonly Dictionary<string, (string Hex, string Finish)> Defaults = new()
    {
        ["skin"] = ("#f2c39b", "gloss"),
        ["hair"] = ("#6b3f2a", "silk"),
        ["armour"] = ("#8d9cb8", "metal"),
        ["trim"] = ("#e8b04a", "metal"),
        ["cloth"] = ("#b23a48", "matte"),
        ["cloth2"] = ("#efe3cf", "matte"),
        ["leather"] = ("#7a4a32", "matte"),
        ["weapon"] = ("#dbe6f4", "metal"),
        ["grip"] = ("#5a3328", "matte"),
        ["bone"] = ("#efe2c4", "matte"),
        ["dark"] = ("#2c2438", "matte"),
        ["glow"] = ("#6fe3ff", "glow"),
        ["gem"] = ("#ff5a6e", "gloss"),
        ["fur"] = ("#e8dcc8", "silk"),
        ["white"] = ("#f6f2ea", "matte"),
        ["wood"] = ("#8a5a3a", "matte"),
    };
}
