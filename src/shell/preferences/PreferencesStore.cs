using System.Globalization;
using System.Text.Json;

namespace OSTREL.Common;

public enum SettingsDamage { None, Mended, Lost }

/// <summary>
/// Small settings in one file. Each change is written at once to a new file that then takes the old one's place, so a
/// kill at any moment leaves either the old settings or the new ones. A copy lies beside it, for a disk that damages the
/// file must not cost anybody the way to his guild.
/// </summary>
public sealed class PreferencesStore
{
    /// <summary>One wrong letter in a key locks a guild, and still reads well.</summary>
    const string ChecksumKey = "Checksum";

    static readonly JsonSerializerOptions Layout = new() { WriteIndented = true };

    readonly string? path;
    readonly Dictionary<string, string> values;
    readonly HashSet<string> damaged = [];
    SettingsDamage news;
    bool isWhole = true;

    public PreferencesStore() : this(null) { }

    /// <param name="path">Without a file the settings last as long as this object.</param>
    public PreferencesStore(string? path)
    {
        this.path = path;
        values = path is null ? [] : Read(path);
        news = damaged.Count == 0 ? SettingsDamage.None
            : isWhole ? SettingsDamage.Mended
            : SettingsDamage.Lost;
    }

    /// <summary>Where the player finds the file, and whatever was set aside.</summary>
    public string? Folder => Path.GetDirectoryName(path);

    /// <summary>Whether the file holds all that is set.</summary>
    public bool IsSaved { get; private set; } = true;

    public string? this[string key]
    {
        get => values.GetValueOrDefault(key);
        set => Change((key, value));
    }

    /// <summary>All of it or, when the machine stops now, nothing. Null takes a value away.</summary>
    public void Change(params ReadOnlySpan<(string Key, string? Value)> changes)
    {
        var hasChanged = false;
        foreach (var (key, value) in changes)
        {
            if (value == values.GetValueOrDefault(key))
                continue;
            hasChanged = true;
            if (value is null)
                values.Remove(key);
            else
                values[key] = value;
        }
        if (hasChanged)
            Write();
    }

    public void Clear(string except)
    {
        foreach (var key in values.Keys.Where(key => key != except).ToList())
            values.Remove(key);
        Write();
    }

    /// <summary>Tries again what has failed. False when it still does.</summary>
    public bool Save()
    {
        if (!IsSaved)
            Write();
        return IsSaved;
    }

    /// <summary>What the player should hear, once.</summary>
    public SettingsDamage TakeNews()
    {
        var taken = news;
        news = SettingsDamage.None;
        return taken;
    }

    Dictionary<string, string> Read(string path)
    {
        var rest = new Dictionary<string, string>();
        foreach (var file in new[] { path, CopyOf(path) }.Where(File.Exists))
        {
            if (TryRead(file, out var found))
            {
                found.Remove(ChecksumKey);
                return found;
            }
            Log.Error($"The settings in {file} are damaged.");
            damaged.Add(file);
            foreach (var (key, value) in found)
                rest.TryAdd(key, value);
        }
        isWhole = IsRight(rest);
        rest.Remove(ChecksumKey);
        return rest; // better some wrong letters than nothing
    }

    static bool TryRead(string file, out Dictionary<string, string> values)
    {
        try
        {
            values = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file))
                ?? throw new JsonException("There is nothing in them.");
            // Earlier versions wrote none.
            return !values.ContainsKey(ChecksumKey) || IsRight(values);
        }
        catch (JsonException)
        {
            values = File.ReadLines(file).SelectMany(ReadLine).DistinctBy(value => value.Key).ToDictionary();
            return false;
        }
    }

    /// <summary>Each setting has a line of its own, and most lines outlast a bad spot on the disk.</summary>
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

    static bool IsRight(Dictionary<string, string> values) =>
        values.GetValueOrDefault(ChecksumKey) == Checksum(values);

    static string Checksum(Dictionary<string, string> values) => Crc32.Calculate(
        JsonSerializer.SerializeToUtf8Bytes(values.Where(value => value.Key != ChecksumKey)
            .OrderBy(value => value.Key, StringComparer.Ordinal)))
        .ToString("x8", CultureInfo.InvariantCulture);

    static string CopyOf(string path) => Path.ChangeExtension(path, "earlier.json");

    void Write()
    {
        if (path is null)
            return;
        var next = path + ".new";
        try
        {
            using (var file = new FileStream(next, ForOwner()))
            {
                JsonSerializer.Serialize(
                    file, new Dictionary<string, string>(values) { [ChecksumKey] = Checksum(values) }, Layout);
                file.Flush(flushToDisk: true);
            }
            foreach (var unreadable in damaged)
                DamagedFile.SetAside(unreadable);
            damaged.Clear();
            File.Move(next, path, overwrite: true);
            File.Copy(path, CopyOf(path), overwrite: true);
            IsSaved = true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            // A full disk must not end the game. It tries again with all values.
            if (IsSaved)
                Log.Error($"The settings are not saved. {fault.Message}");
            IsSaved = false;
        }
    }

    /// <summary>The key to a guest's guild is in it, and other people may use this machine.</summary>
    static FileStreamOptions ForOwner()
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return options;
    }
}
