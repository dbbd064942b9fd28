namespace OSTREL.InGame;

/// <summary>
/// The rooms of a floor, row by row: those behind the party, where it is, and where great bosses wait. Behind them the
/// place as it looks there.
/// </summary>
public sealed class FloorMap : Column
{
    const int Rooms = FloorInfoData.RoomsPerFloor, PerRow = 7;
    const float Cell = 104;

    readonly Picture picture = new() { Opacity = 0.55f };

    public FloorMap(StageLook look)
    {
        (Padding, Gap, Align) = ((28, 24, 28, 28), 16, Align.Center);
        Ground = Skin.Ringed(Skin.Deep, 36, 6);
        var plan = new Overlay { Width = PerRow * Cell, Height = Rooms / PerRow * Cell, Children = [picture] };
        for (var number = 1; number <= Rooms; number++)
            plan.Add(Place(number, (int)look.Room));
        Children =
        [
            new Label(Localizer.GetStringFormat("INGAME_StageInfoUI_FLOOR", look.Floor, look.Room), TextStyle.Strong)
            {
                IsOutlined = true,
            },
            new Label($"<icon record>{Localizer.GetString("INGAME_StageInfoUI_NEWMAXROOM")}", TextStyle.Small.Bold)
            {
                Colour = Skin.Brass, IsMarkup = true, IsVisible = look.IsNewRecord,
            },
            plan,
        ];
        if (look.Pattern.Length > 0)
            Frames.Current.Forget(async () =>
                picture.Texture = await ScenePictures.OfPlace(look.Design, look.Pattern));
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
