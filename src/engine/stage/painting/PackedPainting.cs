using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A picture in about a quarter of the room, and exactly the same when it is unpacked. Each pixel is told by the one
/// before it, by one like it that was seen lately, or by itself. That takes a fifth of a millisecond for a figure.
/// </summary>
sealed class PackedPainting
{
    /// <summary>What a word tells, in the first two bits of its first byte. The rest belongs to it.</summary>
    const int Known = 0 << 6, Near = 1 << 6, Brighter = 2 << 6, Again = 3 << 6;

    /// <summary>Whole bytes, so <see cref="Again"/> never counts that far.</summary>
    const int Solid = 0xfe, Clear = 0xff, LongestRun = 62, MostForOne = 5;

    readonly long? place;
    readonly int length;

    /// <summary>The packed pixels, only if they could not be put into the file.</summary>
    readonly byte[]? data;

    public PackedPainting(Painting painting)
    {
        (Left, Top, Width, Height) = (painting.Left, painting.Top, painting.Width, painting.Height);
        // Noise would need all of it. What is not touched costs nothing, and the rest goes back to the machine at once.
        using var room = SKData.Create(Width * Height * MostForOne);
        length = Pack(painting.Pixels.AsSpan(0, Width * Height), room.Span);
        place = PictureFile.Add(room.Span[..length]);
        data = place is null ? room.Span[..length].ToArray() : null;
    }

    ~PackedPainting()
    {
        if (place is { } old)
            PictureFile.Remove(old, length);
    }

    public int Left { get; }
    public int Top { get; }
    public int Width { get; }
    public int Height { get; }
    public long Bytes => length;

    public SKImage ToImage()
    {
        var info = new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        using var pixels = SKData.Create(info.BytesSize);
        Unpack(MemoryMarshal.Cast<byte, uint>(pixels.Span));
        return SKImage.FromPixels(info, pixels, info.RowBytes);
    }

    public void Unpack(Span<uint> pixels)
    {
        if (place is not { } here)
        {
            Unpack(data, pixels);
            return;
        }
        using var packed = SKData.Create(length);
        PictureFile.Read(here, packed.Span);
        // Until here nobody else may get its place.
        GC.KeepAlive(this);
        Unpack(packed.Span, pixels);
    }

    static void Unpack(ReadOnlySpan<byte> packed, Span<uint> pixels)
    {
        Span<uint> seen = stackalloc uint[64];
        var (at, pixel) = (0, 0u);
        for (var i = 0; i < pixels.Length; i++)
        {
            var word = packed[at++];
            switch (word)
            {
                case Clear:
                    pixel = BitConverter.ToUInt32(packed[at..]);
                    at += 4;
                    break;
                case Solid:
                    pixel = pixel & 0xff000000 | packed[at] | (uint)packed[at + 1] << 8 | (uint)packed[at + 2] << 16;
                    at += 3;
                    break;
                case >= Again:
                    var count = word - Again;
                    pixels.Slice(i, count + 1).Fill(pixel);
                    i += count;
                    continue;
                case >= Brighter:
                    var green = (word & 63) - 32;
                    var others = packed[at++];
                    pixel = Shift(pixel, green + (others >> 4) - 8, green, green + (others & 15) - 8);
                    break;
                case >= Near:
                    pixel = Shift(pixel, (word >> 4 & 3) - 2, (word >> 2 & 3) - 2, (word & 3) - 2);
                    break;
                default:
                    pixel = seen[word];
                    break;
            }
            seen[Place(pixel)] = pixel;
            pixels[i] = pixel;
        }
    }

    static int Pack(ReadOnlySpan<uint> pixels, Span<byte> room)
    {
        Span<uint> seen = stackalloc uint[64];
        var (at, last) = (0, 0u);
        for (var i = 0; i < pixels.Length; i++)
        {
            var pixel = pixels[i];
            if (pixel == last)
            {
                var count = 1;
                while (count < LongestRun && i + count < pixels.Length && pixels[i + count] == pixel)
                    count++;
                room[at++] = (byte)(Again | count - 1);
                i += count - 1;
                continue;
            }
            var place = Place(pixel);
            if (seen[place] == pixel)
                room[at++] = (byte)(Known | place);
            else
                at += pixel >> 24 == last >> 24
                    ? PackColour(pixel, last, room[at..])
                    : PackAll(pixel, room[at..]);
            seen[place] = last = pixel;
        }
        return at;
    }

    static int PackColour(uint pixel, uint last, Span<byte> room)
    {
        var (blue, green, red) = (Step(pixel, last, 0), Step(pixel, last, 8), Step(pixel, last, 16));
        if (blue is >= -2 and < 2 && green is >= -2 and < 2 && red is >= -2 and < 2)
        {
            room[0] = (byte)(Near | blue + 2 << 4 | green + 2 << 2 | red + 2);
            return 1;
        }
        if (green is >= -32 and < 32 && blue - green is >= -8 and < 8 && red - green is >= -8 and < 8)
        {
            room[0] = (byte)(Brighter | green + 32);
            room[1] = (byte)(blue - green + 8 << 4 | red - green + 8);
            return 2;
        }
        (room[0], room[1], room[2], room[3]) = (Solid, (byte)pixel, (byte)(pixel >> 8), (byte)(pixel >> 16));
        return 4;
    }

    static int PackAll(uint pixel, Span<byte> room)
    {
        room[0] = Clear;
        BitConverter.TryWriteBytes(room[1..], pixel);
        return 5;
    }

    static int Step(uint pixel, uint last, int bits) => (sbyte)((pixel >> bits) - (last >> bits));

    static uint Shift(uint pixel, int blue, int green, int red) =>
        pixel & 0xff000000 | (byte)(pixel + blue) | (uint)(byte)((pixel >> 8) + green) << 8
        | (uint)(byte)((pixel >> 16) + red) << 16;

    static int Place(uint pixel) => (int)(pixel * 0x9e3779b1 >> 26);
}
