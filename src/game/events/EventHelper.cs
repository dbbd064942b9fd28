namespace OSTREL.InGame;

/// <summary>What events ask of the player at this moment.</summary>
public static class EventHelper
{
    public static IEnumerable<EventMissionGroupData> GetActiveMissionGroups(
        EventMissionGroupData.MissionTypeEnum type, uint dungeonId)
    {
        var now = GameTimer.Now;
        return MasterData.EventDatas.GetAll().Where(happening => happening.IsActive(now)).SelectMany(
            happening => MasterData.EventMissionGroupDatas.GetAll().Where(group => group.EventId == happening.Id
                && group.GetMissionTypeEnum == type && (group.DungeonId is null || group.DungeonId == dungeonId)));
    }

    public static bool ExistsActiveMission(
        EventMissionGroupData.MissionTypeEnum type, uint dungeonId, bool isTutorialCompleted) =>
        isTutorialCompleted && GetActiveMissionGroups(type, dungeonId).Any();
}
