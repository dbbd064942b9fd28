using OSTREL.Common;
using OSTREL.Shared;

namespace OSTREL.InGame;

public static class EnemyData
{
    /// <summary>An enemy's hit points with what the player's relics take off.</summary>
    [Obsolete(HiddenState.Advice, DiagnosticId = HiddenState.Id)]
    public static LargeNumber EnemyHPCalculate(LargeNumber room, bool isBoss) =>
        LogicCalculations.Now.EnemyHp(room, isBoss);
}
