using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using static Engine.Wide;

namespace Engine;

/// <summary>
/// Paints scenes on the processor: several samples for the edges in each pixel, light once per surface in it.
/// No OpenGL is involved, so any thread may paint; keep one ScenePainter per thread, it reuses its memory.
/// </summary>
sealed partial class ScenePainter
{
    [ThreadStatic]
    static ScenePainter? mine;
    public static ScenePainter Mine => mine ??= new();

    record struct Triangle(int A, int B, int C, int Surface, float Top, float Bottom);

    /// <summary>
    /// `Start` is the first corner of its mesh on the screen, `Shift` leads from there to the world.
    /// </summary>
    readonly record struct Surface(
        Subject Subject,
        Mesh Mesh,
        Matrix4x4 Matrix,
        int Start,
        int Shift,
        Vector3 Colour,
        int Finish,
        Vector4 Ink
    );

    readonly List<Triangle> triangles = [];
    readonly List<Surface> surfaces = [];
    Vertex[] world = new Vertex[1 << 14];
    Vector3[] screen = new Vector3[1 << 15];
    int used;
    int spots;
    int faceSize;
    int fine;
    float liquid;
    bool paintsLiquidsOnly;
    readonly Samples samples = new();
    readonly Samples shade = new();
    readonly Planes pixels = new();
    View view = null!;
    Mood mood = null!;
    Vector3 shadeRight;
    Vector3 shadeUp;
    Vector3 shadeFrom;
    float shadeScale;

