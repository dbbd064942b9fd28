using Memory = System.Runtime.InteropServices.NativeMemory;

namespace Engine;

/// <summary>
/// Room for many numbers, beside .NET. A painted room needs tens of megabytes for a moment. Here they go back to the
/// machine at once, while .NET would keep them as holes until it can halt the game and move everything together.
/// </summary>
sealed unsafe class Slate<T> : IDisposable where T : unmanaged
{
    T* first;
    int length;

    ~Slate() => Memory.Free(first);

    public ref T this[int place] => ref Whole[place];

    /// <summary>All of it, for loops that touch every number.</summary>
    public Span<T> Whole => new(first, length);

    /// <summary>Makes room for so many, all of them 0.</summary>
    public void Clear(int count)
    {
        if (!Reserve(count))
            AsSpan(0, count).Clear();
    }

    /// <summary>Makes room for so many. Returns whether it is new, and nothing but 0.</summary>
    public bool Reserve(int count)
    {
        if (count <= length)
            return false;
        Dispose();
        first = (T*)Memory.AllocZeroed((nuint)count, (nuint)sizeof(T));
        length = count;
        return true;
    }

    public Span<T> AsSpan(int start, int count) => Whole.Slice(start, count);

    /// <summary>Gives the memory back. The slate can be used again.</summary>
    public void Dispose()
    {
        Memory.Free(first);
        first = null;
        length = 0;
    }
}
