using Newtonsoft.Json;

namespace OSTREL.Common;

/// <summary>
/// Pictures for help pages and shop banners, and places for floor maps. Nobody draws them by hand: a table says who
/// stands where.
/// </summary>
public sealed class ScenePictures
{
    const int Width = 960;
    const int Height = 540;

    sealed record Scene
    {
        [JsonProperty("key")] public string Key { get; init; } = "";
        [JsonProperty("room")] public string Room { get; init; } = "";
        [JsonProperty("pattern")] public string Pattern { get; init; } = "";

        /// <summary>Numbers of <c>common_adventurers</c>.</summary>
        [JsonProperty("party")] public string Party { get; init; } = "";
        [JsonProperty("monster")] public string Monster { get; init; } = "";
        [JsonProperty("icon")] public string Icon { get; init; } = "";
    }

    readonly Dictionary<string, Scene> scenes =
        Json.ReadContent<Scene[]>("art/pictures.json").ToDictionary(scene => scene.Key);
    readonly Dictionary<string, Task<SKImage>> painted = [];

    /// <summary>Only the last one is kept. There are many, and nobody looks at two.</summary>
    (string Key, Task<SKImage>? Picture) lastPlace;

    static ScenePictures Current => GameContext.Current.GetOrAdd<ScenePictures>();

    public static IEnumerable<string> Keys => Current.scenes.Keys;

    /// <summary>An icon to lay over the picture; empty for none.</summary>
    public static string IconOf(string key) => Current.Find(key)?.Icon ?? "";

    /// <summary>The picture of a key, with or without the ending of a language; null if there is none.</summary>
    public static async Task<SKImage?> Get(string key, CancellationToken cancel = default) =>
        Current.Find(key) is { } scene ? await Current.Painted(scene).WaitAsync(cancel) : null;

    /// <summary>The place in a floor to which a room belongs, for the floor's map.</summary>
    /// <param name="pattern">Of the room. Its number names the place, and its letter only what stands there.</param>
    public static Task<SKImage> OfPlace(uint design, string pattern)
    {
        var (current, place, room) = (Current, $"A{pattern[1..]}", StageArt.RoomModel(design));
        if (current.lastPlace is not { Picture.IsFaulted: false } last || last.Key != room + place)
            current.lastPlace = (room + place, Paint(new() { Room = room, Pattern = place }));
        return current.lastPlace.Picture!;
    }

    Task<SKImage> Painted(Scene scene) =>
        painted.TryGetValue(scene.Key, out var picture) && !picture.IsFaulted
            ? picture
            : painted[scene.Key] = Paint(scene);

    static async Task<SKImage> Paint(Scene scene)
    {
        var people = Json.ReadContent<CommonAdventurerData[]>("master/common_adventurers.json");
        HeroLook[] party =
        [
            .. scene.Party.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(uint.Parse).Select(id =>
                CharacterModelData.GetLook(new(people.First(person => person.Id == id).AdventurerData))),
        ];
        var monster = scene.Monster.Length > 0 ? scene.Monster : null;
        return (await Diorama.PaintLater(scene.Room, scene.Pattern, party, monster, Width, Height)).ToImage();
    }

    Scene? Find(string key) =>
        scenes.GetValueOrDefault(key) ?? scenes.GetValueOrDefault(key[..Math.Max(0, key.LastIndexOf('_'))]);
}
