using static OSTREL.Database.Master.EventMissionGroupData;
using static OSTREL.InGame.InGameEventRunner;

namespace OSTREL.InGame;

/// <summary>A mission in its window, and what the player can have for it.</summary>
/// <param name="Group">0 for one of those for beginners.</param>
/// <param name="Claim">By this id the server knows the reward.</param>
/// <param name="RewardId">Of the item, the box or the permit.</param>
sealed record MissionRow(
    EventMissionCellUI.Look Look, uint Group, uint Claim, EventRewardType Reward, uint RewardId, uint Num)
{
    public bool IsReceivable => Look.State == EventMissionCellUI.State.Achieved;

    /// <summary>A step on the way to all the lights.</summary>
    public bool IsLight => Group != 0
        && MasterData.EventMissionGroupDatas.GetData(Group).GetMissionTypeEnum == MissionTypeEnum.Treasure;

    /// <summary>The event's missions, in the order of the tables.</summary>
    public static MissionRow[] Of(EventData happening, UserEventState known) =>
        EventLooks.KindOf(happening) == EventName.BeginnerMission
            ? [.. MasterData.BeginnerMissionDatas.GetAll().Where(row => row.EventId == happening.Id)
                .Select(mission => Of(mission, known.Beginners))]
            : [.. OfGroups(happening, known.Groups)];

    static IEnumerable<MissionRow> OfGroups(EventData happening, UserEventMissionGroup[] known) =>
        from mission in MasterData.EventMissionDatas.GetAll()
        let @group = MasterData.EventMissionGroupDatas.GetAll().FirstOrDefault(
            row => row.EventId == happening.Id && row.EventMissionBundleId == mission.EventMissionBundleId)
        where @group is not null
        select Of(mission, @group, known);

    static MissionRow Of(EventMissionData mission, EventMissionGroupData group, UserEventMissionGroup[] known)
    {
        var progress = Array.Find(known, row => row.EventMissionGroupId == group.Id)?.Progress ?? 0;
        var reward = MasterData.EventMissionRewardDatas.GetData(mission.EventMissionRewardId);
        var target = mission.AchievementCriteria;
        var isReceived = known.Any(row => row.ReceivedEventMissionRewardIds.Contains(reward.Id));
        var shown = Math.Min(progress, target);
        // As the sign in the dungeon counts them.
        var (floor, room) = FloorInfoData.CalculateCurrentFloorRoom(target);
        return new(
            new(
                Localizer.GetStringFormat(LabelOf(group.GetMissionTypeEnum), shown, target, floor, room), shown, target,
                reward.RewardIcon, EventDataHelper.RarityOf(reward.GetRewardType, reward.RewardId),
                EventDataHelper.CountOf(reward.Num),
                StateOf(progress >= target, isReceived), reward.ReceivableMission, HasHint: false),
            group.Id, reward.Id, reward.GetRewardType, reward.RewardId, reward.Num);
    }

    static MissionRow Of(BeginnerMissionData mission, UserBeginnerMission[] known)
    {
        var own = Array.Find(known, row => row.BeginnerMissionId == mission.Id);
        var isCleared = own?.Cleared ?? false;
        var (progress, target) = mission.GetCompletionEnum == BeginnerMissionData.CompletionEnum.ClearAll
            ? (known.Count(row => row.Cleared && row.BeginnerMissionId != mission.Id),
                MasterData.BeginnerMissionDatas.GetCount - 1)
            : (isCleared ? 1 : 0, 1);
        var num = (uint)(double)mission.RewardNum;
        return new(
            new(
                Localizer.GetStringFormat(mission.Text, Math.Min(progress, target), target), progress, target,
                mission.RewardIcon, EventDataHelper.RarityOf(mission.GetRewardType, mission.RewardId),
                EventDataHelper.CountOf(num),
                StateOf(isCleared, own?.Received ?? false), HasButton: true,
                MasterData.BeginnerMissionImageDatas.GetByGroupId(mission.ImageGroupId).Any()),
            Group: 0, mission.Id, mission.GetRewardType, mission.RewardId, num);
    }

    static EventMissionCellUI.State StateOf(bool isAchieved, bool isReceived) =>
        isReceived ? EventMissionCellUI.State.Received
        : isAchieved ? EventMissionCellUI.State.Achieved
        : EventMissionCellUI.State.Open;

    static string LabelOf(MissionTypeEnum kind) => kind switch
    {
        MissionTypeEnum.Floor => "EVENT_MISSION_TYPE_FLOOR",
        MissionTypeEnum.Prestige => "EVENT_MISSION_TYPE_PRESTIGE",
        MissionTypeEnum.Login => "EVENT_MISSION_TYPE_LOGIN",
        MissionTypeEnum.BossDefeat => "EVENT_MISSION_TYPE_BOSSDEFEAT",
        MissionTypeEnum.DeepestRoom => "EVENT_MISSION_TYPE_DEEPEST_ROOM",
        MissionTypeEnum.DungeonEffectAdventurerNum => "EVENT_MISSION_TYPE_DUNGEON_EFFECT_ADVENTURER_NUM",
        MissionTypeEnum.Treasure => "EVENT_MISSION_TYPE_TREASURE",
        _ => "",
    };
}
