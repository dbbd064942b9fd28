using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Hands packed pictures to the canvas when they are to be seen, and keeps the latest ones there: whoever breathes or
/// strikes again shows the same ones.
/// </summary>
/// <param name="most">Bytes. What is seen at the same time should fit.</param>
/// <param name="fewest">So many pictures stay, however large they are.</param>
sealed class Projector(StageCanvas canvas, long most, int fewest = 1) : IDisposable
{
    /// <summary>So many of the latest pictures stay: those of a party and its enemies in two frames.</summary>
    const int SeenTogether = 32;

    /// <summary>In pixels. Whatever is larger is a room.</summary>
    const int LargestFigure = 250_000;

    readonly record struct Slide(PackedPainting Picture, Sheet Sheet);

    // The latest one is the last.
    readonly LinkedList<Slide> slides = [];
    readonly Dictionary<PackedPainting, LinkedListNode<Slide>> places = [];
    readonly Random dice = new(1);
    long bytes;

    /// <summary>For the pixels of one figure, on their way to the canvas.</summary>
    [ThreadStatic]
    static uint[]? desk;

    public Sheet Show(PackedPainting picture)
    {
        if (places.TryGetValue(picture, out var known))
        {
            slides.Remove(known);
            slides.AddLast(known);
            return known.Value.Sheet;
        }
        var (size, format) = (SizeOf(picture), new SKSizeI(picture.Width, picture.Height));
        var count = picture.Width * picture.Height;
        // Rooms come seldom, so their memory goes back at once.
        using var floor = count > LargestFigure ? SKData.Create(size) : null;
        if (floor is null && !(desk?.Length >= count))
            desk = new uint[count];
        var pixels = floor is null ? desk.AsSpan(0, count) : MemoryMarshal.Cast<byte, uint>(floor.Span);
        picture.Unpack(pixels);
        while (bytes > most && slides.Count > fewest)
            canvas.Free(TakeOut());
        var sheet = bytes + size > most && slides.Count >= fewest
            ? canvas.Replace(TakeOut(canvas.RoomFor(format)), format, pixels)
            : canvas.Upload(format, pixels);
        places.Add(picture, slides.AddLast(new Slide(picture, sheet)));
        bytes += size;
        return sheet;
    }

    public void Dispose()
    {
        while (slides.Count > 0)
            canvas.Free(TakeOut());
    }

    /// <param name="room">The wanted size. A picture that has it already is the best one to take out.</param>
    Sheet TakeOut(SKSizeI room = default)
    {
        // Motions repeat: the picture that was shown longest ago may be the next one to be wanted, so chance decides.
        var (leaving, free) = (slides.First!, Math.Max(1, slides.Count - SeenTogether));
        var first = dice.Next(free);
        for (var place = 0; place < first; place++)
            leaving = leaving.Next!;
        var same = leaving;
        for (var place = first; place < free && same is not null; place++, same = same.Next)
            if (same.Value.Sheet.Room == room)
            {
                leaving = same;
                break;
            }
        var (picture, sheet) = leaving.Value;
        slides.Remove(leaving);
        places.Remove(picture);
        bytes -= SizeOf(picture);
        return sheet;
    }

    static long SizeOf(PackedPainting picture) => 4L * picture.Width * picture.Height;
}
