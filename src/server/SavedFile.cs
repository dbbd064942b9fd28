using Microsoft.Data.Sqlite;

namespace OSTREL.Server;

/// <summary>
/// The file of the saved game, and beside it the game as it was at the last start. A disk that loses some of the file
/// costs the player an evening and not his guild.
/// </summary>
sealed class SavedFile
{
    readonly string folder, earlier;

    public SavedFile(string folder)
    {
        this.folder = folder;
        Path = System.IO.Path.Combine(folder, "guild.db");
        earlier = System.IO.Path.Combine(folder, "guild.earlier.db");
        Directory.CreateDirectory(folder);
    }

    public string Path { get; }

    /// <summary>Nothing is in it, though there was a game once.</summary>
    public bool IsLost =>
        new FileInfo(Path) is not { Exists: true, Length: > 0 } && (File.Exists(earlier) || File.Exists(Damaged(1)));

    public static bool IsDamage(SqliteException fault) =>
        fault.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB;

    /// <summary>The disk is full, or takes nothing for another reason.</summary>
    public static bool IsUnwritable(SqliteException fault) => fault.SqliteErrorCode
        is SQLitePCL.raw.SQLITE_FULL or SQLitePCL.raw.SQLITE_READONLY or SQLitePCL.raw.SQLITE_IOERR
        or SQLitePCL.raw.SQLITE_CANTOPEN;

    public static void Check(SqliteConnection db)
    {
        if (db.ExecuteScalar<string>("PRAGMA quick_check(1)") is var found and not "ok")
            throw new SqliteException($"The saved game is damaged: {found}", SQLitePCL.raw.SQLITE_CORRUPT);
    }

    /// <summary>Players go on meanwhile.</summary>
    public void KeepCopy(SqliteConnection db)
    {
        var copy = earlier + ".new";
        CreateForOwner(copy);
        db.Execute("VACUUM INTO @copy", new { copy });
        using (var file = File.OpenWrite(copy))
            file.Flush(flushToDisk: true);
        File.Move(copy, earlier, overwrite: true);
    }

    public void DropCopy() => File.Delete(earlier);

    /// <summary>
    /// Puts the copy in place of the damaged file, which stays for whoever can read more of it. False when there is no
    /// copy.
    /// </summary>
    public bool Restore()
    {
        SetAside();
        if (!File.Exists(earlier))
            return false;
        File.Move(earlier, Path);
        return true;
    }

    /// <summary>An empty file, if there is none.</summary>
    public void Create()
    {
        if (!File.Exists(Path))
            CreateForOwner(Path);
    }

    /// <summary>With the pages that SQLite had not yet taken over. Nothing that was set aside before is lost.</summary>
    void SetAside()
    {
        var number = 1;
        while (File.Exists(Damaged(number)) || File.Exists(Damaged(number) + "-wal"))
            number++;
        File.Delete(Path + "-shm");
        foreach (var part in new[] { "-wal", "" }.Where(part => File.Exists(Path + part)))
            if (new FileInfo(Path + part).Length > 0)
                File.Move(Path + part, Damaged(number) + part);
            else
                File.Delete(Path + part);
    }

    string Damaged(int number) =>
        System.IO.Path.Combine(folder, number == 1 ? "guild.damaged.db" : $"guild.damaged-{number}.db");

    /// <summary>An empty file that nobody else on this machine reads, nor those that SQLite puts beside it.</summary>
    static void CreateForOwner(string path)
    {
        File.Create(path).Dispose();
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
    }
}
