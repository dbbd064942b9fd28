using static OSTREL.Database.Master.EventMissionGroupData;

namespace OSTREL.InGame;

/// <summary>What cannot be done any more before the week ends. Nobody shall be asked for it.</summary>
static class LastDays
{
    /// <summary>
    /// Who comes on Saturday cannot play on three days of the week. Nor does a newcomer beat more bosses a day than the
    /// daily missions ask for.
    /// </summary>
    public static bool AreTooFewFor(MissionRow row, bool isNewcomer)
    {
        if (row is not { Group: > 0, Look: { State: EventMissionCellUI.State.Open } look })
            return false;
        var group = MasterData.EventMissionGroupDatas.GetData(row.Group);
        if (Periods.EndOf(group, GameTimer.Now) is not { } end)
            return false;
        var days = (end - GameTimer.Now).Days;
        return look.Target - look.Progress > group.GetMissionTypeEnum switch
        {
            MissionTypeEnum.Login => days,
            MissionTypeEnum.BossDefeat when isNewcomer => (days + 1) * BossesADay,
            _ => int.MaxValue,
        };
    }

    static int BossesADay => (
        from mission in MasterData.EventMissionDatas.GetAll()
        join @group in MasterData.EventMissionGroupDatas.GetAll()
            on mission.EventMissionBundleId equals @group.EventMissionBundleId
        where @group is { GetResetTypeEnum: ResetTypeEnum.Daily, GetMissionTypeEnum: MissionTypeEnum.BossDefeat }
        select mission.AchievementCriteria).Max();
}
