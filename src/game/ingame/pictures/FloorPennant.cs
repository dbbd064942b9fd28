namespace OSTREL.InGame;

/// <summary>Where the party stands. A press on it shows the map of the floor.</summary>
sealed class FloorPennant : Column
{
    static readonly Enamel Cloth = Skin.Petrol with { Mid = Skin.Raise };

    readonly Label floor = new("", TextStyle.Head) { IsOutlined = true, TextAlign = Align.Center, Least = 32 };
    readonly Label room = new("", TextStyle.Small.Bold) { IsOutlined = true, TextAlign = Align.Center, Least = 28 };

    /// <summary>On the left nothing stands beside it: on the right a great boss has his sign.</summary>
    readonly Icon record = new("record", 62) { Left = -18, Top = -18, IsVisible = false };
    FloorMap? map;
    StageLook shown;

    public FloorPennant()
    {
        (Left, Top, Width, Height, Padding) = (28, InGameLayout.InfoTop, 250, 170, (16, 16));
        (Name, Ground, OnClick) = ("Floor", Skin.Pennant(Cloth, 24), ShowMap);
        Children = [floor, room, record];
    }

    public void Show(StageLook look)
    {
        var isNewRoom = shown.Room != look.Room || shown.Floor != look.Floor;
        if (shown.IsEvent != look.IsEvent)
            Ground = Skin.Pennant(look.IsEvent ? Skin.Violet : Cloth, 24);
        shown = look;
        floor.Text = Localizer.GetStringFormat("INGAME_StageInfoUI_NEXTFLOOR", look.Floor);
        room.Text = Localizer.GetStringFormat("INGAME_StageInfoUI_ROOM", look.Room, FloorInfoData.ROOMS_PER_FLOOR);
        record.IsVisible = look.IsNewRecord;
        floor.Margin = (look.IsNewRecord ? 18 : 0, 0, 0, 0); // the medal hangs over the corner
        if (!isNewRoom)
            return;
        if (map?.Parent is not null)
            ShowMap();
        _ = this.Hop(12);
    }

    void ShowMap() => Screen?.ShowTooltip(this, map = new FloorMap(shown));
}
