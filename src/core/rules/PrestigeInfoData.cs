using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.InGame.ShareGameLogic;
using OSTREL.Shared;

namespace OSTREL.InGame;

/// <summary>What a return to town brings. Room counts run through all floors.</summary>
public static class PrestigeInfoData
{
    const double ShareOfDeepestReturn = 0.95;

    public static readonly LargeNumber PRESTIGE_ROOM = FloorInfoData.RoomsPerFloor;

    public static LargeNumber GetPrestigeRoom(LargeNumber floor, LargeNumber room) =>
        FloorInfoData.CalculateCurrentRoom(LargeNumber.Truncate(floor), room);

    public static LargeNumber GetCalculate(LargeNumber roomCount) =>
        Logic.PrestigeApReward(roomCount, MasterData.GameIntSetting.GetDataByLabel("PRESTIGE_AP_CONSTANT"));

    public static (LargeNumber Floor, LargeNumber Room) CalculateStartFloorAndRoom(
        Rules rules, LargeNumber roomCount, uint elevatorKey) =>
        FloorInfoData.CalculateCurrentFloorRoom(rules.PrestigeStartRoom((int)roomCount, elevatorKey));

    /// <summary>
    /// From which room the next return is allowed. Who went home from where the run begins would be paid for nothing.
    /// </summary>
    public static int CalculateNextReturnRoom(int deepestReturn, int startRoom) =>
        Math.Max((int)(ShareOfDeepestReturn * deepestReturn), startRoom + 1);

    /// <summary>Keys up to a share of the rooms reached.</summary>
    public static uint CalculateKeyReward(uint currentKey, LargeNumber roomCount)
    {
        var settings = MasterData.GameFloatSetting;
        var share = MathF.Floor((float)roomCount * settings.GetDataByLabel("ELEVATOR_KEY_USER_LIMIT"));
        var cap = (uint)Math.Min(share, settings.GetDataByLabel("ELEVATOR_KEY_GLOBAL_LIMIT"));
        return cap < currentKey
            ? 0
            : Math.Min((uint)MasterData.GameIntSetting.GetDataByLabel("ELEVATOR_KEY_ADD"), cap - currentKey);
    }

    /// <summary>The room that is worth the next key. Nothing once the guild has all.</summary>
    public static LargeNumber? CalculateNextKeyReward(uint currentKey)
    {
        var settings = MasterData.GameFloatSetting;
        return currentKey < settings.GetDataByLabel("ELEVATOR_KEY_GLOBAL_LIMIT")
            ? Math.Ceiling((currentKey + 1) / settings.GetDataByLabel("ELEVATOR_KEY_USER_LIMIT"))
            : null;
    }

    public static int CalculateSkillPointRewardByRoomCount(LargeNumber roomCount) =>
        (int)((double)LargeNumber.Max(roomCount - 1, 1) / (double)PRESTIGE_ROOM);

    /// <summary>Skill points for the floors that no former return has counted.</summary>
    public static int CalculateSkillPointReward(LargeNumber roomCount, LargeNumber deepestCount)
    {
        var floors = CalculateSkillPointRewardByRoomCount(roomCount)
            - CalculateSkillPointRewardByRoomCount(deepestCount);
        return MasterData.GameIntSetting.GetDataByLabel("PRESTIGE_SP") * Math.Max(floors, 0);
    }

    /// <summary>The next room that is worth skill points.</summary>
    public static LargeNumber CalculateNextSkillPointReward(LargeNumber roomCount, LargeNumber deepestCount) =>
        PRESTIGE_ROOM * LargeNumber.Ceiling(LargeNumber.Max(roomCount, deepestCount) / PRESTIGE_ROOM) + 1;
}
