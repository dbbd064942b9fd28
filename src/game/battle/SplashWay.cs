namespace OSTREL.InGame;

/// <summary>The enemies behind the one that was struck, one after the other and room after room.</summary>
/// <param name="taken">How many ordinary ones of each room fall without costing the strike any damage.</param>
struct SplashWay(Rules rules, FloorInfoState floor, RoomInfoState start, int taken)
{
    /// <summary>The party practises here, and no boss comes.</summary>
    readonly bool isLoop = start.IsSwitchEnemy;

    LargeNumber room = FloorInfoData.CalculateCurrentRoom(floor.Floor, start.RoomIndexInFloor);
    readonly LargeNumber deepest =
        FloorInfoData.CalculateCurrentRoom(floor.DeepestReachFloor, floor.DeepestReachRoom);

    int monsters = start.MaxEnemyCount;

    /// <summary>The number of the next enemy in his room. The boss has the one after the last.</summary>
    public int Next { get; private set; } = start.NowEnemyCount + 1;

    readonly bool IsBossNext => !isLoop && Next > monsters;

    /// <summary>The last boss of the dungeon is next, and nobody gets past him.</summary>
    public readonly bool IsAtEnd => IsBossNext && room + 1 > floor.EndRoomTotal;

    /// <summary>The boss of a room that the party has never got past does not fall in passing.</summary>
    public readonly bool IsGuardNext => IsBossNext && room >= deepest;

    public readonly LargeNumber NextHp => rules.EnemyHp(room, IsBossNext);

    /// <summary>Counts the one who was struck himself.</summary>
    public void Begin(ref SplashAttackState splash)
    {
        if (isLoop || Next <= monsters + 1)
            splash.KillEnemyAdd(room, 1);
        else
        {
            splash.IsFirstKillBoss = true;
            PassBoss(ref splash);
            monsters = rules.MaxEnemyCount(room, rules.MonstersPerStage(0));
        }
        if (taken < 1)
            return;
        splash.IsSplash = true;
        TakeAlong(ref splash);
    }

    public void Kill(ref SplashAttackState splash)
    {
        if (IsBossNext)
        {
            PassBoss(ref splash);
            TakeAlong(ref splash);
            return;
        }
        splash.KillEnemyAdd(room, 1);
        Next++;
    }

    void PassBoss(ref SplashAttackState splash)
    {
        splash.KillBoss.Add(room);
        room += 1;
        Next = 1;
    }

    /// <summary>A boss is never among them.</summary>
    void TakeAlong(ref SplashAttackState splash)
    {
        if (taken < 1)
            return;
        var count = isLoop ? taken : Math.Min(taken, monsters + 1 - Next);
        splash.KillEnemyAdd(room, count);
        Next += isLoop ? 0 : count;
    }
}
