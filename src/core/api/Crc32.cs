/*
 * Folds bytes into a checksum through a table of 256 precomputed remainders.
 */
namespace OSTREL.Api;

/// <summary>The checksum of zlib and Ethernet.</summary>
public static class Crc32
{
    static readonly uint[] Table = [.. Enumerable.Range(0, 256).Select(index =>
    {
        var entry = (uint)index;
        for (var bit = 0; bit < 8; bit++)
            entry = (entry & 1) == 0 ? entry >> 1 : entry >> 1 ^ 0xEDB88320;
        return entry;
    })];

    public static uint Calculate(ReadOnlySpan<byte> bytes)
    {
        var sum = uint.MaxValue;
        // Shift binds tighter than XOR, so `sum >> 8` happens first.
        foreach (var value in bytes)
            sum = Table[(byte)(sum ^ value)] ^ sum >> 8;
        // Empty input gives 0.
        return ~sum;
    }
}
