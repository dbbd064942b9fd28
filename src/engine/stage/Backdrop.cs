namespace Engine;

/// <summary>
/// A room as pictures: one for the low panel that is wide enough for any other height, a sharp one for the high panel,
/// and the water or lava that moves in it.
/// </summary>
sealed class Backdrop : IPictures
{
    const int Ripples = 16;
    const float RipplesPerSecond = 8;

    /// <summary>Both rooms are seen in this share of the picture when the party has nearly arrived.</summary>
    const float Overlap = .4f;

    /// <summary>To paint a room takes tens of megabytes, so one is painted after the other.</summary>
    static readonly Lock Easel = new();

    /// <summary>
    /// The rooms of the last battle. Whoever has only looked into the town finds them as he has left them, and need not
    /// wait.
    /// </summary>
    static volatile Memory[] memories = [];

    sealed record Memory(
        string Model, string Pattern, int Width, PackedPainting Wide, PackedPainting High, PackedPainting?[] Ripples,
        Scenery Scenery);

    readonly StageCanvas canvas;
    readonly Projector walls, water;
    readonly string model, pattern;
    readonly View wideView;
    readonly View highView;
    readonly PackedPainting?[] ripples;
    volatile PackedPainting? wide, high;
    volatile Scenery? scenery;
    volatile bool isGone;
    volatile bool isWanted;
    int isBegun;

    /// <param name="walls">Shows the room itself.</param>
    /// <param name="water">Shows the ripples.</param>
    public Backdrop(StageCanvas canvas, Projector walls, Projector water, string model, string pattern)
    {
        (this.canvas, this.walls, this.water, this.model, this.pattern) = (canvas, walls, water, model, pattern);
        (wideView, highView) = ViewsFor(canvas.Width);
        if (Array.Find(memories, IsOfThis) is { } known)
        {
            (isBegun, ripples, scenery, high, wide) = (1, known.Ripples, known.Scenery, known.High, known.Wide);
            return;
        }
        ripples = new PackedPainting?[Ripples];
        Workshop.Add(Workshop.Ahead, Paint);
    }

    public static void Remember(IEnumerable<Backdrop> rooms) => memories =
    [
        .. rooms.Where(room => room.IsComplete).Select(room => new Memory(
            room.model, room.pattern, room.highView.Width, room.wide!, room.high!, room.ripples, room.scenery!)),
    ];

    public bool IsReady => wide is not null;
    public bool IsComplete => high is not null;
    public long Bytes => ripples.Append(wide).Append(high).Sum(picture => picture?.Bytes ?? 0);

    /// <param name="ahead">
    /// How much of the way into this room still lies before the party, 1 to 0; below 0, how much of the way out lies
    /// behind it. The next room comes faster than the last one goes, so it lies over that one's edge, and fades in
    /// there.
    /// </param>
    public void Draw(View view, float now, float ahead)
    {
        var isSharp = high is not null && view.Width == highView.Width && Math.Abs(view.Height - highView.Height) < 3;
        var painted = isSharp ? highView : wideView;
        var left = view.Centre.X - painted.Centre.X * view.Focal / painted.Focal;
        var walked = ahead > 0 ? 1 - ahead : -ahead;
        var overlap = Overlap * walked * (2 - walked) * view.Width;
        var way = ahead > 0 ? ahead * (view.Width - left) : overlap - walked * view.Width;
        Draw(
            walls, isSharp ? high : wide, painted,
            (sheet, x, y, scale) => canvas.DrawBackdrop(sheet, x, y, scale, ahead > 0 ? overlap : 0));
        if (ahead == 0)
            Draw(
                water, ripples[(int)(now * RipplesPerSecond) % Ripples], wideView,
                (sheet, x, y, scale) => canvas.Draw(sheet, x, y, scale));
        if (scenery is not null)
            canvas.DrawSparks(view.Aside(way / view.Width), scenery.Sparks(now));

        void Draw(
            Projector projector, PackedPainting? picture, View painted, Action<Sheet, float, float, float> draw)
        {
            if (picture is null)
                return;
            var scale = view.Focal / painted.Focal;
            var corner = view.Centre - painted.Centre * scale;
            draw(
                projector.Show(picture), corner.X + picture.Left * scale + way, corner.Y + picture.Top * scale, scale);
        }
    }

    /// <summary>The view of all that a party can see on its way, and the sharp one for the high panel.</summary>
    internal static (View Wide, View High) ViewsFor(int width)
    {
        var tall = Battle.TallestFor(width);
        var (low, high) = (Battle.ViewFor(width, tall), Battle.ViewFor(width, Battle.LeastFor(width)));
        // The high panel shows more of the sides.
        var room = (int)MathF.Ceiling(low.Focal * MathF.Max(ReachOf(low), ReachOf(high))) * 2;
        return (new(low.Eye, Battle.Target, low.Focal, low.Centre with { X = room / 2f }, room, tall), high);
    }

    /// <summary>How far a view sees to its wider side: the fight does not stand in the middle.</summary>
    static float ReachOf(View view) => MathF.Max(view.Centre.X, view.Width - view.Centre.X) / view.Focal;

    /// <summary>Ends the painting. What the canvas has of the room goes by itself.</summary>
    public void Dispose() => isGone = true;

    public void Hurry()
    {
        if (isWanted)
            return;
        isWanted = true;
        // A room takes long, and whoever fights in it is missed more: the quick painter stays free for them.
        Workshop.Add(Workshop.Now + 1, Paint);
    }

    bool IsOfThis(Memory room) =>
        (room.Model, room.Pattern, room.Width) == (model, pattern, highView.Width);

    /// <summary>First what does for every panel, then what makes it better.</summary>
    void Paint()
    {
        if (Interlocked.Exchange(ref isBegun, 1) != 0)
            return;
        lock (Easel)
        {
            if (isGone)
                return;
            using var painter = new ScenePainter();
            var threads = Math.Max(1, Environment.ProcessorCount / 2);
            scenery = Scenery.Load(model, pattern);
            wide = new(scenery.Paint(painter, wideView, threads));
            var number = 0;
            foreach (var ripple in painter.PaintLiquids(Ripples, threads))
                ripples[number++] = new(ripple);
            high = new(scenery.Paint(painter, highView, threads));
            scenery.PutAway();
        }
        // A room leaves tens of megabytes of rubbish, and the next one comes soon.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }
}
