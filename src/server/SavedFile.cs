using Microsoft.Data.Sqlite;

namespace OSTREL.Server;

/// <summary>
/// The file of the saved game, and beside it a copy that is at most a day old. A disk that loses some of the file costs
/// the player that day and not his guild.
/// </summary>
sealed class SavedFile
{
    /// <summary>The ending of the file with the pages that SQLite has not yet taken over.</summary>
    const string Log = "-wal";

    readonly string earlier;

    public SavedFile(string folder)
    {
        Path = System.IO.Path.Combine(folder, "guild.db");
        earlier = System.IO.Path.Combine(folder, "guild.earlier.db");
        Directory.CreateDirectory(folder);
    }

    public string Path { get; }

    /// <summary>Whether nothing is in the file, though there was a game once.</summary>
    public bool IsLost =>
        new FileInfo(Path) is not { Exists: true, Length: > 0 } && (File.Exists(earlier) || DamagedFile.IsKept(Path));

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
    /// <exception cref="SqliteException">The saved game is damaged, and its copy stays as it is.</exception>
    public void KeepCopy(SqliteConnection db)
    {
        Check(db);
        var copy = earlier + ".new";
        // The server of the last game may still be at it.
        using var turn = new FileStream(
            copy + ".lock", FileMode.OpenOrCreate, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose);
        try
        {
            CreateForOwner(copy);
            db.Execute("VACUUM INTO @copy", new { copy });
            using (var file = File.OpenWrite(copy))
                file.Flush(flushToDisk: true);
            File.Move(copy, earlier, overwrite: true);
        }
        finally
        {
            // Half a copy has filled the disk, and the game could no longer save.
            File.Delete(copy);
            File.Delete(copy + "-journal");
        }
    }

    public void DropCopy() => File.Delete(earlier);

    public void DropDamaged() => DamagedFile.Forget(Path);

    /// <summary>
    /// Puts the copy in place of the damaged file, which stays for whoever can read more of it. False when there is no
    /// copy.
    /// </summary>
    public bool Restore()
    {
        File.Delete(Path + "-shm");
        DamagedFile.SetAside(Path, Log);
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

    /// <summary>An empty file that nobody else on this machine reads, nor those that SQLite puts beside it.</summary>
    static void CreateForOwner(string path)
    {
        File.Create(path).Dispose();
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
    }
}
