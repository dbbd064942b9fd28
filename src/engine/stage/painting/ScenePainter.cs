using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Paints scenes on the processor: several samples for the edges in each pixel, light once per surface in it.
/// No OpenGL is involved, so any thread may paint; keep one ScenePainter per thread, it reuses its memory.
/// </summary>
sealed partial class ScenePainter : IDisposable
{
    [ThreadStatic]
    static ScenePainter? mine;
    public static ScenePainter Mine => mine ??= new();

    /// <summary>Frees the memory of this thread's painter, which will not be needed for a while.</summary>
    public static void PutAway()
    {
        mine?.Dispose();
        mine = null;
    }

    const int StripHeight = 40;

    record struct Triangle(int A, int B, int C, int Surface, float Top, float Bottom);

    /// <summary>
    /// `Start` is the first corner of its mesh on the screen, `Shift` leads from there to the world.
    /// </summary>
    readonly record struct Surface(
        Subject Subject, Mesh Mesh, Matrix4x4 Matrix, int Start, int Shift, Vector3 Colour, int Finish, Vector4 Ink);

    readonly List<Triangle> triangles = [];
    readonly List<Surface> surfaces = [];
    readonly Slate<Vertex> world = new();
    readonly Slate<Vector3> screen = new();
    int used;
    int spots;
    int faceSize;
    int fine;
    float liquid;
    bool paintsLiquidsOnly;
    readonly Samples samples = new();
    // A bag would hold on to them for as long as the threads live that have used it.
    readonly ConcurrentQueue<Samples> strips = [];
    readonly KeyShade shade = new();
    readonly Planes pixels = new();
    View view = null!;
    Mood mood = null!;

    /// <summary>
    /// Paints the items with `fine` x `fine` samples for each pixel. `crop` keeps only the part that has something on
    /// it, in memory that the next picture takes: pack it at once. `threads` &gt; 1 for large pictures that someone
    /// waits for.
    /// </summary>
    public Painting Draw(
        View view, Mood mood, IReadOnlyList<Subject> items, bool crop = false, int threads = 1, bool grade = true,
        int fine = 2)
    {
        (this.view, this.mood, this.fine, liquid, paintsLiquidsOnly) = (view, mood, fine, 0, false);
        faceSize = (int)(view.Focal / (Vector3.Zero - view.Eye).Length() * 1.25f);
        triangles.Clear();
        triangles.Add(default);
        surfaces.Clear();
        used = spots = 0;
        foreach (var item in items)
            Place(item);
        world.Reserve(used);
        screen.Reserve(spots);
        if (threads > 1 && used > 60000)
            Parallel.For(0, surfaces.Count, Move);
        else
            for (var i = 0; i < surfaces.Count; i++)
                Move(i);

        var (left, top, width, height) = crop ? Crop() : (0, 0, view.Width, view.Height);
        void CastShade() => shade.Cast(world.AsSpan(0, used), items, view, mood);
        void Clear() => pixels.Clear(width, height);
        if (threads > 1)
            Parallel.Invoke(CastShade, Sort, Clear);
        else
        {
            CastShade();
            Sort();
            Clear();
        }
        InStrips(width, height, threads);
        var painting = Grade.Finish(pixels, view, left, top, grade, crop, threads);
        // The slates go with their painter, and .NET does not see who still reads them.
        GC.KeepAlive(this);
        return painting;
    }

    public void Dispose()
    {
        foreach (var table in (IDisposable[])[.. strips, samples, shade, pixels, world, screen])
            table.Dispose();
    }

    /// <summary>The part of the view that has something on it, with room for glow. All corners move into it.</summary>
    (int Left, int Top, int Width, int Height) Crop()
    {
        Vector2 min = new(9e9f);
        Vector2 max = new(-9e9f);
        foreach (var corner in screen.AsSpan(0, spots))
        {
            Vector2 p = new(corner.X, corner.Y);
            min = Vector2.Min(min, p);
            max = Vector2.Max(max, p);
        }
        var margin = surfaces.Exists(surface => surface.Finish == 2) ? 16 : 3;
        var left = (int)(min.X / fine) - margin;
        var top = (int)(min.Y / fine) - margin;
        foreach (ref var corner in screen.AsSpan(0, spots))
            corner -= new Vector3(left * fine, top * fine, 0);
        return (left, top, (int)(max.X / fine) + margin - left, (int)(max.Y / fine) + margin - top);
    }

    /// <summary>
    /// The water and lava of the last picture, <paramref name="count"/> moments of a loop; nothing if it has none.
    /// </summary>
    public IEnumerable<Painting> PaintLiquids(int count, int threads)
    {
        if (!surfaces.Exists(surface => surface.Finish >= Palette.FirstLiquid))
            yield break;
        paintsLiquidsOnly = true;
        for (var i = 0; i < count; i++)
        {
            liquid = (float)i / count;
            pixels.Clear(view.Width, view.Height);
            InStrips(view.Width, view.Height, threads);
            yield return Grade.Finish(pixels, view, 0, 0, grade: true, crop: true, threads);
        }
    }

