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

    /// <summary>Whether a damaged file has ever been put aside for this one.</summary>
    public static bool IsKept(string path) => File.Exists(NameOf(path, 1));

    /// <summary>Deletes the damaged files of somebody who wants to leave no trace.</summary>
    /// <inheritdoc cref="SetAside"/>
    public static void Forget(string path, params string[] companions)
    {
        string[] endings = [.. companions, ""];
        for (var number = 1; endings.Any(ending => File.Exists(NameOf(path, number) + ending)); number++)
            foreach (var ending in endings)
                File.Delete(NameOf(path, number) + ending);
    }

    static string NameOf(string path, int number) => Path.ChangeExtension(
        path, (number == 1 ? "damaged" : $"damaged-{number}") + Path.GetExtension(path));
}
