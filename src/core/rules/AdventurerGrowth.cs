using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What training has made of an adventurer's values. Without a row for the step nothing has grown.</summary>
public static class AdventurerGrowth
{
    public static LargeNumber DpsOf(UserAdventurerData adventurer) => CalcCharacterDps(
        adventurer.Adventurer!.Rarity, adventurer.ProficiencyNum, adventurer.Adventurer.Dps);

    public static LargeNumber CalcCharacterDps(string rarity, int level, LargeNumber BaseDps) =>
        BaseDps * (Find(rarity, level)?.GrowthDPS ?? 1);

    public static float CalcCharacterUtRate(string rarity, int level, bool useTokenEventCoefficient) =>
        (Find(rarity, level)?.PrestigeUtRate ?? 0) * (useTokenEventCoefficient && rarity != "genesis"
            ? MasterData.GameFloatSetting.GetDataByLabel("TOKEN_EVENT_PRESTIGE_UT_NUM_COEFFICIENT")
            : 1);

    public static float CalcCharacterApBoostRate(string rarity, int level, float baseBoostRate) =>
        baseBoostRate * (Find(rarity, level)?.GrowthLegacy.AP ?? 1);

    public static float CalcCharacterGoldBoostRate(string rarity, int level, float baseBoostRate) =>
        baseBoostRate * (Find(rarity, level)?.GrowthLegacy.Gold ?? 1);

    public static float CalcCharacterDamageBoostRate(string rarity, int level, float baseBoostRate) =>
        baseBoostRate * (Find(rarity, level)?.GrowthLegacy.Damage ?? 1);

    public static float CalcCharacterSplashBoostRate(string rarity, int level, float baseBoostRate) =>
        baseBoostRate * (Find(rarity, level)?.GrowthLegacy.Splash ?? 1);

    public static float CalcCharacterSkillBoostRate(string rarity, int level, float baseBoostRate) =>
        baseBoostRate * (Find(rarity, level)?.GrowthLegacy.Skill ?? 1);

    public static float CalcCharacterPorterBoostRate(string rarity, int level, float baseBoostRate) =>
        baseBoostRate * (Find(rarity, level)?.GrowthLegacy.Porter ?? 1);

    public static double CalcCharacterSkillRate(string rarity, int level, double baseRate, uint id) =>
        baseRate * (1 + (Find(rarity, level)?.GetGrowthSkill(id).GrowthSkill ?? 0));

    static AdventurerProficiencyData? Find(string rarity, int level) =>
        MasterData.AdventurerProficiency.FindByRarityAndProficiency(rarity, level);
}
