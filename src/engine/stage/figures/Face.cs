using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Faces are drawn, not modelled: SVG paths in a 100 x 100 square that is projected on the head.
/// `fill COLOUR path` | `line COLOUR width path` | `oval COLOUR x,y rx,ry [turn]`; in front of them `both` repeats a
/// line mirrored,
/// `open` and `shut` show it only while the eyes are open or closed.
/// </summary>
sealed class Face(IEnumerable<string> layers, Dictionary<string, string> colours)
{
    static readonly ConcurrentDictionary<string, string[][]> Files = [];
    readonly string[][] lines = [.. layers.SelectMany(layer => Files.GetOrAdd(layer, Read))];
    readonly ConcurrentDictionary<(int, bool), Vector4[]> painted = [];

    /// <summary>Linear colour and opacity at a place on the head, from a drawing `size` pixels wide.</summary>
    public Vector4 At(float x, float y, int size, bool shut)
    {
        size = Math.Clamp(size + 15 & ~15, 32, 512);
        var map = painted.GetOrAdd((size, shut), Paint);
        var u = Math.Clamp((.5f + x) * size - .5f, 0, size - 1.01f);
        var v = Math.Clamp((1.8f - y) * size - .5f, 0, size - 1.01f);
        var i = (int)v * size + (int)u;
        u -= (int)u;
        v -= (int)v;
        var c = Vector4.Lerp(Vector4.Lerp(map[i], map[i + 1], u), Vector4.Lerp(map[i + size], map[i + size + 1], u), v);
        return c.W < .004f ? default : new(c.X / c.W, c.Y / c.W, c.Z / c.W, c.W);
    }

    Vector4[] Paint((int Size, bool Shut) how)
    {
        using var surface = SKSurface.Create(
            new SKImageInfo(how.Size, how.Size, SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Scale(how.Size / 100f);
        foreach (var line in lines)
        {
            var w = line;
            if (w[0] is "open" or "shut")
            {
                if (w[0] == "shut" != how.Shut)
                    continue;
                w = w[1..];
            }
            var both = w[0] == "both";
            if (both)
                w = w[1..];
            for (var side = 0; side < (both ? 2 : 1); side++)
            {
                canvas.Save();
                if (side == 1)
                    canvas.Scale(-1, 1, 50, 0);
                Draw(canvas, w);
                canvas.Restore();
            }
        }
        using var image = surface.PeekPixels();
        var bytes = MemoryMarshal.AsBytes(image.GetPixelSpan<uint>());
        var map = new Vector4[how.Size * how.Size];
        for (var i = 0; i < map.Length; i++)
        {
            var a = bytes[i * 4 + 3] / 255f;
            if (a == 0)
                continue;
            var c = new Vector3(bytes[i * 4], bytes[i * 4 + 1], bytes[i * 4 + 2]) / (255 * a);
            map[i] = new(c * c * a, a);
        }
        return map;
    }

    void Draw(SKCanvas canvas, string[] w)
    {
        // `eye*0.6` is the eye colour, darkened.
        var name = w[1].Split('*');
        var hex = colours.GetValueOrDefault(name[0], name[0]).TrimStart('#');
        // We write RRGGBBAA, Skia wants AARRGGBB.
        var tone = SKColor.Parse(hex.Length == 8 ? hex[6..] + hex[..6] : hex);
        var f = name.Length > 1 ? ArtWords.Number(name[1]) : 1;
        byte Mul(byte c) => (byte)Math.Min(255, c * f);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = new SKColor(Mul(tone.Red), Mul(tone.Green), Mul(tone.Blue), tone.Alpha),
        };
        if (w[0] == "oval")
        {
            var at = ArtWords.Numbers(w[2]);
            var r = ArtWords.Numbers(w[3]);
            if (w.Length > 4)
                canvas.RotateDegrees(ArtWords.Number(w[4]), at[0], at[1]);
            canvas.DrawOval(at[0], at[1], r[0], r[1], paint);
            return;
        }
        if (w[0] == "line")
        {
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = ArtWords.Number(w[2]);
            paint.StrokeCap = SKStrokeCap.Round;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }
        using var path = SKPath.ParseSvgPathData(string.Join(' ', w[(w[0] == "line" ? 3 : 2)..]));
        canvas.DrawPath(path, paint);
    }

    static string[][] Read(string layer)
    {
        var path = Path.Combine(ArtFolder.Path, "faces", layer + ".txt");
        if (File.Exists(path))
            return [.. File.ReadLines(path).Where(line => line.Length > 0 && line[0] != '#')
                .Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))];
        ArtFolder.Report($"The face {layer} is missing.");
        return [];
    }
}
