namespace Engine;

/// <summary>
/// A room as pictures: one for the low panel that is wide enough for any other height, a sharp one for the high panel,
/// and the water or lava that moves in it.
/// </summary>
sealed class Backdrop : IPictures
{
    const int Ripples = 16;
    const float RipplesPerSecond = 8;

    /// <summary>To paint a room takes more than a hundred megabytes, so one painter does them all.</summary>
    static readonly WeakReference<ScenePainter?> easel = new(null);

    readonly StageCanvas canvas;
    readonly string model, pattern;
    readonly View wideView;
    readonly View highView;
    readonly Cel wide = new();
    readonly Cel high = new();
    readonly PackedPainting?[] ripples = new PackedPainting?[Ripples];
    readonly Projector water;
    volatile Scenery? scenery;
    volatile bool isGone;
    volatile bool isWanted;
    int isBegun;
    volatile bool isPainted;

    /// <param name="water">Shows the ripples: too many for the memory unless they are packed.</param>
    public Backdrop(StageCanvas canvas, Projector water, string model, string pattern)
    {
        (this.canvas, this.water, this.model, this.pattern) = (canvas, water, model, pattern);
        var (width, tall) = (canvas.Width, Battle.TallestFor(canvas.Width));
        var low = Battle.ViewFor(width, tall);
        highView = Battle.ViewFor(width, Battle.LeastFor(width));
        // The high panel shows more of the sides.
        var room = (int)MathF.Ceiling(width * low.Focal / highView.Focal / 2) * 2;
        wideView = new(low.Eye, Battle.Target, low.Focal, low.Centre with { X = room / 2f }, room, tall);
        Workshop.Add(Workshop.Ahead, Paint);
    }

    public bool IsReady => wide.IsReady;
    public bool IsComplete => isPainted && !wide.IsWaiting && !high.IsWaiting;
    public long Bytes => wide.Bytes + high.Bytes + ripples.Sum(ripple => ripple?.Bytes ?? 0);

    public void Upload(Func<bool> isEnough)
    {
        if (!wide.Upload(canvas) || !isEnough())
            high.Upload(canvas);
    }

    /// <param name="aside">In widths of the room, so that the next one begins where this one ends.</param>
    public void Draw(View view, float now, float aside)
    {
        var way = aside * wideView.Width * view.Focal / wideView.Focal;
        var isSharp = high.IsReady && view.Width == highView.Width && Math.Abs(view.Height - highView.Height) < 3;
        var room = isSharp ? high : wide;
        Draw(room, room.Left, room.Top, isSharp ? highView : wideView, canvas.DrawBackdrop);
        if (ripples[(int)(now * RipplesPerSecond) % Ripples] is { } ripple)
            Draw(
                water.Show(ripple), ripple.Left, ripple.Top, wideView,
                (sheet, x, y, scale) => canvas.Draw(sheet, x, y, scale));
        if (scenery is not null)
            canvas.DrawSparks(view.Aside(way / view.Width), scenery.Sparks(now));

        void Draw(Sheet sheet, int left, int top, View painted, Action<Sheet, float, float, float> draw)
        {
            var scale = view.Focal / painted.Focal;
            var corner = view.Centre - painted.Centre * scale;
            draw(sheet, corner.X + left * scale + way, corner.Y + top * scale, scale);
        }
    }

    public void Dispose()
    {
        isGone = true;
        wide.Free(canvas);
        high.Free(canvas);
    }

    public void Hurry()
    {
        if (isWanted)
            return;
        isWanted = true;
        // It takes long, and whoever fights in it is missed more: the quick painter stays free for them.
        Workshop.Add(Workshop.Now + 1, Paint);
    }

    /// <summary>First what does for every panel, then what makes it better.</summary>
    void Paint()
    {
        if (Interlocked.Exchange(ref isBegun, 1) != 0)
            return;
        lock (easel)
        {
            if (isGone)
                return;
            if (!easel.TryGetTarget(out var painter))
                easel.SetTarget(painter = new());
            var threads = Math.Max(1, Environment.ProcessorCount / 2);
            scenery = Scenery.Load(model, pattern);
            wide.Put(scenery.Paint(painter, wideView, threads));
            var number = 0;
            foreach (var ripple in painter.PaintLiquids(Ripples, threads))
                ripples[number++] = new(ripple);
            high.Put(scenery.Paint(painter, highView, threads));
            isPainted = true;
        }
    }
}
