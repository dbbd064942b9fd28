using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

static class HousePictures
{
    /// <summary>The whole house four times, from its first furniture to its last.</summary>
    [Picture("house-rooms", 2256, 4872)]
    static Node Rooms() => new Row { Children = [.. new[] { 1, 2, 4, 7 }.Select(HouseAt)] };

    static SkillStepCell HouseAt(int level)
    {
        var house = new SkillStepCell { Width = 1218 };
        house.Show(
        [
            .. Json.ReadContent<SkillBoardData[]>("master/skillboards.json").GroupBy(room => room.Row).Select(row =>
                new SkillBoardUI.Step("", [.. row.Select(room => new SkillBoardUI.Cell(
                    room.Id, room.IconName, Localizer.GetString(room.Name), room.Column, room.ConditionPrevColumn,
                    RoomState.Learned, level, $"{level}", 0, IsPayable: false, IsPlanned: false, IsChosen: false))])),
        ]);
        return house;
    }
}
