namespace OSTREL.InGame;

/// <summary>Everybody who went down, before the house. Whoever is proud hops.</summary>
sealed class GroupPhoto : Overlay
{
    public const int PersonWidth = 405, PersonHeight = 540;

    /// <summary>More stand in three rows, or they would tread on each other's feet.</summary>
    const int MostInTwoRows = 6;

    /// <summary>The width of the front row: as wide as the way is there.</summary>
    const float Row = 720;

    const float Middle = 720, Widest = 360, ClosestAtFullSize = 280, Horizon = 971;

    /// <summary>Where each row stands on the way, from the front. Whoever is shown smaller stands closer.</summary>
    static readonly float[] Feet = [2060, 1740, 1500];

    readonly List<Picture> people = [];
    int[] rows = RowsOf(6);

    public GroupPhoto() => IsInert = true;

    public void MakeRoom(int count) => rows = RowsOf(count);

    public void Join(SKImage image)
    {
        var (row, place) = (0, people.Count);
        while (row < rows.Length - 1 && place >= rows[row])
            place -= rows[row++];
        var step = MathF.Min(Widest, Row / Math.Max(rows.Max() - 1, 1));
        // Rows of the same length stand apart by half a step, so that each looks through a gap.
        var shift = rows[0] != rows[1] ? 0 : row % 2 == 0 ? step / 4 : -step / 4;
        var size = MathF.Min(1, step / ClosestAtFullSize);
        var foot = float.Lerp(Feet[0], Feet[row], size);
        var far = (foot - Horizon) / (Feet[0] - Horizon);
        var x = Middle + ((place - (rows[row] - 1) / 2f) * step + shift) * far;
        var (width, height) = (PersonWidth * size * far, PersonHeight * size * far);
        var person = new Picture { Width = width, Height = height, Texture = image };
        var spot = new Overlay
        {
            Left = x - width / 2, Top = foot - height, Width = width, Height = height,
            Ground = Shadow, Children = [person],
        };
        people.Add(person);
        // Behind everybody who stands further in front.
        Insert(Children.Count - rows.Take(row).Sum(), spot);
        person.Pop();
    }

    /// <param name="place">In the order in which they came. Who is not there yet misses it.</param>
    public void Hop(int place)
    {
        if (place < people.Count)
            people[place].Hop(60);
    }

    public void Cheer()
    {
        foreach (var (place, person) in people.Index())
            person.Play(new Timeline()
                .Call(0.08f * place, () => person.Hop(70))
                .Call(0.5f + 0.08f * place, () => person.Hop(40)));
    }

    /// <summary>How many stand in each, from the front. Of three, each looks through the gaps of the next.</summary>
    static int[] RowsOf(int people)
    {
        if (people <= MostInTwoRows)
            return [(people + 1) / 2, people / 2];
        var front = (people + 5) / 3;
        return [front, front - 1, people - 2 * front + 1];
    }

    static readonly Ground Shadow = (painter, node) => painter.Oval(
        SKRect.Create(
            node.Size.Width * 0.2f, node.Size.Height * 0.886f, node.Size.Width * 0.6f, node.Size.Height * 0.08f),
        Skin.Ink.WithAlpha(100));
}
