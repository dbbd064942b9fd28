using Newtonsoft.Json.Linq;

namespace OSTREL.Server;

/// <summary>
/// Reads what the house keeps to itself: notices, presents, the shop. The client sees only what it asks for.
/// </summary>
static class House
{
    /// <summary>Texts in several languages travel as JSON within a text.</summary>
    public static Lazy<T[]> Read<T>(string table) => new(() => Convert<T>(ReadRows(table)));

    /// <summary>Rows that come back every month.</summary>
    public static Lazy<Seasonal<T[]>> ReadSeasons<T>(string table) => new(() =>
    {
        var rows = ReadRows(table);
        return new(rows, now => Convert<T>(rows.Select(row => Seasons.At(row, now))));
    });

    static JObject[] ReadRows(string table) => Json.ReadContent<JObject[]>($"house/{table}.json");

    static T[] Convert<T>(IEnumerable<JObject> rows) =>
    [
        .. rows.Select(row =>
        {
            row = (JObject)row.DeepClone();
            foreach (var text in row.Properties().Where(property => property.Value is JObject).ToArray())
                text.Value = text.Value.ToString(Newtonsoft.Json.Formatting.None);
            return Json.ReadWire<T>(row.ToString());
        }),
    ];
}
