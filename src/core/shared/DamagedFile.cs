namespace OSTREL.Shared;

/// <summary>
/// What the game cannot read any more, somebody else may. Such a file makes way for another one, but only under a name
/// of its own beside it: <c>guild.db</c> becomes <c>guild.damaged.db</c>, the next <c>guild.damaged-2.db</c>.
/// </summary>
public static class DamagedFile
{
    /// <param name="companions">Endings of files that belong to this one, such as <c>-wal</c>.</param>
    public static void SetAside(string path, params string[] companions)
    {
        string[] endings = [.. companions, ""];
        var number = 1;
        while (endings.Any(ending => File.Exists(NameOf(path, number) + ending)))
            number++;
        foreach (var ending in endings.Where(ending => File.Exists(path + ending)))
            if (new FileInfo(path + ending).Length > 0)
                File.Move(path + ending, NameOf(path, number) + ending);
            else
                File.Delete(path + ending);
    }

    /// <summary>Whether a damaged file was put aside for this one, and is still there.</summary>
    public static bool IsKept(string path) => KeptFor(path).Length > 0;

    /// <summary>Deletes the damaged files of somebody who wants to leave no trace.</summary>
    public static void Forget(string path)
    {
        foreach (var file in KeptFor(path))
            File.Delete(file);
    }

    /// <summary>Numbers may be missing between them: whoever repairs a file gives it back its name.</summary>
    static string[] KeptFor(string path) => Directory.GetFiles(
        Path.GetDirectoryName(path)!, Path.GetFileName(Path.ChangeExtension(path, "damaged*")));

    static string NameOf(string path, int number) => Path.ChangeExtension(
        path, (number == 1 ? "damaged" : $"damaged-{number}") + Path.GetExtension(path));
}
