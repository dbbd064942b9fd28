using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.InGame;

/// <summary>Rooms are counted from 1 on through all floors.</summary>
public static class FloorInfoData
{
    public const int RoomsPerFloor = 49;

    public static readonly LargeNumber ROOMS_PER_FLOOR = RoomsPerFloor;

    public static int RoomsPerGreatBoss => MasterData.GameIntSetting.GetDataByLabel("DREAD_NEMESIS_PER_ROOM");

    /// <summary>Whether a great boss waits at the end of this room, counted in its floor or through all.</summary>
    public static bool HasGreatBoss(int room) => room % RoomsPerGreatBoss == 0;

    public static LargeNumber CalculateCurrentRoom(LargeNumber floor, LargeNumber roomIndexInFloor) =>
        (floor - 1) * ROOMS_PER_FLOOR + roomIndexInFloor;

    public static (LargeNumber Floor, LargeNumber Room) CalculateCurrentFloorRoom(LargeNumber roomCount)
    {
        var floor = LargeNumber.Floor((roomCount - 1) / ROOMS_PER_FLOOR + 1);
        return (floor, roomCount - (floor - 1) * ROOMS_PER_FLOOR);
    }
}
