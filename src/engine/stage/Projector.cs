namespace Engine;

/// <summary>
/// Hands packed pictures to the canvas when they are to be seen, and keeps the latest ones there: whoever breathes or
/// strikes again shows the same ones.
/// </summary>
/// <param name="most">Bytes. What is seen at the same time should fit.</param>
/// <param name="fewest">So many pictures stay, however large they are.</param>
sealed class Projector(StageCanvas canvas, long most, int fewest = 1) : IDisposable
{
    readonly record struct Slide(PackedPainting Picture, Sheet Sheet);

    // The latest one is the last.
    readonly LinkedList<Slide> slides = [];
    readonly Dictionary<PackedPainting, LinkedListNode<Slide>> places = [];
    long bytes;

    /// <summary>For the pixels of one picture, on their way to the canvas.</summary>
    [ThreadStatic]
    static uint[]? room;

    public Sheet Show(PackedPainting picture)
    {
        if (places.TryGetValue(picture, out var known))
        {
            slides.Remove(known);
            slides.AddLast(known);
            return known.Value.Sheet;
        }
        var painting = picture.Unpack(ref room);
        var size = SizeOf(picture);
        while (bytes > most && slides.Count > fewest)
            canvas.Free(TakeOut());
        var sheet = bytes + size > most && slides.Count >= fewest
            ? canvas.Replace(TakeOut(), painting)
            : canvas.Upload(painting);
        places.Add(picture, slides.AddLast(new Slide(picture, sheet)));
        bytes += size;
        return sheet;
    }

    public void Dispose()
    {
        while (slides.Count > 0)
            canvas.Free(TakeOut());
    }

    Sheet TakeOut()
    {
        var (picture, sheet) = slides.First!.Value;
        slides.RemoveFirst();
        places.Remove(picture);
        bytes -= SizeOf(picture);
        return sheet;
    }

    static long SizeOf(PackedPainting picture) => 4L * picture.Width * picture.Height;
}
