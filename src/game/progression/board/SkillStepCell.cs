namespace OSTREL.InGame;

/// <summary>
/// The plan of the house. Each row is as wide as the house: a room reaches to the left as far as the next one, and a
/// ladder leads to the room that has to be furnished before.
/// </summary>
public sealed class SkillStepCell : Overlay
{
    const float Edge = 18, Third = 390, RoomHeight = 264, Wall = SkillCell.Wall, CorridorHeight = 84;

    static readonly SKColor Chalk = new(0xFFCFE6EA);

    readonly Emitter<uint> onSelected = new();
    IReadOnlyList<Room> rooms = [];
    float foot;

    readonly record struct Room(SkillBoardUI.Cell Cell, SKRect Area, SKRect? Above);

    /// <summary>The id of the room that was pressed.</summary>
    public Listenable<uint> OnSelectedSkillCellEvent => onSelected;

    protected override bool HasPicture => true;

    public void Show(IReadOnlyList<SkillBoardUI.Step> board)
    {
        var before = rooms.ToDictionary(room => room.Cell.Id, room => room.Cell);
        var corridors = new List<Node>();
        var (all, above, top) = (new List<Room>(), new List<Room>(), Edge + Wall);
        foreach (var step in board)
        {
            if (step.Lock.Length > 0)
            {
                corridors.Add(Corridor(step.Lock, top));
                top += CorridorHeight + Wall;
            }
            above = [.. step.Cells.Select((cell, place) => new Room(
                cell, AreaOf(step.Cells, place, top),
                above.Where(room => room.Cell.Column == cell.Above).Select(room => (SKRect?)room.Area)
                    .FirstOrDefault()))];
            all.AddRange(above);
            top += RoomHeight + Wall;
        }
        (rooms, foot, Height) = (all, top, top + Edge);
        Children = [.. rooms.Select(ViewOf), .. corridors];
        Repaint();
        foreach (var (index, room) in rooms.Index())
            if (before.TryGetValue(room.Cell.Id, out var old))
                Celebrate(index, old, room);
    }

    public Node? Chosen => rooms.Index().Where(room => room.Item.Cell.IsChosen)
        .Select(room => Children[room.Index]).FirstOrDefault();

    /// <summary>Column 1 is at the right. Nothing stays empty.</summary>
    static SKRect AreaOf(IReadOnlyList<SkillBoardUI.Cell> row, int place, float top) => new(
        Edge + Wall + (place + 1 < row.Count ? 4 - row[place + 1].Column : 0) * Third,
        top, Edge + (place > 0 ? 4 - row[place].Column : 3) * Third, top + RoomHeight);

    /// <summary>A room that has just been furnished, or that can be furnished from now on.</summary>
    void Celebrate(int index, SkillBoardUI.Cell old, Room room)
    {
        var now = room.Cell;
        var isBought = old.IsPlanned && !now.IsPlanned && old.Level == now.Level;
        if (!isBought && (old.State != RoomState.Locked || now.State == RoomState.Locked))
            return;
        // A purchase changes the board more than once. What stands there afterwards is the one to cheer for.
        Play(new Timeline().Call(0.1f, () =>
        {
            Children[index].Pop();
            if (isBought && !IsCalm)
                Add(new Burst(count: 10) { Left = room.Area.MidX, Top = room.Area.MidY, Distance = 190 });
        }));
    }

    SkillCell ViewOf(Room room) => new(room.Cell)
    {
        Ladder = room.Above is { } above && room.Cell.State != RoomState.Locked
            ? Math.Max(above.Left - room.Area.Left, 0) + 28
            : null,
        Left = room.Area.Left, Top = room.Area.Top, Width = room.Area.Width, Height = room.Area.Height,
        Name = $"Cell {room.Cell.Id}", OnClick = () => onSelected.Emit(room.Cell.Id),
    };

    static Row Corridor(string text, float top) => new()
    {
        Left = Edge + Wall, Top = top, Width = 3 * Third - Wall, Height = CorridorHeight, Gap = 16,
        Justify = Justify.Center, Ground = Skin.Plain(Skin.Deep, 12), IsInert = true,
        Children = [new Icon("lock", 56), new Label(text, TextStyle.Strong) { Colour = Skin.White }],
    };

    protected override void Paint(Painter painter) =>
        painter.Fill(new(Edge, Edge, Edge + 3 * Third + Wall, foot), 24, Chalk);
}
