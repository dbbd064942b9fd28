using System.Text.Json;

namespace OSTREL.Localization;

/// <summary>Each label with its text in every language, as written in the content folder.</summary>
public sealed class Texts : Dictionary<string, Dictionary<string, string>>
{
    /// <summary>All files of a folder. A label that two files define is a mistake worth stopping for.</summary>
    public static Texts Load(string folder)
    {
        var all = new Texts();
        foreach (var file in Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal))
            foreach (var (label, texts) in JsonSerializer.Deserialize<Texts>(File.ReadAllBytes(file))!)
                if (!all.TryAdd(label, texts))
                    throw new InvalidDataException($"{Path.GetFileName(file)}: {label} has a text already.");
        return all;
    }
}
