using System.Text.Json;

namespace OSTREL.Common;

/// <summary>
/// Small settings in one file. Each change is written at once to a new file that then takes the old one's place, so a
/// kill at any moment leaves either the old settings or the new ones. The old file stays beside it: when a disk damages
/// the new one, the player loses his last change and not the way to his guild.
/// </summary>
public sealed class PreferencesStore
{
    static readonly JsonSerializerOptions Layout = new() { WriteIndented = true };

    readonly string? path;
    readonly Dictionary<string, string> values;

    public PreferencesStore() : this(null) { }

    /// <param name="path">Without a file the settings last as long as this object.</param>
    public PreferencesStore(string? path)
    {
        this.path = path;
        values = Read(path);
    }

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

    public void Clear()
    {
        values.Clear();
        Write();
    }

    static Dictionary<string, string> Read(string? path)
    {
        if (path is null)
            return [];
        foreach (var file in new[] { path, EarlierThan(path) }.Where(File.Exists))
            try
            {
                return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file))
                    ?? throw new JsonException("There is nothing in them.");
            }
            catch (JsonException fault)
            {
                Log.Error($"The settings cannot be read and are set aside. {fault.Message}");
                File.Move(file, file + ".broken", overwrite: true);
            }
        return [];
    }

    static string EarlierThan(string path) => Path.ChangeExtension(path, "earlier.json");

    void Write()
    {
        if (path is null)
            return;
        var next = path + ".new";
        try
        {
            using (var file = new FileStream(next, ForOwner()))
            {
                JsonSerializer.Serialize(file, values, Layout);
                file.Flush(flushToDisk: true);
            }
            if (File.Exists(path))
                File.Move(path, EarlierThan(path), overwrite: true);
            File.Move(next, path, overwrite: true);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            // A full disk must not end the game. The next change tries again with all values.
            Log.Error($"The settings are not saved. {fault.Message}");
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
