using OSTREL.InGame;
using OSTREL.Shared;
using static OSTREL.Common.SkillEffectType;

namespace OSTREL.Common;

// The way back to town and down again.
public sealed partial record Rules
{
    const int RoomsBetweenWalls = 7;

    /// <summary>The share that relics take off every enemy's hit points.</summary>
    public LargeNumber MonsterHP(LargeNumber def) => RoundMultiplier(def + Relics(monster_hp, 0));

    public LargeNumber PrestigeAP(LargeNumber def) => RoundMultiplier(def * Relics(prestige_ap, 1));

    /// <summary>The next run starts just behind a wall and short of the deepest room.</summary>
    public int PrestigeStartRoom(int deepestRoom, uint elevatorKey)
    {
        var factor = Tables.ReturnStageData.GetDataByRoomNum(deepestRoom)?.ReturnFactor ?? 0;
        var walls = (int)((factor * deepestRoom + elevatorKey) / RoomsBetweenWalls);
        return Math.Max((int)Math.Min(walls * RoomsBetweenWalls + 1, deepestRoom * 0.99f), 1);
    }

    /// <summary>The relic points that a return to town brings.</summary>
    public LargeNumber ApReward(LargeNumber roomCount) =>
        LargeNumber.Max(LargeNumber.Floor(PrestigeInfoData.GetCalculate(roomCount) * PrestigeAP(1)), 1);
}
