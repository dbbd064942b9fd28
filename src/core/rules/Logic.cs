using OSTREL.Shared;

namespace OSTREL.InGame.ShareGameLogic;

/// <summary>The two curves that the whole dungeon rests on.</summary>
public static class Logic
{
    const double FirstHp = 17.5;

    /// <summary>
    /// An enemy has so many times the hit points of one in the room before: up to this room the first factor counts,
    /// deeper down the second.
    /// </summary>
    const int SteepRooms = 115;
    const double SteepGrowth = 1.39, GentleGrowth = 1.13;

    /// <summary>
    /// In so many rooms the hit points of bosses grow by this factor beside those of other enemies, up to the limit.
    /// </summary>
    const int RoomsForBossGrowth = 200;
    const double BossGrowth = 1.1, MostBossGrowth = 2.5;

    // Bosses come in rounds of seven rooms; the last one is the wall.
    static readonly double[] BossFactors = [8, 2, 2.5, 3, 3.5, 4, 5];

    /// <summary>The hit points of an enemy. calculateMonsterHP is the share that relics take off.</summary>
    public static LargeNumber EnemyHPCalculate(LargeNumber roomCount, bool isBoss, LargeNumber calculateMonsterHP)
    {
        var room = (double)roomCount;
        var growth = LargeNumber.Pow(SteepGrowth, Math.Min(room, SteepRooms))
            * LargeNumber.Pow(GentleGrowth, Math.Max(room - SteepRooms, 0));
        var hp = (LargeNumber.Floor(FirstHp * growth) + 1) * (1 - calculateMonsterHP);
        if (isBoss)
            hp *= BossFactors[(long)Math.Round(room) % BossFactors.Length]
                * Math.Min(MostBossGrowth, Math.Pow(BossGrowth, room / RoomsForBossGrowth));
        return LargeNumber.Max(LargeNumber.Ceiling(hp), 1);
    }

    /// <summary>The relic points that a return to town from this room brings, before relics raise them.</summary>
    public static LargeNumber PrestigeApReward(LargeNumber roomCount, int prestigeApConstant)
    {
        double room = (float)roomCount;
        var early = LargeNumber.Pow(1.21, Math.Pow(room, 0.48));
        var steady = (room - prestigeApConstant) * 0.5;
        var late = LargeNumber.Pow(1.002, Math.Pow(room, 1.005 * (5e-7 * room + 1)));
        return LargeNumber.Max(LargeNumber.Floor(early + steady + late), 0);
    }
}
