using Newtonsoft.Json;

namespace OSTREL.Common;

/// <summary>Which art belongs to the numbers in the tables of monsters and rooms.</summary>
public sealed record StageArt
{
    [JsonProperty("monsters")] public MonsterArt[] Monsters { get; init; } = [];
    [JsonProperty("rooms")] public RoomArt[] Rooms { get; init; } = [];

    /// <summary>The chest on legs.</summary>
    [JsonProperty("mimic")] public string Mimic { get; init; } = "";

    static StageArt Current => GameContext.Current.Find<StageArt>()
        ?? GameContext.Current.Set(Json.ReadContent<StageArt>("art/cast.json"));

    public static string MimicModel => Current.Mimic;

    /// <summary>An unknown design has no art, so that its stand-in is shown.</summary>
    public static string MonsterModel(int design) =>
        Current.Monsters.FirstOrDefault(row => row.Design == design)?.Model ?? $"design-{design}";

    public static string RoomModel(uint design) =>
        Current.Rooms.FirstOrDefault(row => row.Design == design)?.Room ?? $"design-{design}";
}

public sealed record MonsterArt(
    [property: JsonProperty("design")] int Design, [property: JsonProperty("model")] string Model);

public sealed record RoomArt(
    [property: JsonProperty("design")] uint Design, [property: JsonProperty("room")] string Room);
