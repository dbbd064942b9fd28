using OSTREL.Films;

namespace OSTREL.InGame;

public enum RoomState { Maximum, Learned, Free, Locked }

/// <summary>
/// A room of the house, seen as in a doll's house: what it is, how well it is furnished, and what its next level costs.
/// </summary>
public sealed class SkillCell : Overlay
{
    /// <summary>How thick the ceiling above it is, which a ladder goes through.</summary>
    public const float Wall = 12;

    const float Corner = 10, LadderWidth = 58, High = 160, Foot = 116;

    /// <summary>One, two or three thirds of the house.</summary>
    static readonly View[] Views = [.. new[] { 378, 768, 1158 }.Select(width =>
        new View(new(0, 1.1f, 6), new(0, 1.1f, 0), 600, new(width / 2f, 46), width, (int)High))];

    /// <summary>From each of these levels on there is more to see in a room than before.</summary>
    static readonly int[] Deliveries = [2, 4, 6];

    readonly SkillBoardUI.Cell cell;
    Backcloth? room;

    public SkillCell(SkillBoardUI.Cell cell)
    {
        this.cell = cell;
        var isLocked = cell.State == RoomState.Locked;
        Children =
        [
            new Icon(cell.Icon, 76) { Right = 12, Top = 12, Opacity = isLocked ? 0.4f : 1 },
            new Column
            {
                Left = 0, Right = 0, Bottom = 0, Height = Foot,
                Padding = (20, 0, 20, 26), Gap = 0, Justify = Justify.End, Align = Align.Center,
                Children =
                [
                    new Label(cell.Name, TextStyle.Caption)
                    {
                        Colour = isLocked ? Skin.Mist : cell.State == RoomState.Free ? Skin.Text : Skin.White,
                        IsOutlined = cell.State is RoomState.Learned or RoomState.Maximum, Least = 28,
                    },
                    new Row
                    {
                        Gap = 10,
                        Children = [Level(cell), Price(cell), new Icon("lock", 46) { IsVisible = isLocked }],
                    },
                ],
            },
        ];
    }

    /// <summary>How far from the left a ladder leads to the room above; none while the room is locked.</summary>
    public float? Ladder { get; init; }

    protected override bool HasPicture => true;

    protected override void OnEnter()
    {
        base.OnEnter();
        room = RoomAt(cell.Furnished);
        room.Hang(this);
        if (cell.IsChosen)
            RoomAt(cell.Furnished + 1).Prepare(Screen!, isAhead: true);
    }

    /// <summary>One letter for each room of the house, and a number for what stands in it.</summary>
    Backcloth RoomAt(int level) => new(
        "house", $"{(char)('A' + cell.Id - 1)}{1 + Deliveries.Count(from => level >= from)}",
        Views.MinBy(view => Math.Abs(view.Width - Width))!);

    protected override void OnLeave()
    {
        room?.TakeDown();
        base.OnLeave();
    }

    static Row Level(SkillBoardUI.Cell cell) => new()
    {
        Height = 46, Padding = (18, 0), Ground = Skin.Plain(Skin.Ink, 23), IsVisible = cell.State != RoomState.Locked,
        Children =
        [
            new Label(cell.Level, TextStyle.Caption.Black) { Colour = cell.IsPlanned ? Skin.Brass : Skin.White },
        ],
    };

    static Row Price(SkillBoardUI.Cell cell) => new()
    {
        Height = 46, Padding = (8, 0, 18, 0), Gap = 4, IsVisible = cell.Price > 0,
        Ground = cell.IsPayable ? Skin.Ringed(Skin.Jade.Low, 23) : Skin.Plain(Skin.Off.Low, 23),
        Children =
        [
            new Icon("skill_point", 40) { Opacity = cell.IsPayable ? 1 : 0.6f },
            new Label($"{cell.Price}", TextStyle.Caption.Black) { Colour = Skin.White },
        ],
    };

    protected override void Paint(Painter painter)
    {
        var (high, low) = Floor(cell.State);
        painter.Canvas.Save();
        painter.ClipRound(Box, Corner);
        painter.Fill(Box, 0, low);
        // What is not furnished yet is only a sketch.
        room?.Draw(painter, SKRect.Create(Size.Width, High), cell.State switch
        {
            RoomState.Locked => 0.16f,
            RoomState.Free => 0.4f,
            _ => 1,
        });
        painter.Fade(Box with { Top = Size.Height - Foot }, 0, high, low);
        painter.Canvas.Restore();
        if (Ladder is { } ladder)
            DrawLadder(painter, ladder);
        if (!cell.IsChosen)
            return;
        painter.Ring(Box, Corner, 18, Skin.Ink);
        painter.Ring(Box, Corner, 12, Skin.Brass);
    }

    /// <summary>Down from the room above, through a gap in the ceiling.</summary>
    static void DrawLadder(Painter painter, float left)
    {
        var wood = new SKColor(0xFFD9A066);
        painter.Fill(SKRect.Create(left, -Wall - 1, LadderWidth, Wall + 3), 0, Skin.Ink);
        for (var y = 12; y < High - 24; y += 30)
            painter.Fill(SKRect.Create(left + 6, y, LadderWidth - 12, 8), 4, wood);
        foreach (var x in new[] { left + 4, left + LadderWidth - 14 })
        {
            painter.Fill(SKRect.Create(x - 2, -Wall, 14, High), 5, Skin.Ink);
            painter.Fill(SKRect.Create(x, -Wall, 10, High - 2), 4, wood);
        }
    }

    static (SKColor High, SKColor Low) Floor(RoomState state) => state switch
    {
        RoomState.Maximum => (Skin.Marigold.High, Skin.Marigold.Mid),
        RoomState.Learned => (Skin.Jade.High, Skin.Jade.Mid),
        RoomState.Free => (Skin.Paper, Skin.Paper2),
        _ => (Skin.Base, Skin.Base),
    };
}
