using OSTREL.Common;
using OSTREL.InGame.ShareGameLogic;
using OSTREL.Shared;

namespace OSTREL.InGame;

public static class EnemyData
{
    /// <summary>An enemy's hit points with what the player's relics take off.</summary>
    public static LargeNumber EnemyHPCalculate(LargeNumber room, bool isBoss) =>
        Logic.EnemyHPCalculate(room, isBoss, LogicCalculations.CalculateMonsterHP(0));
}
