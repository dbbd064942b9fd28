using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using static Engine.Wide;

namespace Engine;

/// <summary>From samples to pixels: who shows in each, and how much of it.</summary>
sealed partial class ScenePainter
{
    void Paint(Samples samples, int width, int from, int to)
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
                var row = samples.Owner.AsSpan((y * fine + i - samples.Top) * samples.Stride, width * fine);
                var first = row.IndexOfAnyExcept(0);
                if (first >= 0)
                {
                    left = Math.Min(left, first / fine);
                    right = Math.Max(right, row.LastIndexOfAnyExcept(0) / fine + 1);
                }
            }
            for (var x = left; x < right; x++)
                Pixel(ref brush, samples, x, y, seen);
        }
        brush.Flush();
    }

    /// <summary>Mostly a single triangle fills it.</summary>
    void Pixel(ref Brush brush, Samples samples, int x, int y, scoped Span<int> seen)
    {
        var at = y * pixels.Stride + x;
        var k = (y * fine - samples.Top) * samples.Stride + x * fine;
        var owners = samples.Owner.Whole;
        var first = owners[k];
        var same = true;
        for (var i = 0; i < seen.Length; k += samples.Stride - fine)
            for (var j = 0; j < fine; j++)
            {
                var o = owners[k++];
                seen[i++] = o;
                same &= o == first;
            }
        if (!same)
            Edge(ref brush, at, x, y, seen);
        else if (first != 0)
            brush.Dab(at, first, (x + .5f) * fine, (y + .5f) * fine, 1);
    }

    /// <summary>
    /// Every surface that shows in a pixel is lit once, in the middle of its part, and counts as much as it fills.
    /// </summary>
    void Edge(ref Brush brush, int at, int x, int y, scoped Span<int> seen)
    {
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
                at, triangle, x * fine + .5f + (float)sx / share, y * fine + .5f + (float)sy / share,
                (float)share / seen.Length);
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

            var weights = Weigh(t, x, y);
            var mix = Read(surface.Shift + t.A) * weights.X + Read(surface.Shift + t.B) * weights.Y
                + Read(surface.Shift + t.C) * weights.Z;
            var i = count++;
            mix.StoreUnsafe(ref mixed[i * 8]);

            var colour = surface.Colour;
            var isFace = surface.Mesh.Face && item!.Face != null
                && PaintFace(surface, t, weights, .90f + .16f * mixed[i * 8 + 7], ref colour);
            var l = tones;
            l[i] = colour.X;
            l[i + 8] = colour.Y;
            l[i + 16] = colour.Z;
            l[i + 24] = surface.Finish;
            l[i + 32] = isFace ? 1 : 0;
            pixel[i] = at;
            share[i] = part;
        }

        /// <summary>What each corner of a triangle has to say at a place. Further ones count less.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        readonly Vector3 Weigh(in Triangle t, float x, float y)
        {
            var screen = p.screen.Whole;
            var a = screen[t.A];
            var ab = screen[t.B] - a;
            var ac = screen[t.C] - a;
            x -= a.X;
            y -= a.Y;
            var size = 1 / (ab.X * ac.Y - ab.Y * ac.X);
            var wb = Math.Clamp((x * ac.Y - y * ac.X) * size, 0, 1);
            var wc = Math.Clamp((ab.X * y - ab.Y * x) * size, 0, 1);
            var wa = MathF.Max(1 - wb - wc, 0) * a.Z;
            wb *= a.Z + ab.Z;
            wc *= a.Z + ac.Z;
            var whole = 1 / (wa + wb + wc);
            return new(wa * whole, wb * whole, wc * whole);
        }

        /// <summary>The face is fixed to the mesh, wherever the head goes. It has no back.</summary>
        readonly bool PaintFace(in Surface surface, in Triangle t, Vector3 weights, float shade, ref Vector3 colour)
        {
            var vertices = surface.Mesh.Vertices;
            var a = vertices[t.A - surface.Start];
            var b = vertices[t.B - surface.Start];
            var c = vertices[t.C - surface.Start];
            if (a.Normal.Z * weights.X + b.Normal.Z * weights.Y + c.Normal.Z * weights.Z <= .05f)
                return false;
            var at = a.At * weights.X + b.At * weights.Y + c.At * weights.Z;
            var ink = item!.Face!.At(at.X, at.Y, p.faceSize, item.Shut);
            colour = Vector3.Lerp(colour * shade, new(ink.X, ink.Y, ink.Z), ink.W);
            return true;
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
            var normal = Normalize(new F3(Part(4), Part(5), Part(6)));
            var dabs = new Dabs
            {
                At = at, Open = Part(3), Normal = normal, Height = Part(7), Tone = new(Tone(0), Tone(1), Tone(2)),
                Finish = Tone(3), Shadow = p.shade.Lit(at, normal), Face = Tone(4),
            };
            var c = p.Light(dabs, item!);
            for (var i = 0; i < count; i++)
                p.pixels.Add(pixel[i], c.X[i], c.Y[i], c.Z[i], share[i]);
            count = 0;
        }
    }
}