    /// <summary>What the items throw on the floor; see <see cref="GroundShadow"/>.</summary>
    public Painting Shadow(View view, Mood mood, IReadOnlyList<Subject> items, int scale, Vector3 foot, float girth) =>
        GroundShadow.Paint(samples, screen, view, mood, items, scale, foot, girth);

    /// <summary>
    /// A strip's samples stay near the processor. Those of a whole figure would take several megabytes.
    /// </summary>
    void InStrips(int width, int height, int threads)
    {
        var count = (height + StripHeight - 1) / StripHeight;
        void Strip(int number, Samples samples)
        {
            var (from, to) = (number * StripHeight, Math.Min(height, (number + 1) * StripHeight));
            samples.Clear(width * fine, (to - from) * fine, from * fine);
            Fill(samples);
            Paint(samples, width, from, to);
        }
        if (threads == 1)
        {
            for (var i = 0; i < count; i++)
                Strip(i, samples);
            return;
        }
        Parallel.For(
            0, count, new() { MaxDegreeOfParallelism = threads },
            () => strips.TryDequeue(out var free) ? free : new(),
            (number, _, samples) =>
            {
                Strip(number, samples);
                return samples;
            },
            strips.Enqueue);
    }

    /// <summary>
    /// Finds room for an item's meshes. Every mesh becomes a surface; with ink it becomes a second one, a little
    /// swollen and inside out.
    /// </summary>
    void Place(Subject item)
    {
        foreach (var (mesh, matrix) in item.Meshes)
        {
            var colour = item.Colours.Values[mesh.Colour];
            var rgb = new Vector3(colour.X, colour.Y, colour.Z);
            var count = mesh.Vertices.Length;
            surfaces.Add(new(item, mesh, matrix, spots, used - spots, rgb * rgb, (int)colour.W, default));
            used += count;
            spots += count;
            // The line is a deep, cooler version of what it surrounds.
            if (item.Ink == 0)
                continue;
            surfaces.Add(new(
                item, mesh, matrix, spots, 0, default, 0,
                new(rgb * rgb * new Vector3(.14f, .08f, .14f) + new Vector3(.055f, .03f, .085f), 1)));
            spots += count;
        }
    }

    /// <summary>Moves a mesh into the world and onto the screen (in samples).</summary>
    void Move(int surface)
    {
        var s = surfaces[surface];
        if (s.Ink.W > 0)
            return;
        // The same width in pixels at every distance.
        var count = s.Mesh.Vertices.Length;
        var line = s.Subject.Ink * view.Line / view.Focal;
        for (var i = 0; i < count; i++)
        {
            ref var v = ref s.Mesh.Vertices[i];
            var at = Vector3.Transform(v.At, s.Matrix);
            var normal = Vector3.Normalize(Vector3.TransformNormal(v.Normal, s.Matrix));
            world[s.Start + s.Shift + i] = new(at, v.Open, normal, v.Height);
            var p = view.Project(at);
            screen[s.Start + i] = new(p.X * fine, p.Y * fine, p.Z);
            if (line == 0)
                continue;
            p = view.Project(at + normal * (line / p.Z));
            screen[s.Start + count + i] = new(p.X * fine, p.Y * fine, 1 / (1 / p.Z + view.LineDepth));
        }
    }

    /// <summary>Keeps the triangles that face the camera, of ink those that do not.</summary>
    void Sort()
    {
        for (var i = 0; i < surfaces.Count; i++)
        {
            var (corners, start) = (surfaces[i].Mesh.Corners, surfaces[i].Start);
            float side = surfaces[i].Ink.W > 0 ? -1 : 1;
            for (var t = 0; t < corners.Length; t += 3)
            {
                var a = start + corners[t];
                var b = start + corners[t + 1];
                var c = start + corners[t + 2];
                if (Facing(a, b, c) * side > 0)
                    Keep(a, b, c, i);
            }
        }
    }

    void Keep(int a, int b, int c, int surface)
    {
        var ya = screen[a].Y;
        var yb = screen[b].Y;
        var yc = screen[c].Y;
        triangles.Add(new(a, b, c, surface, MathF.Min(ya, MathF.Min(yb, yc)), MathF.Max(ya, MathF.Max(yb, yc))));
    }

    float Facing(int a, int b, int c) =>
        (screen[c].X - screen[a].X) * (screen[b].Y - screen[a].Y)
        - (screen[b].X - screen[a].X) * (screen[c].Y - screen[a].Y);

    void Fill(Samples samples)
    {
        var (top, bottom) = (samples.Top, samples.Top + samples.Height);
        var all = CollectionsMarshal.AsSpan(triangles);
        for (var t = 1; t < all.Length; t++)
        {
            ref var q = ref all[t];
            if (q.Bottom >= top && q.Top <= bottom)
                samples.Triangle(screen[q.A], screen[q.B], screen[q.C], t);
        }
    }
}
