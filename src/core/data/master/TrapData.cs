using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A trap that may guard a box. It does when its value is above 0.</summary>
public sealed record TrapData
{
    [JsonProperty("value")] public int Value { get; init; }
    [JsonProperty("trap_type")] public string Trap_Type { get; init; } = "";

    public TrapType GetTrapType() => StringToType(Trap_Type);

    public static TrapType StringToType(string type) => type switch
    {
        "trap_no" => TrapType.Nothing,
        "trap_poisonneedle" => TrapType.Poison,
        "trap_crossbowbolt" => TrapType.Crossbow,
        "trap_electricbolt" => TrapType.Electric,
        "trap_fist" => TrapType.Fist,
        "trap_exploding" => TrapType.Exploding,
        "trap_rainbow" => TrapType.Rainbow,
        _ => TrapType.None,
    };

    public static string TypeToString(TrapType type) => type switch
    {
        TrapType.Nothing => "trap_no",
        TrapType.Poison => "trap_poisonneedle",
        TrapType.Crossbow => "trap_crossbowbolt",
        TrapType.Electric => "trap_electricbolt",
        TrapType.Fist => "trap_fist",
        TrapType.Exploding => "trap_exploding",
        TrapType.Rainbow => "trap_rainbow",
        _ => "",
    };

    /// <summary>The label of the trap's text, empty for no kind at all.</summary>
    public static string TypeToLabel(TrapType type) => type == TrapType.None ? "" : $"BOXTRAP_{(int)type:000}_CONTENT";

    /// <summary>The traps a player can name.</summary>
    public static List<TrapType> GetShowTrapTypes() =>
        [TrapType.Poison, TrapType.Crossbow, TrapType.Electric, TrapType.Fist, TrapType.Exploding, TrapType.Rainbow];

    public enum TrapType { None, Nothing, Poison, Crossbow, Electric, Fist, Exploding, Rainbow }
}
