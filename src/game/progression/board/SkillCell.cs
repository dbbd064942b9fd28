namespace OSTREL.InGame;

public enum RoomState { Maximum, Learned, Free, Locked }

/// <summary>A room on the plan: what it is, how well it is furnished, and what its next level costs.</summary>
public sealed class SkillCell : Overlay
{
    /// <summary>How thick the wall above it is, which a door goes through.</summary>
    public const float Wall = 12;

    const float Corner = 10, DoorWidth = 76;

    public SkillCell(SkillBoardUI.Cell cell)
    {
        Ground = (painter, node) => PaintRoom(painter, node, cell);
        var isLocked = cell.State == RoomState.Locked;
        Children =
        [
            new Column
            {
                Padding = (20, 0), Gap = 6, Justify = Justify.Center, Align = Align.Center,
                Children =
                [
                    new Icon(cell.Icon, 100) { Opacity = isLocked ? 0.4f : 1 },
                    new Label(cell.Name, TextStyle.Caption)
                    {
                        Colour = isLocked ? Skin.Mist : cell.State == RoomState.Free ? Skin.Text : Skin.White,
                        IsOutlined = cell.State is RoomState.Learned or RoomState.Maximum, Least = 28,
                    },
                    new Row
                    {
                        Gap = 10,
                        Children = [Level(cell), Price(cell), new Icon("lock", 50) { IsVisible = isLocked }],
                    },
                ],
            },
        ];
    }

    /// <summary>How far from the left a door leads to the room above; none while the room is locked.</summary>
    public float? Door { get; init; }

    static Row Level(SkillBoardUI.Cell cell) => new()
    {
        Height = 50, Padding = (18, 0), Ground = Skin.Plain(Skin.Ink, 25), IsVisible = cell.State != RoomState.Locked,
        Children =
        [
            new Label(cell.Level, TextStyle.Caption.Black) { Colour = cell.IsPlanned ? Skin.Brass : Skin.White },
        ],
    };

    static Row Price(SkillBoardUI.Cell cell) => new()
    {
        Height = 50, Padding = (8, 0, 18, 0), Gap = 4, IsVisible = cell.Price > 0,
        Ground = cell.IsPayable ? Skin.Ringed(Skin.Jade.Low, 25) : Skin.Plain(Skin.Off.Low, 25),
        Children =
        [
            new Icon("skill_point", 40) { Opacity = cell.IsPayable ? 1 : 0.6f },
            new Label($"{cell.Price}", TextStyle.Caption.Black) { Colour = Skin.White },
        ],
    };

    void PaintRoom(Painter painter, Node node, SkillBoardUI.Cell cell)
    {
        var (high, low) = Floor(cell.State);
        painter.Fade(node.Box, Corner, high, low);
        if (Door is { } door)
            DrawDoor(painter, door, high);
        if (!cell.IsChosen)
            return;
        painter.Ring(node.Box, Corner, 18, Skin.Ink);
        painter.Ring(node.Box, Corner, 12, Skin.Brass);
    }

    /// <summary>As on any plan: a gap in the wall, the open leaf, and the way that it swings.</summary>
    static void DrawDoor(Painter painter, float left, SKColor floor)
    {
        painter.Fill(new(left, -Wall - 1, left + DoorWidth, 2), 0, floor);
        painter.Fill(new(left - 3, -Wall / 2, left + 3, DoorWidth), 3, Skin.Ink);
        painter.Curve(
            new(left - DoorWidth, -DoorWidth, left + DoorWidth, DoorWidth), 0, 90, Skin.Ink.WithAlpha(90), 4);
    }

    static (SKColor High, SKColor Low) Floor(RoomState state) => state switch
    {
        RoomState.Maximum => (Skin.Marigold.High, Skin.Marigold.Mid),
        RoomState.Learned => (Skin.Jade.High, Skin.Jade.Mid),
        RoomState.Free => (Skin.Paper, Skin.Paper2),
        _ => (Skin.Base, Skin.Base),
    };
}
