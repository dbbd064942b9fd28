using Newtonsoft.Json.Linq;

namespace OSTREL.Server;

/// <summary>
/// The game's tables as they lie in content/. When an event ends, its next season takes its place, and with it come
/// tables of a new version.
/// </summary>
public sealed class MasterTables
{
    readonly Seasonal<TableEdition> editions;

    public MasterTables(string folder, ApiSettings settings)
    {
        Folder = folder;
        var texts = MasterData.Tables.ToDictionary(table => table.Name, table => Read(table.Name));
        var rows = texts.Where(table => table.Value.Contains("end_at\""))
            .ToDictionary(table => table.Key, table => JArray.Parse(table.Value).Cast<JObject>().ToArray());
        editions = new(rows.Values.SelectMany(table => table), now => new(folder, settings, new(
            texts.Select(table => KeyValuePair.Create(
                table.Key, rows.TryGetValue(table.Key, out var seasonal) ? Write(seasonal, now) : table.Value)))));
    }

    /// <summary>Holds master/ and texts/.</summary>
    public string Folder { get; }

    public TableEdition At(DateTime now) => editions.At(now);

    static string Write(JObject[] rows, DateTime now) =>
        new JArray(rows.Select(row => Seasons.At(row, now))).ToString(Newtonsoft.Json.Formatting.None);

    string Read(string table)
    {
        // The texts are written by area and become a table when they are loaded.
        if (table == MasterData.LocalizationTable)
            return string.Concat(
                Directory.EnumerateFiles(Path.Combine(Folder, "texts"), "*.json").Order(StringComparer.Ordinal)
                    .Select(File.ReadAllText));
        var file = Path.Combine(Folder, "master", $"{table}.json");
        return File.Exists(file) ? File.ReadAllText(file) : "[]";
    }
}
