using Newtonsoft.Json;
using OSTREL.InGame;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>Who lives on a floor. The boss comes last.</summary>
public sealed record MonsterGroupData : DataBankItem
{
    /// <summary>So many kinds of monsters live in a room.</summary>
    const int AtOnce = 4;

    /// <summary>On average one enemy in so many is of a rare kind.</summary>
    const int BetweenRare = 30;

    [JsonProperty("floor_id")] public uint FloorId { get; init; }
    [JsonProperty("monster_list")] public Monsters[] Monsters { get; init; } = [];

    public uint GetBossID() => (Monsters is [.., { Type: "boss" } last] ? last : Monsters.FirstOrDefault(IsBoss))?.Id
        ?? throw new InvalidOperationException("Can't find boss type monster, please check master data.");

    /// <param name="room">The room's number on its floor. Few kinds live in it, and they change between rooms.</param>
    /// <param name="last">Who has just been there. Another one comes, where there is any.</param>
    public uint GetMonsterID(uint room, uint last = 0)
    {
        var rare = Monsters.Where(monster => monster.IsRare).ToArray();
        var candidates = rare.Length > 0 && Dice.Below(BetweenRare) == 0 ? rare : LivingIn(room).ToArray();
        if (Array.FindAll(candidates, monster => monster.Id != last) is { Length: > 0 } others)
            candidates = others;
        return candidates[Dice.Below(candidates.Length)].Id;
    }

    /// <summary>The kinds that live in a room. A new one takes the place of the one that came first.</summary>
    public IEnumerable<Monsters> LivingIn(uint room) =>
        Monsters.Where(monster => !monster.IsRare && !IsBoss(monster) && (monster.FromRoom ?? 1) <= room)
            .TakeLast(AtOnce);

    static bool IsBoss(Monsters monster) => monster.Type == "boss";
}

public sealed record Monsters
{
    [JsonProperty("id")] public uint Id { get; init; }
    [JsonProperty("type")] public string Type { get; init; } = "";

    /// <summary>The first room of the floor in which the monster appears.</summary>
    [JsonProperty("from_room")] public uint? FromRoom { get; init; }

    [JsonIgnore] public bool IsRare => Type == "rare";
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

    public uint BossOf(RoomsData room) =>
        room.BossId ?? GetByFloor(room.FloorId, FloorInfoData.HasGreatBoss((int)room.RoomNum)).GetBossID();
}
