namespace OSTREL.InGame;

/// <summary>Everybody who went down, before the house. Whoever is proud hops.</summary>
sealed class GroupPhoto : Overlay
{
    public const int PersonWidth = 405, PersonHeight = 540;

    /// <summary>More stand in three rows, or they would tread on each other's feet.</summary>
    const int MostInTwoRows = 7;

    /// <summary>From the first to the last of the widest row.</summary>
    const float Row = 1040;

    const float Middle = 720, Widest = 360;

    /// <summary>Where the front row stands, and how far behind it the next one: faces must clear its hats.</summary>
    const float Front = 2060, Apart = 265;

    /// <summary>What each row is to the one before it. The way gets smaller sooner, but faces should be seen.</summary>
    const float Smaller = 0.88f, Narrower = 0.97f;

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
        var size = step / Widest;
        var foot = Front - Apart * size * row;
        var x = Middle + ((place - (rows[row] - 1) / 2f) * step + shift) * MathF.Pow(Narrower, row);
        size *= MathF.Pow(Smaller, row);
        var (width, height) = (PersonWidth * size, PersonHeight * size);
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

    /// <summary>
    /// How many stand in each, from the front. Of three, each has one more or less than the next: two more, and
    /// somebody would stand right behind somebody else.
    /// </summary>
    static int[] RowsOf(int people)
    {
        if (people <= MostInTwoRows)
            return [(people + 1) / 2, people / 2];
        var third = people / 3;
        return (people % 3) switch
        {
            0 => [third + 1, third, third - 1],
            1 => [third, third + 1, third],
            _ => [third + 1, third, third + 1],
        };
    }

    static readonly Ground Shadow = (painter, node) => painter.Oval(
        SKRect.Create(
            node.Size.Width * 0.2f, node.Size.Height * 0.886f, node.Size.Width * 0.6f, node.Size.Height * 0.08f),
        Skin.Ink.WithAlpha(100));
}
