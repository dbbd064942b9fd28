using Newtonsoft.Json;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>Who lives on a floor. The boss comes last.</summary>
public sealed record MonsterGroupData : DataBankItem
{
    [JsonProperty("floor_id")] public uint FloorId { get; init; }
    [JsonProperty("monster_list")] public Monsters[] Monsters { get; init; } = [];

    public uint GetBossID() => (Monsters is [.., { Type: "boss" } last] ? last : Monsters.FirstOrDefault(IsBoss))?.Id
        ?? throw new InvalidOperationException("Can't find boss type monster, please check master data.");

    /// <summary>Any but the last, which is the boss.</summary>
    public uint GetMonsterID() => Monsters[Dice.Below(Monsters.Length - 1)].Id;

    static bool IsBoss(Monsters monster) => monster.Type == "boss";
}

public sealed record Monsters
{
    [JsonProperty("id")] public uint Id { get; init; }
    [JsonProperty("type")] public string Type { get; init; } = "";
}

public sealed class MonsterGroupDataBank : DataBank<MonsterGroupData>
{
    /// <summary>
    /// Who lives on a floor. A great boss has a group of its own behind the others; where it is missing, the floor's
    /// ordinary boss has to do.
    /// </summary>
    public MonsterGroupData GetByFloor(uint floorId, bool isGreatBoss = false)
    {
        var groups = GetAll().Where(group => group.FloorId == floorId);
        return isGreatBoss ? groups.Last() : groups.First();
    }
}
