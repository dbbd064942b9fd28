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
    readonly Cel[] ripples = [.. Enumerable.Range(0, Ripples).Select(_ => new Cel())];
    volatile Scenery? scenery;
    volatile bool isGone;
    volatile bool isWanted;
    int isBegun;
    volatile bool isPainted;

    public Backdrop(StageCanvas canvas, string model, string pattern)
    {
        (this.canvas, this.model, this.pattern) = (canvas, model, pattern);
        var (width, tall) = (canvas.Width, Battle.TallestFor(canvas.Width));
        var low = Battle.ViewFor(width, tall);
        highView = Battle.ViewFor(width, Battle.LeastFor(width));
        // The high panel shows more of the sides.
        var room = (int)MathF.Ceiling(width * low.Focal / highView.Focal / 2) * 2;
        wideView = new(low.Eye, Battle.Target, low.Focal, low.Centre with { X = room / 2f }, room, tall);
        Workshop.Add(Workshop.Ahead, Paint);
    }

    public bool IsReady => wide.IsReady;
    public bool IsComplete => isPainted && !ripples.Append(wide).Append(high).Any(cel => cel.IsWaiting);
    public long Bytes => wide.Bytes + high.Bytes + ripples.Sum(cel => cel.Bytes);

    public void Upload(Func<bool> isEnough)
    {
        foreach (var cel in ripples.Prepend(high).Prepend(wide))
            if (cel.Upload(canvas) && isEnough())
                return;
    }

    /// <param name="aside">In widths of the room, so that the next one begins where this one ends.</param>
    public void Draw(View view, float now, float aside)
    {
        var way = aside * wideView.Width * view.Focal / wideView.Focal;
        var isSharp = high.IsReady && view.Width == highView.Width && Math.Abs(view.Height - highView.Height) < 3;
        Draw(isSharp ? high : wide, isSharp ? highView : wideView, canvas.DrawBackdrop);
        var ripple = ripples[(int)(now * RipplesPerSecond) % Ripples];
        if (ripple.IsReady)
            Draw(ripple, wideView, (sheet, x, y, scale) => canvas.Draw(sheet, x, y, scale));
        if (scenery is not null)
            canvas.DrawSparks(view.Aside(way / view.Width), scenery.Sparks(now));

        void Draw(Cel cel, View painted, Action<Sheet, float, float, float> draw)
        {
            var scale = view.Focal / painted.Focal;
            var corner = view.Centre - painted.Centre * scale;
            draw(cel, corner.X + cel.Left * scale + way, corner.Y + cel.Top * scale, scale);
        }
    }

    public void Dispose()
    {
        isGone = true;
        foreach (var cel in ripples.Prepend(high).Prepend(wide))
            cel.Free(canvas);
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
                ripples[number++].Put(ripple);
            high.Put(scenery.Paint(painter, highView, threads));
            isPainted = true;
        }
    }
}
