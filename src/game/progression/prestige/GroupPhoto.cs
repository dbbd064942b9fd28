namespace OSTREL.InGame;

/// <summary>The party before its house, in two rows. Whoever is proud hops.</summary>
sealed class GroupPhoto : Overlay
{
    public const int PersonWidth = 405, PersonHeight = 540;

    /// <summary>More would stand on each other's feet.</summary>
    public const int Most = 8;

    const float Middle = 720, Widest = 420, Row = 970, FrontFoot = 2060, BackFoot = 1780;

    readonly List<Picture> people = [];
    int all = 6;

    public GroupPhoto() => IsInert = true;

    public void MakeRoom(int count) => all = Math.Max(count, 1);

    public void Join(SKImage image)
    {
        var front = (all + 1) / 2;
        var (place, isFront) = (people.Count < front ? people.Count : people.Count - front, people.Count < front);
        var step = MathF.Min(Widest, Row / Math.Max(front - 1, 1));
        // Two rows of the same length stand apart by a third of a step, so that nobody hides anybody.
        var shift = all % 2 == 1 ? 0 : isFront ? step / 6 : -step / 6;
        var x = Middle + (place - ((isFront ? front : all - front) - 1) / 2f) * step + shift;
        var person = new Picture { Width = PersonWidth, Height = PersonHeight, Texture = image };
        var spot = new Overlay
        {
            Left = x - PersonWidth / 2f, Top = (isFront ? FrontFoot : BackFoot) - PersonHeight, Width = PersonWidth,
            Height = PersonHeight, Ground = Shadow, Children = [person],
        };
        people.Add(person);
        Insert(isFront ? Children.Count : 0, spot);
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

    static readonly Ground Shadow = (painter, node) => painter.Oval(
        SKRect.Create(
            node.Size.Width * 0.2f, node.Size.Height * 0.886f, node.Size.Width * 0.6f, node.Size.Height * 0.08f),
        Skin.Ink.WithAlpha(100));
}
