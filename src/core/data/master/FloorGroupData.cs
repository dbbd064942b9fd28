using Newtonsoft.Json;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>A place in the cycle of floors that a dungeon repeats.</summary>
public sealed record FloorGroupData : DataBankItem
{
    [JsonProperty("group_id")] public uint GroupId { get; init; }
    [JsonProperty("floor_id")] public uint FloorId { get; init; }
    [JsonProperty("order_num")] public int OrderNum { get; init; }
}

public sealed class FloorGroupDataBank : DataBank<FloorGroupData>
{
    /// <summary>The floor behind a floor number: the group's places 1 to n, then again from the first.</summary>
    public uint NextFloor(uint groupId, LargeNumber floor)
    {
        var cycle = GetAll().Where(row => row.GroupId == groupId).ToArray();
        var place = (int)floor;
        if (floor > cycle.Length && cycle.Length > 0)
            place = (place - 1) % cycle.Length + 1;
        return cycle.FirstOrDefault(row => row.OrderNum == place)?.FloorId
            ?? throw new InvalidOperationException("NextFloorId could not be found");
    }
}
