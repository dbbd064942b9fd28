using System.Globalization;
using System.Text.Json;

namespace OSTREL.Common;

/// <summary>How settings lie on the disk: each on a line of its own, under a checksum.</summary>
static class SettingsFile
{
    /// <summary>The line of the checksum: a guest's key with one wrong letter still reads well.</summary>
    const string ChecksumKey = "Checksum";

    static readonly JsonSerializerOptions Layout = new() { WriteIndented = true };

    /// <returns>False when it is damaged. Then the values are what is left of it.</returns>
    public static bool TryRead(string file, out Dictionary<string, string> values)
    {
        try
        {
            values = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file))
                ?? throw new JsonException("There is nothing in them.");
            // Earlier versions wrote none.
            return !values.ContainsKey(ChecksumKey) || TakeChecksum(values);
        }
        catch (JsonException)
        {
            values = File.ReadLines(file).SelectMany(ReadLine).DistinctBy(value => value.Key).ToDictionary();
            return false;
        }
    }

    /// <summary>Removes the checksum, and tells whether the values fit it.</summary>
    public static bool TakeChecksum(Dictionary<string, string> values) =>
        values.Remove(ChecksumKey, out var sum) && sum == Checksum(values);

    /// <summary>Writes a file under a new name: if the game is killed meanwhile, only half of it is there.</summary>
    public static void Write(string file, IReadOnlyDictionary<string, string> values)
    {
        using var stream = new FileStream(file, ForOwner());
        JsonSerializer.Serialize(
            stream, new Dictionary<string, string>(values) { [ChecksumKey] = Checksum(values) }, Layout);
        stream.Flush(flushToDisk: true);
    }

    /// <summary>Most lines outlast a bad spot on the disk.</summary>
    static IEnumerable<KeyValuePair<string, string>> ReadLine(string line)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>($"{{{line.Trim().TrimEnd(',')}}}") ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    static string Checksum(IReadOnlyDictionary<string, string> values) => Crc32.Calculate(
        JsonSerializer.SerializeToUtf8Bytes(values.OrderBy(value => value.Key, StringComparer.Ordinal)))
        .ToString("x8", CultureInfo.InvariantCulture);

    /// <summary>Only the owner may read the file: it holds the key to a guest's guild.</summary>
    static FileStreamOptions ForOwner()
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return options;
    }
}
