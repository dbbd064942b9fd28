namespace OSTREL.Common;

/// <summary>
/// Holds a third time the few settings that nobody can make anew, such as the key to a guest's guild. It is written
/// only when one of them changes, so what damages the files that are written all day leaves it alone.
/// </summary>
sealed class SafeCopy(string path, IReadOnlyList<string> names)
{
    public IReadOnlyDictionary<string, string> Kept { get; private set; } =
        File.Exists(path) && SettingsFile.TryRead(path, out var found) ? found : [];

    public void Keep(IReadOnlyDictionary<string, string> values)
    {
        var now = names.Where(values.ContainsKey).ToDictionary(name => name, name => values[name]);
        if (now.Count == Kept.Count && !now.Except(Kept).Any())
            return;
        var next = path + ".new";
        SettingsFile.Write(next, now);
        File.Move(next, path, overwrite: true);
        Kept = now;
    }
}
