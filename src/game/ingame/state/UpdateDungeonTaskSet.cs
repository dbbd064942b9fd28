namespace OSTREL.InGame;

/// <summary>What a report of the run says has happened.</summary>
public enum UpdateDungeonTaskType
{
    UpdatePlayerLevel, UpdateActiveSkills, UpdatePartySlots, UpdateAdventurerStatuses, UpdateCurrentEnemyNum, UpdateMp,
    Leave, FINISH_TUTORIAL,
}

public static class UpdateDungeonTaskTypeExtensions
{
    public static string ToTaskString(this UpdateDungeonTaskType type) => type switch
    {
        UpdateDungeonTaskType.UpdatePlayerLevel => "update_player_level",
        UpdateDungeonTaskType.UpdateActiveSkills => "update_active_skills",
        UpdateDungeonTaskType.UpdatePartySlots => "update_party_slots",
        UpdateDungeonTaskType.UpdateAdventurerStatuses => "update_adventurer_statuses",
        UpdateDungeonTaskType.UpdateCurrentEnemyNum => "update_current_enemy_num",
        UpdateDungeonTaskType.UpdateMp => "update_mp",
        UpdateDungeonTaskType.Leave => "leave",
        UpdateDungeonTaskType.FINISH_TUTORIAL => "finish_tutorial",
        _ => throw new ArgumentException($"Invalid UpdateDungeonTaskType: {type}"),
    };
}

/// <summary>
/// What the next report will tell besides what differs in the run: that the player leaves, or has learned all there is.
/// </summary>
public sealed class UpdateDungeonTaskSet
{
    public List<UpdateDungeonTaskType> TaskList { get; } = [];

    public void Add(UpdateDungeonTaskType task) => TaskList.Add(task);

    public void RemoveTasks(int count) => TaskList.RemoveRange(0, Math.Clamp(count, 0, TaskList.Count));
}
