namespace OSTREL.Common;

public enum SettingsDamage { None, Mended, Lost }

/// <summary>
/// Small settings in one file. Each change is written at once to a new file that then takes the old one's place, so a
/// kill at any moment leaves either the old settings or the new ones. A copy lies beside it, for a disk that damages
/// the file must not cost anybody the way to his guild.
/// </summary>
public sealed class PreferencesStore
{
    readonly string? path;
    readonly Dictionary<string, string> values;
    readonly SafeCopy? safe;
    readonly HashSet<string> damaged = [];
    SettingsDamage news;
    bool isWhole = true;

    public PreferencesStore() : this(null) { }

    /// <param name="path">Without a file the settings last as long as this object.</param>
    /// <param name="irreplaceable">Names of what must outlast even the loss of all other settings.</param>
    public PreferencesStore(string? path, params IReadOnlyList<string> irreplaceable)
    {
        this.path = path;
        safe = path is null ? null : new(Path.ChangeExtension(path, "keys.json"), irreplaceable);
        values = path is null ? [] : Read(path);
        news = damaged.Count == 0 ? SettingsDamage.None
            : isWhole ? SettingsDamage.Mended
            : SettingsDamage.Lost;
    }

    /// <summary>Where the player finds the file, and whatever was set aside.</summary>
    public string? Folder => Path.GetDirectoryName(path);

    public IEnumerable<string> Keys => values.Keys;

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

    /// <summary>Deletes all values but one, and damaged files that were set aside: they tell of the player.</summary>
    public void Clear(string except)
    {
        foreach (var key in values.Keys.Where(key => key != except).ToList())
            values.Remove(key);
        Write();
        if (path is null)
            return;
        DamagedFile.Forget(path);
        DamagedFile.Forget(CopyOf(path));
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
            if (SettingsFile.TryRead(file, out var found))
                return found;
            Log.Error($"The settings in {file} are damaged.");
            damaged.Add(file);
            foreach (var (key, value) in found)
                rest.TryAdd(key, value);
        }
        isWhole = SettingsFile.TakeChecksum(rest);
        if (!isWhole)
            foreach (var (key, value) in safe!.Kept)
                rest[key] = value;
        return rest; // better some wrong letters than nothing
    }

    static string CopyOf(string path) => Path.ChangeExtension(path, "earlier.json");

    void Write()
    {
        if (path is null)
            return;
        var next = path + ".new";
        try
        {
            SettingsFile.Write(next, values);
            foreach (var unreadable in damaged)
                DamagedFile.SetAside(unreadable);
            damaged.Clear();
            File.Move(next, path, overwrite: true);
            File.Copy(path, CopyOf(path), overwrite: true);
            safe!.Keep(values);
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
}
