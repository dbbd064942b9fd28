using Loomwork;
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>What a room of a floor looks like, and who waits at its end.</summary>
public sealed record RoomsData : DataBankItem
{
    [JsonProperty("design")] public uint DesignId { get; init; }
    [JsonProperty("floor_id")] public uint FloorId { get; init; }
    [JsonProperty("room_num")] public uint RoomNum { get; init; }
    [JsonProperty("pattern")] public string Pattern { get; init; } = "";

    /// <summary>Who stands in for the floor's boss in this room, so that no joke is told forty times.</summary>
    [JsonProperty("boss_id")] public uint? BossId { get; init; }

    public string GetFloorName() => $"Stage_{DesignId:00}_";
}

public static class RoomsDataMasterDataHelper
{
    public static Maybe<RoomsData> GetRoomsDataByRoom(RoomsData[] roomMasterDatas, uint roomNum) =>
        Array.Find(roomMasterDatas, row => row.RoomNum == roomNum) is { } found ? found : default(Maybe<RoomsData>);
}

public sealed class RoomDataBank : DataBank<RoomsData>
{
    public RoomsData[] GetRoomsDataByFloorNum(uint floorNum) => [.. GetAll().Where(row => row.FloorId == floorNum)];
}
