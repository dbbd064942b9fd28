namespace OSTREL.InGame;

/// <summary>
/// The rooms of a floor, row by row: those behind the party, where it is, and where great bosses wait. Behind them the
/// floor as it looks.
/// </summary>
public sealed class FloorMap : Column
{
    const int Rooms = FloorInfoData.RoomsPerFloor, PerRow = 7;
    const float Cell = 104;

    readonly Picture picture = new() { Opacity = 0.55f };

    public FloorMap(uint design, LargeNumber floor, LargeNumber room)
    {
        (Padding, Gap, Align) = ((28, 24, 28, 28), 16, Align.Center);
        Ground = Skin.Ringed(Skin.Deep, 36, 6);
        var plan = new Overlay { Width = PerRow * Cell, Height = Rooms / PerRow * Cell, Children = [picture] };
        for (var number = 1; number <= Rooms; number++)
            plan.Add(Place(number, (int)room));
        Children =
        [
            new Label(Localizer.GetStringFormat("INGAME_StageInfoUI_FLOOR", floor, room), TextStyle.Strong)
            {
                IsOutlined = true,
            },
            plan,
        ];
        Frames.Current.Forget(async () => picture.Texture = await ScenePictures.Get($"Map_{design:000}"));
    }

    /// <summary>The way winds: to the right, down, and back to the left.</summary>
    static Overlay Place(int number, int here)
    {
        var (row, column) = ((number - 1) / PerRow, (number - 1) % PerRow);
        column = row % 2 == 0 ? column : PerRow - 1 - column;
        var isGreat = number % PerRow == 0;
        var size = number == here ? 84 : isGreat ? 68 : 44;
        var colour = number < here ? Skin.Brass2 : number == here ? Skin.Vermilion.Mid : Skin.Raise;
        return new()
        {
            Left = (column + 0.5f) * Cell - size / 2f, Top = (row + 0.5f) * Cell - size / 2f, Width = size,
            Height = size,
            Ground = Skin.Ringed(colour, size / 2f, 6),
            Children =
            [
                new Icon(number == here ? "tab_party" : "boss", size * 0.72f)
                {
                    Self = Align.Center, IsVisible = isGreat || number == here,
                },
            ],
        };
    }
}
