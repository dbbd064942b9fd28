using OSTREL.Database.Master;
using OSTREL.Shared;
using static OSTREL.Common.SkillEffectType;

namespace OSTREL.Common;

// The way back to town and down again.
public static partial class LogicCalculations
{
    const int RoomsBetweenWalls = 7;

    /// <summary>The share that relics take off every enemy's hit points.</summary>
    public static LargeNumber CalculateMonsterHP(LargeNumber def) => RoundMultiplier(def + Relics(monster_hp, 0));

    public static LargeNumber CalculatePrestigeAP(LargeNumber def) => RoundMultiplier(def * Relics(prestige_ap, 1));

    /// <summary>The next run starts just behind a wall and short of the deepest room.</summary>
    public static int CalculatePrestigeStartRoom(int deepestRoom, uint elevatorKey)
    {
        var factor = MasterData.ReturnStageData.GetDataByRoomNum(deepestRoom)?.ReturnFactor ?? 0;
        var walls = (int)((factor * deepestRoom + elevatorKey) / RoomsBetweenWalls);
        return Math.Max((int)Math.Min(walls * RoomsBetweenWalls + 1, deepestRoom * 0.99f), 1);
    }
}
