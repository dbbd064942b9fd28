namespace OSTREL.InGame;

public sealed partial class InGamePrestigeRunner
{
    /// <summary>What a return to town would bring, by the formulas that the server pays by.</summary>
    /// <param name="deepestRoomCount">The deepest room of an earlier return.</param>
    public static string GetPrestigeRewardNumFromType(
        Rules rules, PrestigeRewardType prestigeRewardType, uint elevatorKey, LargeNumber roomCount,
        LargeNumber deepestRoomCount, LargeNumber deepestReachRoomCount, bool isTokenEventDungeon) =>
        prestigeRewardType switch
        {
            PrestigeRewardType.AP => $"+{LargeNumberExtra.ScientificNotation(rules.ApReward(roomCount), 0)}",
            PrestigeRewardType.BC => UtRange(roomCount, deepestRoomCount, isTokenEventDungeon),
            PrestigeRewardType.ElevatorKey =>
                $"+{PrestigeInfoData.CalculateKeyReward(elevatorKey, deepestReachRoomCount)}",
            PrestigeRewardType.SkillPoint =>
                $"+{PrestigeInfoData.CalculateSkillPointReward(roomCount, deepestRoomCount)}",
            _ => "",
        };

    /// <param name="luck">The setting at one end of what the server may draw.</param>
    internal static LargeNumber UtAt(
        string luck, LargeNumber roomCount, LargeNumber deepestRoomCount, bool isTokenEventDungeon) =>
        PlayerInfoUIRunner.UtTokenRewardNum(
            roomCount, deepestRoomCount, MasterData.GameFloatSetting.GetDataByLabel(luck),
            PlayerInfoUIRunner.GetGenesisUT(), isTokenEventDungeon);

    static string UtRange(LargeNumber roomCount, LargeNumber deepestRoomCount, bool isTokenEventDungeon)
    {
        var low = UtAt("RETURN_UT_RAND_MIN", roomCount, deepestRoomCount, isTokenEventDungeon);
        var high = UtAt("RETURN_UT_RAND_MAX", roomCount, deepestRoomCount, isTokenEventDungeon);
        var (least, most) = (
            LargeNumberExtra.FixPrestigeGetTokenValue(low), LargeNumberExtra.FixPrestigeGetTokenValue(high));
        return low <= 0 ? "+0"
            : low == high ? $"+{least}"
            : Localizer.GetStringFormat("INGAME_PopupPrestigeDetailUI_TO", least, most);
    }
}
