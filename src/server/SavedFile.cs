using Dapper;
using Microsoft.Data.Sqlite;

namespace OSTREL.Server;

/// <summary>
/// The file of the saved game, and beside it the game as it was at the last start. A disk that loses some of the file
/// costs the player an evening and not his guild.
/// </summary>
sealed class SavedFile
{
    readonly string earlier, damaged;

    public SavedFile(string folder)
    {
        Path = System.IO.Path.Combine(folder, "guild.db");
        earlier = System.IO.Path.Combine(folder, "guild.earlier.db");
        damaged = System.IO.Path.Combine(folder, "guild.damaged.db");
        Directory.CreateDirectory(folder);
        if (!File.Exists(Path))
            CreateForOwner(Path);
    }

    public string Path { get; }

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

    /// <summary>Puts the copy in place of the damaged file, which stays for whoever can read more of it.</summary>
    public void Restore()
    {
        File.Copy(Path, damaged, overwrite: true);
        File.Delete(Path + "-wal"); // its pages belong to the damaged file
        File.Delete(Path + "-shm");
        var restored = Path + ".new";
        CreateForOwner(restored);
        if (File.Exists(earlier))
            File.Copy(earlier, restored, overwrite: true);
        File.Move(restored, Path, overwrite: true);
    }

    /// <summary>An empty file that nobody else on this machine reads, nor those that SQLite puts beside it.</summary>
    static void CreateForOwner(string path)
    {
        File.Create(path).Dispose();
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
    }
}
