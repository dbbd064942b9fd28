using System.Buffers;
using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// A picture in about a quarter of the room, and exactly the same when it is unpacked. Each pixel is told by the one
/// before it, by one like it that was seen lately, or by itself. That takes a fifth of a millisecond for a figure.
/// </summary>
sealed class PackedPainting
{
    /// <summary>The first two bits of a byte. What follows belongs to the word.</summary>
    const int Known = 0 << 6, Near = 1 << 6, Brighter = 2 << 6, Again = 3 << 6;

    /// <summary>Whole bytes, so <see cref="Again"/> never counts that far.</summary>
    const int Solid = 0xfe, Clear = 0xff, LongestRun = 62, MostForOne = 5;

    readonly long? place;
    readonly int length;

    /// <summary>Only if it could not be put into the file.</summary>
    readonly byte[]? data;

    public PackedPainting(Painting painting)
    {
        (Left, Top, Width, Height) = (painting.Left, painting.Top, painting.Width, painting.Height);
        // Most pictures need less than a byte for each pixel.
        var room = ArrayPool<byte>.Shared.Rent(Width * Height + MostForOne);
        length = Pack(painting.Pixels, ref room);
        place = PictureFile.Add(room.AsSpan(0, length));
        data = place is null ? room[..length] : null;
        ArrayPool<byte>.Shared.Return(room);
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

    /// <param name="room">For the pixels; it grows when it has to.</param>
    public Painting Unpack([NotNull] ref uint[]? room)
    {
        if (room is null || room.Length < Width * Height)
            room = new uint[Width * Height];
        var packed = data ?? ArrayPool<byte>.Shared.Rent(length);
        if (place is { } here)
            PictureFile.Read(here, packed.AsSpan(0, length));
        // Until here nobody else may get its place.
        GC.KeepAlive(this);
        Unpack(packed, room.AsSpan(0, Width * Height));
        if (packed != data)
            ArrayPool<byte>.Shared.Return(packed);
        return new(Left, Top, Width, Height, room);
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

    static int Pack(ReadOnlySpan<uint> pixels, ref byte[] room)
    {
        Span<uint> seen = stackalloc uint[64];
        var (at, last) = (0, 0u);
        for (var i = 0; i < pixels.Length; i++)
        {
            if (at + MostForOne > room.Length)
                Grow(ref room);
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
                    ? PackColour(pixel, last, room.AsSpan(at))
                    : PackAll(pixel, room.AsSpan(at));
            seen[place] = last = pixel;
        }
        return at;
    }

    static void Grow(ref byte[] room)
    {
        var larger = ArrayPool<byte>.Shared.Rent(2 * room.Length);
        room.CopyTo(larger, 0);
        ArrayPool<byte>.Shared.Return(room);
        room = larger;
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
