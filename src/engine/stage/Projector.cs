namespace Engine;

/// <summary>
/// Hands packed pictures to the canvas when they are to be seen, and keeps the latest ones there: whoever breathes or
/// strikes again shows the same ones.
/// </summary>
sealed class Projector(StageCanvas canvas) : IDisposable
{
    /// <summary>Six fighters and their enemy need so much above the high panel, where the game stands all day.</summary>
    const long Most = 24_000_000;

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
        var sheet = canvas.Upload(picture.Unpack(ref room));
        places.Add(picture, slides.AddLast(new Slide(picture, sheet)));
        bytes += SizeOf(sheet);
        while (bytes > Most)
            TakeOut();
        return sheet;
    }

    public void Dispose()
    {
        while (slides.Count > 0)
            TakeOut();
    }

    void TakeOut()
    {
        var (picture, sheet) = slides.First!.Value;
        slides.RemoveFirst();
        places.Remove(picture);
        bytes -= SizeOf(sheet);
        canvas.Free(sheet);
    }

    static long SizeOf(Sheet sheet) => 4L * sheet.Width * sheet.Height;
}
