using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>Reads our own tables, strictly: an unknown or missing column stops the start.</summary>
public static class MasterContent
{
    /// <summary>Fills the banks of the running game from the folder that holds master/ and texts/.</summary>
    public static void Load(string? folder = null)
    {
        folder ??= Path.Combine(AppContext.BaseDirectory, "content");
        foreach (var table in MasterData.Tables)
            if (Path.Combine(folder, "master", $"{table.Name}.json") is var file && File.Exists(file))
                table.ReadContent(file);
        MasterData.Localization.Update(ReadTexts(Path.Combine(folder, "texts")));
    }

    // Texts are written by area; on the wire they are a table like all others.
    static IEnumerable<LocalizationData> ReadTexts(string folder) => Directory
        .EnumerateFiles(folder, "*.json")
        .Order(StringComparer.Ordinal)
        .SelectMany(file => Json.ReadContent<Dictionary<string, Dictionary<string, string>>>(file))
        .Select((text, place) => new LocalizationData
        {
            Id = (uint)place + 1, Label = text.Key, English = text.Value["en"], Japanese = text.Value["ja"],
        });
}
