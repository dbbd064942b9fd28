namespace Engine;

/// <summary>
/// Where a sheet has anything at all. Most of what lies over the fight is empty, and to draw nothing costs as much as
/// to draw something.
/// </summary>
sealed unsafe class FilledCells(SKSizeI size)
{
    const int Cell = 32;

    readonly int columns = (size.Width + Cell - 1) / Cell;
    readonly bool[] isFilled = new bool[((size.Width + Cell - 1) / Cell) * ((size.Height + Cell - 1) / Cell)];

    /// <summary>Looks again at pixels that have changed.</summary>
    public void Look(SKRectI area, uint* pixels, int rowLength)
    {
        for (var row = area.Top / Cell; row * Cell < area.Bottom; row++)
            for (var column = area.Left / Cell; column * Cell < area.Right; column++)
                isFilled[row * columns + column] = HasAny(row * Cell, column * Cell, pixels, rowLength);
    }

    /// <summary>The filled parts of an area, each as wide as it goes.</summary>
    public IEnumerable<SKRectI> Within(SKRectI area)
    {
        for (var row = area.Top / Cell; row * Cell < area.Bottom; row++)
        {
            var first = -1;
            for (var column = area.Left / Cell; ; column++)
            {
                var isEnd = column * Cell >= area.Right;
                if (!isEnd && isFilled[row * columns + column])
                {
                    if (first < 0)
                        first = column;
                }
                else if (first >= 0)
                {
                    yield return SKRectI.Intersect(
                        area, new(first * Cell, row * Cell, column * Cell, (row + 1) * Cell));
                    first = -1;
                }
                if (isEnd)
                    break;
            }
        }
    }

    bool HasAny(int top, int left, uint* pixels, int rowLength)
    {
        var width = Math.Min(Cell, size.Width - left);
        for (var y = top; y < Math.Min(top + Cell, size.Height); y++)
            if (new ReadOnlySpan<uint>(pixels + (long)y * rowLength + left, width).ContainsAnyExcept(0u))
                return true;
        return false;
    }
}
