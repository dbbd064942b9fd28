namespace Engine;

/// <summary>
/// Hands packed pictures to the canvas when they are to be seen, and keeps the latest ones there: whoever breathes or
/// strikes again shows the same ones.
/// </summary>
/// <param name="most">Bytes. What is seen at the same time must fit.</param>
sealed class Projector(StageCanvas canvas, long most) : IDisposable
{
    readonly record struct Slide(PackedPainting Picture, Sheet Sheet);

    // The latest one is the last.
    readonly LinkedList<Slide> slides = [];
    readonly Dictionary<PackedPainting, LinkedListNode<Slide>> places = [];
    uint[] room = [];
    long bytes;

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
        while (bytes > most)
            canvas.Free(TakeOut());
        var sheet = bytes + size > most && slides.Count > 0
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
