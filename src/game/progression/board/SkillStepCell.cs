namespace OSTREL.InGame;

/// <summary>All rows of the board, with the lines between rooms that open each other.</summary>
public sealed class SkillStepCell : Overlay
{
    const float FirstMiddle = 136, RowHeight = 232, BannerHeight = 150, Radius = 76;

    /// <summary>The middles of the three columns, counted from the right.</summary>
    static readonly float[] Middles = [1010, 606, 202];

    readonly Emitter<uint> onSelected = new();
    IReadOnlyList<SkillBoardUI.Step> steps = [];
    float[] heights = [];

    /// <summary>With the id of the cell.</summary>
    public Listenable<uint> OnSelectedSkillCellEvent => onSelected;

    protected override bool HasPicture => true;

    public void Show(IReadOnlyList<SkillBoardUI.Step> board)
    {
        var before = steps.SelectMany(row => row.Cells).ToDictionary(cell => cell.Id);
        steps = board;
        heights = new float[board.Count];
        var y = FirstMiddle;
        for (var row = 0; row < board.Count; row++)
        {
            y += board[row].Lock.Length > 0 ? BannerHeight : 0;
            heights[row] = y;
            y += RowHeight;
        }
        Height = y - RowHeight + 160;
        Children =
        [
            .. board.Zip(heights)
                .SelectMany(row => row.First.Cells.Select(cell => NodeOf(cell, row.Second, row.First.Lock))),
            .. board.Zip(heights)
                .Where(row => row.First.Lock.Length > 0)
                .Select(row => Banner(row.First.Lock, row.Second)),
        ];
        Repaint();
        var places = board.Zip(heights).SelectMany(
            row => row.First.Cells.Select(cell => (cell, new SKPoint(Middles[cell.Column - 1], row.Second))));
        foreach (var (index, (cell, place)) in places.Index())
            if (before.TryGetValue(cell.Id, out var old))
                Celebrate(index, old, cell, place);
    }

    /// <summary>A room that has just been furnished, or that can be furnished from now on.</summary>
    void Celebrate(int index, SkillBoardUI.Cell old, SkillBoardUI.Cell now, SKPoint place)
    {
        var isBought = old.IsPlanned && !now.IsPlanned && old.Level == now.Level;
        if (!isBought && (old.State != NodeState.Locked || now.State == NodeState.Locked))
            return;
        // A purchase changes the board more than once. What stands there afterwards is the one to cheer for.
        Play(new Timeline().Call(0.1f, () =>
        {
            Children[index].Pop();
            if (isBought && !IsCalm)
                Add(new Burst(count: 10) { Left = place.X, Top = place.Y, Distance = 190 });
        }));
    }

    protected override void Paint(Painter painter)
    {
        for (var row = 1; row < steps.Count; row++)
            foreach (var cell in steps[row].Cells)
                if (cell.Above > 0 && steps[row - 1].Cells.Any(above => above.Column == cell.Above))
                    SkillNode.DrawLine(
                        painter, new(Middles[cell.Above - 1], heights[row - 1]),
                        new(Middles[cell.Column - 1], heights[row]),
                        isLearned: cell.State is NodeState.Learned or NodeState.Maximum);
    }

    SkillNode NodeOf(SkillBoardUI.Cell cell, float y, string closed) =>
        new(cell.Icon, cell.State, cell.Level)
        {
            Left = Middles[cell.Column - 1] - Radius, Top = y - Radius, IsChosen = cell.IsChosen,
            IsPlanned = cell.IsPlanned, Opacity = closed.Length > 0 ? 0.45f : 1, Name = $"Cell {cell.Id}",
            OnClick = () => onSelected.Emit(cell.Id),
        };

    static Row Banner(string text, float y) => new()
    {
        Left = 190, Right = 190, Top = y - Radius - 150, Height = 112, Gap = 16, Justify = Justify.Center,
        Ground = Skin.Ringed(Skin.Deep, 30, 6), IsInert = true,
        Children = [new Icon("lock", 66), new Label(text, TextStyle.Strong) { Colour = Skin.White }],
    };
}