    /// <summary>
    /// Paints the items with `fine` x `fine` samples for each pixel. `crop` keeps only the part that has something on
    /// it. `threads` &gt; 1 for large pictures that someone waits for.
    /// </summary>
    public Painting Draw(
        View view,
        Mood mood,
        IReadOnlyList<Subject> items,
        bool crop = false,
        int threads = 1,
        bool grade = true,
        int fine = 2
    )
    {
        (this.view, this.mood, this.fine, liquid, paintsLiquidsOnly) = (view, mood, fine, 0, false);
        faceSize = (int)(view.Focal / (Vector3.Zero - view.Eye).Length() * 1.25f);
        triangles.Clear();
        triangles.Add(default);
        surfaces.Clear();
        used = spots = 0;
        foreach (var item in items)
            Place(item);
        if (threads > 1 && used > 60000)
            Parallel.For(0, surfaces.Count, Move);
        else
            for (var i = 0; i < surfaces.Count; i++)
                Move(i);

        var left = 0;
        var top = 0;
        var width = view.Width;
        var height = view.Height;
        if (crop)
        {
            Vector2 min = new(9e9f);
            Vector2 max = new(-9e9f);
            var glow = false;
            for (var i = 0; i < spots; i++)
            {
                Vector2 p = new(screen[i].X, screen[i].Y);
                min = Vector2.Min(min, p);
                max = Vector2.Max(max, p);
            }
            foreach (var s in surfaces)
                glow |= s.Finish == 2;
            var margin = glow ? 16 : 3;
            left = (int)(min.X / fine) - margin;
            top = (int)(min.Y / fine) - margin;
            width = (int)(max.X / fine) + margin - left;
            height = (int)(max.Y / fine) + margin - top;
            for (var i = 0; i < spots; i++)
                screen[i] -= new Vector3(left * fine, top * fine, 0);
        }
        void Clear()
        {
            samples.Clear(width * fine, height * fine);
            pixels.Clear(width, height);
        }
        if (threads > 1)
            Parallel.Invoke(() => CastShade(items), Sort, Clear);
        else
        {
            CastShade(items);
            Sort();
            Clear();
        }
        InBands(height, threads, Fill);
        InBands(height, threads, (from, to) => Paint(width, from, to));
        return Grade.Finish(pixels, view, left, top, grade, crop, threads);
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
            InBands(view.Height, threads, (from, to) => Paint(view.Width, from, to));
            yield return Grade.Finish(pixels, view, 0, 0, grade: true, crop: true, threads);
        }
    }

    static void InBands(int height, int threads, Action<int, int> work)
    {
        var bands = threads > 1 ? threads * 2 : 1;
        var tall = (height + bands - 1) / bands;
        void Band(int band) => work(band * tall, Math.Min(height, (band + 1) * tall));
        if (threads > 1)
            Parallel.For(0, bands, new() { MaxDegreeOfParallelism = threads }, Band);
        else
            Band(0);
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
            surfaces.Add(
                new(
                    item,
                    mesh,
                    matrix,
                    spots,
                    0,
                    default,
                    0,
                    new(rgb * rgb * new Vector3(.14f, .08f, .14f) + new Vector3(.055f, .03f, .085f), 1)
                )
            );
            spots += count;
        }
        if (world.Length < used)
            Array.Resize(ref world, used * 3 / 2);
        if (screen.Length < spots)
            Array.Resize(ref screen, spots * 3 / 2);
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
            Vector3 at = Vector3.Transform(v.At, s.Matrix);
            Vector3 normal = Vector3.Normalize(Vector3.TransformNormal(v.Normal, s.Matrix));
            world[s.Start + s.Shift + i] = new(at, v.Open, normal, v.Height);
            var p = view.Project(at);
            screen[s.Start + i] = new(p.X * fine, p.Y * fine, p.Z);
            if (line == 0)
                continue;
            // A little further away: hidden layers do not bleed through thin cloth.
            p = view.Project(at + normal * (line / p.Z));
            screen[s.Start + count + i] = new(p.X * fine, p.Y * fine, 1 / (1 / p.Z + .05f));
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

    /// <summary>The items as the key light sees them, so that they throw shadows on themselves.</summary>
    void CastShade(IReadOnlyList<Subject> items)
    {
        shadeRight = Vector3.Normalize(Vector3.Cross(mood.KeyDir, Vector3.UnitY));
        shadeUp = Vector3.Cross(shadeRight, mood.KeyDir);
        Vector3 min = new(9e9f);
        Vector3 max = new(-9e9f);
        for (var i = 0; i < used; i++)
        {
            var p = world[i].At;
            if (p.LengthSquared() > 220)
                continue;
            p = new(Vector3.Dot(p, shadeRight), Vector3.Dot(p, shadeUp), Vector3.Dot(p, mood.KeyDir));
            min = Vector3.Min(min, p);
            max = Vector3.Max(max, p);
        }
        var extent = MathF.Max(max.X - min.X, max.Y - min.Y);
        // About as fine as the picture.
        shadeScale = MathF.Min(MathF.Max(80, view.Focal / view.Eye.Length() * .6f), 1400 / extent);
        shadeFrom = min - new Vector3(.1f, .1f, 1);
        var size = (int)((extent + .2f) * shadeScale) + 2;
        shade.Clear(size, size);
        var at = 0;
        foreach (var item in items)
        foreach (var (mesh, _) in item.Meshes)
        {
            for (var t = 0; t < mesh.Corners.Length; t += 3)
            {
                Vector3 a = InLight(world[at + mesh.Corners[t]].At);
                Vector3 b = InLight(world[at + mesh.Corners[t + 1]].At);
                Vector3 c = InLight(world[at + mesh.Corners[t + 2]].At);
                if ((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X) > 0)
                    shade.Triangle(a, b, c, 1, 0, size);
            }
            at += mesh.Vertices.Length;
        }
    }

    Vector3 InLight(Vector3 p) =>
        new(
            (Vector3.Dot(p, shadeRight) - shadeFrom.X) * shadeScale,
            (Vector3.Dot(p, shadeUp) - shadeFrom.Y) * shadeScale,
            Vector3.Dot(p, mood.KeyDir) - shadeFrom.Z
        );

    /// <summary>
    /// How much of the key light reaches eight points: nine neighbouring samples each, weighted like a soft brush.
    /// </summary>
    [MethodImpl(Apart)]
    F Lit(F3 at, F3 normal)
    {
        at += normal * .03f;
        F x = (Dot(at, shadeRight) - shadeFrom.X) * shadeScale;
        F y = (Dot(at, shadeUp) - shadeFrom.Y) * shadeScale;
        F z = Dot(at, mood.KeyDir) - (shadeFrom.Z - .05f);
        F left = Floor(x);
        F top = Floor(y);
        F inside = (x > 1) & (y > 1) & (x < shade.Width - 2) & (y < shade.Height - 2);
        x -= left;
        y -= top;
        Span<int> place = stackalloc int[8];
        Vector256.ConvertToInt32(Pick(inside, (top - 1) * shade.Stride + left - 1, 0).V).CopyTo(place);
        Span<float> near = stackalloc float[72];
        var down = shade.Stride;
        for (var i = 0; i < 8; i++)
        {
            var d = shade.Depth.AsSpan(place[i], down * 2 + 3);
            for (int row = 0, k = i; row < 3; row++, k += 24)
            {
                var r = d.Slice(row * down, 3);
                near[k] = r[0];
                near[k + 8] = r[1];
                near[k + 16] = r[2];
            }
        }
        F Free(Span<float> d) => Pick(new F(Vector256.Create<float>(d)) < z, 1, 0);
        F Row(Span<float> d) => Free(d) * (1 - x) + Free(d[8..]) + Free(d[16..]) * x;
        return Pick(inside, (Row(near) * (1 - y) + Row(near[24..]) + Row(near[48..]) * y) * .25f, 1);
    }

    /// <summary>
    /// What the items throw on the floor, and the dark spot under their feet; soft, and 1/`scale` as large as the view.
    /// </summary>
    public Painting Shadow(View view, Mood mood, IReadOnlyList<Subject> items, int scale, Vector3 foot, float girth)
    {
        var down = mood.KeyDir / mood.KeyDir.Y;
        var flat = new List<Vector3>();
        Vector3 min = new(9e9f);
        Vector3 max = new(-9e9f);
        foreach (var item in items)
        foreach (var (mesh, matrix) in item.Meshes)
        foreach (var v in mesh.Vertices)
        {
            var p = Vector3.Transform(v.At, matrix);
            p = view.Project(p - down * MathF.Max(p.Y, 0)) / scale;
            p.Z = 1;
            flat.Add(p);
            min = Vector3.Min(min, p);
            max = Vector3.Max(max, p);
        }
        var middle = view.Project(foot);
        var wide = girth * view.Focal * middle.Z / scale;
        var deep = wide * -view.Ahead.Y;
        middle /= scale;
        min = Vector3.Min(min, new(middle.X - wide, middle.Y - deep, 0));
        max = Vector3.Max(max, new(middle.X + wide, middle.Y + deep, 0));
        const int soft = 3;
        var left = (int)min.X - soft;
        var top = (int)min.Y - soft;
        var width = (int)max.X + soft + 1 - left;
        var height = (int)max.Y + soft + 1 - top;
        var start = 0;
        samples.Clear(width, height);
        var origin = new Vector3(left, top, 0);
        foreach (var item in items)
        foreach (var (mesh, _) in item.Meshes)
        {
            for (var t = 0; t < mesh.Corners.Length; t += 3)
            {
                Vector3 a = flat[start + mesh.Corners[t]] - origin;
                Vector3 b = flat[start + mesh.Corners[t + 1]] - origin;
                Vector3 c = flat[start + mesh.Corners[t + 2]] - origin;
                if ((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X) < -1e-4f)
                    samples.Triangle(a, b, c, 1, 0, height);
            }
            start += mesh.Vertices.Length;
        }
        // Two passes of a small blur, along and across.
        var from = samples.Depth;
        var to = new float[samples.Stride * height];
        foreach (var step in new[] { 1, samples.Stride })
        {
            for (var i = step * 2; i < to.Length - step * 2; i++)
                to[i] =
                    (from[i - step * 2] + from[i + step * 2] + 2 * (from[i - step] + from[i + step]) + 3 * from[i]) / 9;
            (from, to) = (to, (float[])to.Clone());
        }
        var strength = .62f * (1 - Animation.Ease((foot.Length() - mood.Spot.X) / (mood.Spot.Y - mood.Spot.X)));
        var tone = Vector3.SquareRoot(mood.Fog) * 255;
        var result = new uint[width * height];
        for (var y = 0; y < height; y++)
        for (var x = 0; x < width; x++)
        {
            var dx = (x + left + .5f - middle.X) / wide;
            var dy = (y + top + .5f - middle.Y) / deep;
            var spot = .6f * Animation.Ease((1 - MathF.Sqrt(dx * dx + dy * dy)) / .75f);
            var dark = 1 - (1 - strength * from[y * samples.Stride + x]) * (1 - spot);
            result[y * width + x] =
                (uint)(tone.Z * dark)
                | (uint)(tone.Y * dark) << 8
                | (uint)(tone.X * dark) << 16
                | (uint)(dark * 255) << 24;
        }
        return new(left, top, width, height, result);
    }

    void Fill(int from, int to)
    {
        var all = CollectionsMarshal.AsSpan(triangles);
        for (var t = 1; t < all.Length; t++)
        {
            ref var q = ref all[t];
            if (q.Bottom < from * fine || q.Top > to * fine)
                continue;
            samples.Triangle(screen[q.A], screen[q.B], screen[q.C], t, from * fine, to * fine);
        }
    }

    void Paint(int width, int from, int to)
    {
        var brush = new Brush(this);
        Span<int> seen = stackalloc int[fine * fine];
        for (var y = from; y < to; y++)
        {
            // Between these the row has something on it.
            var left = width;
            var right = 0;
            for (var i = 0; i < fine; i++)
            {
                var row = samples.Owner.AsSpan((y * fine + i) * samples.Stride, width * fine);
                var first = row.IndexOfAnyExcept(0);
                if (first >= 0)
                {
                    left = Math.Min(left, first / fine);
                    right = Math.Max(right, row.LastIndexOfAnyExcept(0) / fine + 1);
                }
            }
            for (var x = left; x < right; x++)
                Pixel(ref brush, x, y, seen);
        }
        brush.Flush();
    }

    /// <summary>Every surface that shows in a pixel is lit once.</summary>
    void Pixel(ref Brush brush, int x, int y, scoped Span<int> seen)
    {
        var at = y * pixels.Stride + x;
        var k = y * fine * samples.Stride + x * fine;
        var first = samples.Owner[k];
        var same = true;
        for (var i = 0; i < seen.Length; k += samples.Stride - fine)
        for (var j = 0; j < fine; j++)
        {
            var o = samples.Owner[k++];
            seen[i++] = o;
            same &= o == first;
        }
        if (same)
        {
            if (first != 0)
                brush.Dab(at, first, (x + .5f) * fine, (y + .5f) * fine, 1);
            return;
        }
        var all = CollectionsMarshal.AsSpan(triangles);
        for (var i = 0; i < seen.Length; i++)
        {
            var triangle = seen[i];
            if (triangle == 0)
                continue;
            var surface = all[triangle].Surface;
            var share = 0;
            var sx = 0;
            var sy = 0;
            for (var j = i; j < seen.Length; j++)
                if (seen[j] != 0 && all[seen[j]].Surface == surface)
                {
                    share++;
                    sx += j % fine;
                    sy += j / fine;
                    seen[j] = 0;
                }
            brush.Dab(
                at,
                triangle,
                x * fine + .5f + (float)sx / share,
                y * fine + .5f + (float)sy / share,
                (float)share / seen.Length
            );
        }
    }

    /// <summary>Collects eight dabs, then lights them together.</summary>
    ref struct Brush(ScenePainter p)
    {
        readonly float[] mixed = new float[8 * 8];

        readonly float[] tones = new float[8 * 5];

        readonly float[] share = new float[8];
        readonly int[] pixel = new int[8];
        int count;
        Subject? item;

        [MethodImpl(Apart)]
        public void Dab(int at, int triangle, float x, float y, float part)
        {
            ref var t = ref CollectionsMarshal.AsSpan(p.triangles)[triangle];
            ref var surface = ref CollectionsMarshal.AsSpan(p.surfaces)[t.Surface];
            if (p.paintsLiquidsOnly && surface.Finish < Palette.FirstLiquid)
                return;
            if (surface.Ink.W > 0)
            {
                p.pixels.Add(at, surface.Ink.X, surface.Ink.Y, surface.Ink.Z, part);
                return;
            }
            if (surface.Subject != item || count == 8)
            {
                Flush();
                item = surface.Subject;
            }

            Vector3 a = p.screen[t.A];
            Vector3 ab = p.screen[t.B] - a;
            Vector3 ac = p.screen[t.C] - a;
            x -= a.X;
            y -= a.Y;
            var size = 1 / (ab.X * ac.Y - ab.Y * ac.X);
            var wb = Math.Clamp((x * ac.Y - y * ac.X) * size, 0, 1);
            var wc = Math.Clamp((ab.X * y - ab.Y * x) * size, 0, 1);
            var wa = MathF.Max(1 - wb - wc, 0) * a.Z;
            // Further corners count less.
            wb *= a.Z + ab.Z;
            wc *= a.Z + ac.Z;
            var whole = 1 / (wa + wb + wc);
            wa *= whole;
            wb *= whole;
            wc *= whole;
            var mix = Read(surface.Shift + t.A) * wa + Read(surface.Shift + t.B) * wb + Read(surface.Shift + t.C) * wc;
            var i = count++;
            mix.StoreUnsafe(ref mixed[i * 8]);

            var colour = surface.Colour;
            float face = 0;
            if (surface.Mesh.Face && item!.Face != null)
            {
                // The face is fixed to the mesh, wherever the head goes.
                var vs = surface.Mesh.Vertices;
                Vertex va = vs[t.A - surface.Start];
                Vertex vb = vs[t.B - surface.Start];
                Vertex vc = vs[t.C - surface.Start];
                if (va.Normal.Z * wa + vb.Normal.Z * wb + vc.Normal.Z * wc > .05f)
                {
                    var q = va.At * wa + vb.At * wb + vc.At * wc;
                    var ink = item.Face.At(q.X, q.Y, p.faceSize, item.Shut);
                    colour = Vector3.Lerp(
                        colour * (.90f + .16f * mixed[i * 8 + 7]),
                        new Vector3(ink.X, ink.Y, ink.Z),
                        ink.W
                    );
                    face = 1;
                }
            }
            var l = tones;
            l[i] = colour.X;
            l[i + 8] = colour.Y;
            l[i + 16] = colour.Z;
            l[i + 24] = surface.Finish;
            l[i + 32] = face;
            pixel[i] = at;
            share[i] = part;
        }

        readonly Vector256<float> Read(int i) => Vector256.LoadUnsafe(ref Unsafe.As<Vertex, float>(ref p.world[i]));

        [MethodImpl(Apart)]
        public void Flush()
        {
            if (count == 0)
                return;
            var m = mixed;
            var t = tones;
            F Part(int k) =>
                new(Vector256.Create(m[k], m[k + 8], m[k + 16], m[k + 24], m[k + 32], m[k + 40], m[k + 48], m[k + 56]));
            F Tone(int k) => new(Vector256.LoadUnsafe(ref t[k * 8]));
            F3 at = new(Part(0), Part(1), Part(2));
            F3 normal = Normalize(new F3(Part(4), Part(5), Part(6)));
            var c = p.Light(
                new Dabs
                {
                    At = at,
                    Open = Part(3),
                    Normal = normal,
                    Height = Part(7),
                    Tone = new(Tone(0), Tone(1), Tone(2)),
                    Finish = Tone(3),
                    Shadow = p.Lit(at, normal),
                    Face = Tone(4),
                },
                item!
            );
            for (var i = 0; i < count; i++)
                p.pixels.Add(pixel[i], c.X[i], c.Y[i], c.Z[i], share[i]);
            count = 0;
        }
    }
}
