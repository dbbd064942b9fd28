using Microsoft.Win32.SafeHandles;

namespace Engine;

/// <summary>
/// Packed pictures lie in a file that has no name and ends with the program. The machine keeps as much of it in memory
/// as it can spare, and the game itself needs none for the thousands of pictures of a floor.
/// </summary>
static class PictureFile
{
    /// <summary>Places are whole numbers of these, so that most of them fit the next picture too.</summary>
    const int Unit = 4096;

    static readonly Dictionary<int, Stack<long>> Free = [];
    static readonly SafeFileHandle? Handle = Open();
    static long end;

    /// <summary>Where it was put; nothing if the disk is full or closed to us.</summary>
    public static long? Add(ReadOnlySpan<byte> picture)
    {
        if (Handle is null)
            return null;
        var place = Reserve(picture.Length);
        try
        {
            RandomAccess.Write(Handle, picture, place);
            return place;
        }
        catch (IOException)
        {
            Remove(place, picture.Length);
            return null;
        }
    }

    public static void Read(long place, Span<byte> picture)
    {
        for (var done = 0; done < picture.Length;)
            done += RandomAccess.Read(Handle!, picture[done..], place + done) is > 0 and var count
                ? count
                : throw new EndOfStreamException();
    }

    public static void Remove(long place, int length)
    {
        lock (Free)
        {
            if (!Free.TryGetValue(UnitsOf(length), out var places))
                Free.Add(UnitsOf(length), places = []);
            places.Push(place);
        }
    }

    static long Reserve(int length)
    {
        var units = UnitsOf(length);
        lock (Free)
        {
            if (Free.TryGetValue(units, out var places) && places.TryPop(out var place))
                return place;
            end += units * (long)Unit;
            return end - units * (long)Unit;
        }
    }

    static int UnitsOf(int length) => (length + Unit - 1) / Unit;

    static SafeFileHandle? Open()
    {
        try
        {
            Directory.CreateDirectory(ArtFolder.Cache);
            var path = Path.Combine(ArtFolder.Cache, $"{Guid.NewGuid():N}.pictures");
            var file = File.OpenHandle(
                path, FileMode.CreateNew, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
            // Whoever has it open keeps it, and nothing is left behind, however the game ends.
            File.Delete(path);
            return file;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            ArtFolder.Report($"Pictures cannot be kept in {ArtFolder.Cache}: {fault.Message}");
            return null;
        }
    }
}
