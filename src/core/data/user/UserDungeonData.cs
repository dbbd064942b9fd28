/*
 * Keeps the player's progress in each dungeon and finds the row of the main one. The bank treats
 * DungeonId as the key that matters: an update replaces the row of the same dungeon, and the main
 * dungeon is found by comparing DungeonId with the id from master data. Master data and the
 * player's rows must therefore both be loaded before GetMainDungeonData is called.
 */
using Newtonsoft.Json;
using OSTREL.Database.Master;

namespace OSTREL.Database;

/// <summary>How far the player is in one dungeon, and what he carries there.</summary>
public sealed record UserDungeonData : DataBankItem
{
    /// <summary>
    /// Points to the dungeon in master data, while the inherited Id belongs to the player's row.
    /// The bank's lookups go by this one.
    /// </summary>
    [JsonProperty("dungeon_id")] public uint DungeonId { get; init; }
    [JsonProperty("user_id")] public uint UserId { get; init; }
    /// <summary>
    /// Sent and kept as text, like PlayerLevel and Gold. Parse it before comparing or adding: as
    /// text, "9" comes after "10".
    /// </summary>
    [JsonProperty("ap")] public string Ap { get; init; } = "";
    [JsonProperty("mp")] public int Mp { get; init; }
    [JsonProperty("player_level")] public string PlayerLevel { get; init; } = "";
    [JsonProperty("skill_point")] public int SkillPoint { get; init; }
    [JsonProperty("elevator_key")] public uint ElevatorKey { get; init; }
    [JsonProperty("last_skill_point_get_place")] public int LastSkillPointGetPlace { get; init; }
    [JsonProperty("gold")] public string Gold { get; init; } = "";
    [JsonProperty("current_floor")] public int CurrentFloor { get; init; }
    [JsonProperty("current_room")] public int CurrentRoom { get; init; }
    [JsonProperty("deepest_prestige_floor")] public int DeepestPrestigeFloor { get; init; }
    [JsonProperty("deepest_prestige_room")] public int DeepestPrestigeRoom { get; init; }
    [JsonProperty("deepest_reach_floor")] public int DeepestReachFloor { get; init; }
    [JsonProperty("deepest_reach_room")] public int DeepestReachRoom { get; init; }
    [JsonProperty("reach_deepest_progress_at")] public DateTime ReachDeepestProgressAt { get; init; }
    [JsonProperty("current_enemy_num")] public int CurrentEnemyNum { get; init; }
    [JsonProperty("recovered_prestige_num")] public int RecoveredPrestigeNum { get; init; }
    [JsonProperty("appear_teleporter_in_current_room")] public bool AppearTeleporterInCurrentRoom { get; init; }
    [JsonProperty("mimic_open_num_in_term")] public int MimicOpenNumInTerm { get; init; }
    [JsonProperty("mimic_term_sum_of_room_num")] public int MimicTermSumOfRoomNum { get; init; }
    [JsonProperty("created_at")] public DateTime CreatedAt { get; init; }
    [JsonProperty("updated_at")] public DateTime UpdatedAt { get; init; }
    [JsonProperty("prestige_num")] public int PrestigeNum { get; init; }
    [JsonProperty("prestige_restore_num")] public int PrestigeRestoreNum { get; init; }
    [JsonProperty("minimum_prestige_sum_of_room_num")] public int MinimamPrestigeSumOfRoomNum { get; init; }
}

public sealed class UserDungeonDataBank : DataBank<UserDungeonData>
{
    /// <summary>Replaces the row of the same dungeon, whatever its id.</summary>
    public void UpdateData(UserDungeonData row) => ReplaceFirst(old => old.DungeonId == row.DungeonId, row);

    /// <summary>
    /// Expects the main dungeon's row to be present. First throws InvalidOperationException when
    /// there is none, for example right after PlayerData.AllClearData.
    /// </summary>
    public UserDungeonData GetMainDungeonData()
    {
        // Read once before the search, so that master data is not asked again for each row.
        var main = MasterData.Dungeon.GetMain().Id;
        return GetAll().First(row => row.DungeonId == main);
    }
}
