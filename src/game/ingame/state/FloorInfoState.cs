namespace OSTREL.InGame;

/// <summary>The floor of this run, how deep the guild has ever been, and how often it may still return.</summary>
public record struct FloorInfoState(
    uint FloorId, LargeNumber Floor, LargeNumber EndRoomTotal, LargeNumber DeepestPrestigeFloor,
    LargeNumber DeepestPrestigeRoom, LargeNumber DeepestReachFloor, LargeNumber DeepestReachRoom,
    int RecoverdPrestigeNum, int PrestigeNumMax, int PrestigeNum, int PrestigeRestoreNum,
    int MinimumPrestigeRoomNum) : IState
{
    /// <summary>Returns done where they are unlimited (-1), else returns left.</summary>
    public readonly (int Count, int Max) GetPrestigeRemainDetail() =>
        (PrestigeNumMax == -1 ? PrestigeNum : RecoverdPrestigeNum, PrestigeNumMax);

    public void UpdatePreStigeFloor(UserDungeonData dungeon)
    {
        Floor = dungeon.CurrentFloor;
        (DeepestPrestigeFloor, DeepestPrestigeRoom) = (dungeon.DeepestPrestigeFloor, dungeon.DeepestPrestigeRoom);
        (DeepestReachFloor, DeepestReachRoom) = (dungeon.DeepestReachFloor, dungeon.DeepestReachRoom);
        RecoverdPrestigeNum = dungeon.RecoveredPrestigeNum;
        PrestigeNumMax = MasterData.Dungeon.GetData(dungeon.DungeonId).PrestigeNumMax;
        (PrestigeNum, PrestigeRestoreNum) = (dungeon.PrestigeNum, dungeon.PrestigeRestoreNum);
        MinimumPrestigeRoomNum = dungeon.MinimamPrestigeSumOfRoomNum;
    }
}

/// <summary>The room of this run and its monsters.</summary>
public record struct RoomInfoState : IState
{
    public LargeNumber RoomIndexInFloor;
    public LargeNumber PrestigeRoom;
    public EntityId EnemyId;

    /// <summary>The ordinary monsters of the room; the one after them is the boss.</summary>
    public int MaxEnemyCount;

    /// <summary>The number of the monster that is being fought, from 1.</summary>
    public int NowEnemyCount;

    /// <summary>The same with the monsters of the practice after a lost boss. This is what the server hears.</summary>
    public int AllNowEnemyCount;

    /// <summary>
    /// The room fights ordinary monsters in place of its boss. The switch that the player sees follows by itself.
    /// </summary>
    public bool IsSwitchEnemy;

    public int LoopEnemyCount;
    public int LimitEnemyCount;

    /// <summary>False when the party has practised for so long that its monsters have nothing left.</summary>
    public readonly bool HasGold => AllNowEnemyCount <= LimitEnemyCount;

    public RoomInfoState(
        LargeNumber room, LargeNumber prestigeRoom, EntityId id, int maxEnemy, int nowEnemyCount, bool isSwitchEnemy,
        int loopEnemyCount, int limitEnemyCount)
    {
        (RoomIndexInFloor, PrestigeRoom, EnemyId, MaxEnemyCount) = (room, prestigeRoom, id, maxEnemy);
        (NowEnemyCount, AllNowEnemyCount) = (nowEnemyCount, nowEnemyCount + loopEnemyCount);
        (IsSwitchEnemy, LoopEnemyCount, LimitEnemyCount) = (isSwitchEnemy, loopEnemyCount, limitEnemyCount);
    }

    public void UpdatePreStigeRoom(UserDungeonData dungeon)
    {
        (IsSwitchEnemy, LoopEnemyCount) = (false, 0);
        NowEnemyCount = AllNowEnemyCount = Math.Max(dungeon.CurrentEnemyNum, 1);
        RoomIndexInFloor = dungeon.CurrentRoom;
    }
}
