using Newtonsoft.Json;

namespace OSTREL.Api;

/// <summary>The run as the game sees it: gold, levels and what has happened since the last report.</summary>
public sealed record UpdateDungeonRequest
{
    [JsonProperty("caller_Name")] public string CallerName { get; set; } = "";
    [JsonProperty("gold")] public string Gold { get; set; } = "0";
    [JsonProperty("mp")] public int Mp { get; set; }
    [JsonProperty("player_level")] public string PlayerLevel { get; set; } = "0";
    [JsonProperty("current_enemy_num")] public int CurrentEnemyNum { get; set; }
    [JsonProperty("user_dungeon_party_slots")] public PartySlot[] UserDungeonPartySlots { get; set; } = [];
    [JsonProperty("user_dungeon_active_skills")] public ActiveSkill[] UserDungeonActiveSkills { get; set; } = [];
    [JsonProperty("user_dungeon_adventurers")] public Adventurer[] Adventurers { get; set; } = [];
    [JsonProperty("tasks")] public string[] Tasks { get; set; } = [];

    /// <summary>The next lesson of the tutorial; 0 for none. The gold includes what earlier lessons paid.</summary>
    [JsonProperty("tutorial_id")] public uint TutorialId { get; set; }

    public sealed record PartySlot
    {
        [JsonProperty("id")] public ulong Id { get; set; }
        [JsonProperty("level")] public string Level { get; set; } = "0";
    }

    public sealed record ActiveSkill
    {
        [JsonProperty("active_skill_id")] public uint Id { get; set; }
        [JsonProperty("level")] public string Level { get; set; } = "0";
    }

    public sealed record Adventurer
    {
        [JsonProperty("id")] public uint Id { get; set; }
        [JsonProperty("adventurer_status_id")] public uint AdventurerStatusId { get; set; }
    }
}
