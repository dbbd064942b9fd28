using Newtonsoft.Json.Linq;
using OSTREL.Shared;

namespace OSTREL.Server;

/// <summary>
/// Reads what the house keeps to itself: notices, presents, the shop. The client sees only what it asks for.
/// </summary>
static class House
{
    /// <summary>Texts in several languages travel as JSON within a text.</summary>
    public static Lazy<T[]> Read<T>(string table) => new(() =>
    {
        var rows = Json.ReadContent<JObject[]>($"house/{table}.json");
        foreach (var row in rows)
            foreach (var text in row.Properties().Where(property => property.Value is JObject).ToArray())
                text.Value = text.Value.ToString(Newtonsoft.Json.Formatting.None);
        return [.. rows.Select(row => Json.ReadWire<T>(row.ToString()))];
    });
}
