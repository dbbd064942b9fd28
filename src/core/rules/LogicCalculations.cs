using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>
/// The formulas of <see cref="Rules"/> for the run on the screen, under their old names. New code is given its Rules.
/// </summary>
[Obsolete(HiddenState.Advice, DiagnosticId = HiddenState.Id)]
public static class LogicCalculations
{
    public const int MpPerSkill = Rules.MpPerSkill;

    public static Rules Now
    {
        get => GameContext.Current.GetOrAdd<Rules>();
        set => GameContext.Current.Set(value);
    }

    public static LargeNumber RoundMultiplier(LargeNumber value) => Rules.RoundMultiplier(value);
    public static double ConvertWeightToPercent(double weight, double maxWeight) =>
        Rules.ConvertWeightToPercent(weight, maxWeight);

    public static LargeNumber CalculateAllDamage() => Now.AllDamage();
    public static LargeNumber CalculateAllLegacyItemDamage(LargeNumber def) => Now.AllLegacyItemDamage(def);
    public static LargeNumber CalculateDamagePerOwnedLegacy(LargeNumber def) => Now.DamagePerOwnedLegacy(def);
    public static LargeNumber CalculateAllLegacyDamageEffect(LargeNumber def) => Now.AllLegacyDamageEffect(def);
    public static LargeNumber CalculateAllAdventureDamage() => Now.AllAdventureDamage();
    public static LargeNumber CalculateTapDamageFromAdventurer() => Now.TapDamageFromAdventurer();
    public static LargeNumber CalculateTapDamageParameter() => Now.TapDamageParameter();
    public static LargeNumber CalculateTapBonus(LargeNumber currentLevel) => Now.TapBonus(currentLevel);
    public static LargeNumber CalculatePlayerDamage(LargeNumber currentLevel, LargeNumber tapBonus) =>
        Now.PlayerDamage(currentLevel, tapBonus);
    public static LargeNumber CalculateTotalTapDamage(
        LargeNumber currentLevel, LargeNumber partyDamage, bool ceiling) =>
        Now.TotalTapDamage(currentLevel, partyDamage, ceiling);
    public static LargeNumber CalculateMirrorBladeDamage(
        LargeNumber currentLevel, LargeNumber partyDamage, LargeNumber calculateMirrorBladeEffect) =>
        Now.MirrorBladeDamage(currentLevel, partyDamage, calculateMirrorBladeEffect);
    public static LargeNumber CalculateAdvDamage(LargeNumber advDps, float advBaseInterval) =>
        Rules.AdvDamage(advDps, advBaseInterval);
    public static LargeNumber CalculateAdvDamageWithMultiplier(
        LargeNumber advDps, float advBaseInterval, AdventurerDamageMultiplierParameter multiplierParameter) =>
        Now.AdvDamageWithMultiplier(advDps, advBaseInterval, multiplierParameter);
    public static LargeNumber CalculateGoodDamage() => Now.GoodDamage();
    public static LargeNumber CalculateNeutralDamage() => Now.NeutralDamage();
    public static LargeNumber CalculateEvilDamage() => Now.EvilDamage();
    public static LargeNumber CalculateVanDamage() => Now.VanDamage();
    public static LargeNumber CalculateRearDamage() => Now.RearDamage();
    public static LargeNumber CalculateRaceDamage(LargeNumber def, AdventurerType.Race race) =>
        Now.RaceDamage(def, race);
    public static LargeNumber CalculateJobDamage(LargeNumber def, AdventurerType.Job job) => Now.JobDamage(def, job);
    public static LargeNumber CalculateJobDamageByAttackType(LargeNumber def, AdventurerType.AttackType type) =>
        Now.JobDamageByAttackType(def, type);
    public static LargeNumber CalculateAligmentDps(string aligment, LargeNumber dps) => Now.AligmentDps(aligment, dps);
    public static LargeNumber CalculateBashDamage() => Now.BashDamage();
    public static LargeNumber CalculateCriticalDamage(LargeNumber attack) => Now.CriticalDamage(attack);
    public static LargeNumber CalculateNemesisDamage(LargeNumber def) => Now.NemesisDamage(def);
    public static LargeNumber CalculateMonsterDamage(LargeNumber def) => Now.MonsterDamage(def);
    public static LargeNumber CalculateSplashDamage(LargeNumber def) => Now.SplashDamage(def);
    public static LargeNumber CalculateAutoAttackDamage(LargeNumber advDamage, LargeNumber slotDamage, bool ceiling) =>
        Now.AutoAttackDamage(advDamage, slotDamage, ceiling);
    public static LargeNumber CalculateSlotDPS(
        LargeNumber purchaseCost, LargeNumber slotLevel, int slotUnlockOrder, LargeNumber dpsMultiplier) =>
        Now.SlotDPS(purchaseCost, slotLevel, slotUnlockOrder, dpsMultiplier);
    public static LargeNumber CalculateSlotDamage(
        LargeNumber slotDps, int slotUnlockOrder, int maxCurrentPartySlotOrder) =>
        Now.SlotDamage(slotDps, slotUnlockOrder, maxCurrentPartySlotOrder);
    public static LargeNumber CalculateAdventurerDpsAdditive(uint dungeonId, AdventurerData adventurerData) =>
        Now.AdventurerDpsAdditive(dungeonId, adventurerData);
    public static LargeNumber CalculateAdventurerDungeonEffectDpsAdditive(
        uint groupId, AdventurerData adventurerData, LargeNumber defaultValue) =>
        Now.AdventurerDungeonEffectDpsAdditive(groupId, adventurerData, defaultValue);

    public static LargeNumber CalculateAllGold() => Now.AllGold();
    public static LargeNumber CalculateNemesisGold(LargeNumber def) => Now.NemesisGold(def);
    public static LargeNumber CalculateJackpotGold() => Now.JackpotGold();
    public static LargeNumber CalculateMimicGold() => Now.MimicGold();
    public static LargeNumber CalculateInactiveGold(LargeNumber def) => Now.InactiveGold(def);
    public static LargeNumber CalculateAllLegacyGoldEffect(LargeNumber def) => Now.AllLegacyGoldEffect(def);
    public static LargeNumber CalculateBaseGold(LargeNumber enemyHp, LargeNumber currentRoom) =>
        Now.BaseGold(enemyHp, currentRoom);
    public static LargeNumber CalculateMonsterGoldDrop(LargeNumber baseGold) => Now.MonsterGoldDrop(baseGold);
    public static LargeNumber CalculateNemesisGoldDrop(LargeNumber baseGold) => Now.NemesisGoldDrop(baseGold);
    public static LargeNumber CalculateMimicGoldDrop(LargeNumber baseGold) => Now.MimicGoldDrop(baseGold);
    public static LargeNumber CalculateMaxFloorGold(LargeNumber room) => Now.MaxFloorGold(room);
    public static LargeNumber CalculateMonsterGoldBouns() => Now.MonsterGoldBouns();
    public static LargeNumber CalculateMimicGoldMultiplier() => Now.MimicGoldMultiplier();
    public static LargeNumber CalculationPrestigeGoldDrop(LargeNumber mimicGoldDrop, LargeNumber nemesisGoldDrop) =>
        Now.PrestigeGoldDrop(mimicGoldDrop, nemesisGoldDrop);

    public static LargeNumber CalculateAllProbabilityBoost(LargeNumber def) => Now.AllProbabilityBoost(def);
    public static LargeNumber CalculateBashChance() => Now.BashChance();
    public static LargeNumber CalculateJackpotChance() => Now.JackpotChance();
    public static LargeNumber CalculateMimicChance() => Now.MimicChance();
    public static LargeNumber CalculateTeleportChance(bool isTeleportBoost) => Now.TeleportChance(isTeleportBoost);
    public static LargeNumber CalculateMonstersPerStage(LargeNumber def) => Now.MonstersPerStage(def);
    public static int CalculateMaxEnemyCount(LargeNumber currentroom, LargeNumber MonstersPerStage) =>
        Now.MaxEnemyCount(currentroom, MonstersPerStage);
    public static float CalculateNemesisTimerDuration(float def) => Now.NemesisTimerDuration(def);
    public static LargeNumber CalculateInactiveProgressCount(LargeNumber def) => Now.InactiveProgressCount(def);
    public static int CalculateSplashCount(int def) => Now.SplashCount(def);
    public static int CalculateSplashSkip(int def) => Now.SplashSkip(def);
    public static int CalculateMirrorBladeSplashSkip(int def) => Now.MirrorBladeSplashSkip(def);
    public static int CalculateAdventurerSplashCount(int def) => Now.AdventurerSplashCount(def);
    public static int CalculateAdventurerSplashSkip(int def) => Now.AdventurerSplashSkip(def);

    public static LargeNumber CalculateMaxMPCap(LargeNumber def) => Now.MaxMPCap(def);
    public static float CalculateMPRegen() => Now.MPRegen();
    public static LargeNumber CalculateMPRefund(LargeNumber def) => Now.MPRefund(def);
    public static LargeNumber CalculateBonusMp(LargeNumber mp, float bonus) => Now.BonusMp(mp, bonus);
    public static LargeNumber CalculateAllActiveSkillEffect(LargeNumber def) => Now.AllActiveSkillEffect(def);
    public static LargeNumber CalculateFatalAssaultEffect(LargeNumber bashDmgActiveSkill) =>
        Now.FatalAssaultEffect(bashDmgActiveSkill);
    public static LargeNumber CalculateGoldenTouchEffect(LargeNumber allGoldActiveSkill) =>
        Now.GoldenTouchEffect(allGoldActiveSkill);
    public static LargeNumber CalculateBlazeEffect(LargeNumber tapDmgActiveSkill) => Now.BlazeEffect(tapDmgActiveSkill);
    public static LargeNumber CalculateRallyEffect(LargeNumber allADDmgActiveSkill) =>
        Now.RallyEffect(allADDmgActiveSkill);
    public static LargeNumber CalculateMirrorBladeEffect(LargeNumber def, LargeNumber mirrorBladeDamageActiveSkill) =>
        Now.MirrorBladeEffect(def, mirrorBladeDamageActiveSkill);
    public static LargeNumber CalculateSecondoryFatalAssaultEffect(LargeNumber bashChanceActiveSkill) =>
        Now.SecondoryFatalAssaultEffect(bashChanceActiveSkill);
    public static LargeNumber CalculateSecondoryRallyEffect(LargeNumber allADSpeedActiveSkill) =>
        Now.SecondoryRallyEffect(allADSpeedActiveSkill);
    public static LargeNumber CalculateAllActiveSkillDuration(LargeNumber def) => Now.AllActiveSkillDuration(def);
    public static LargeNumber CalculateFatalAssaultDuration(LargeNumber defaultDuration) =>
        Now.FatalAssaultDuration(defaultDuration);
    public static LargeNumber CalculateGoldenTouchDuration(LargeNumber defaultDuration) =>
        Now.GoldenTouchDuration(defaultDuration);
    public static LargeNumber CalculateBlazeDuration(LargeNumber defaultDuration) => Now.BlazeDuration(defaultDuration);
    public static LargeNumber CalculateRallyDuration(LargeNumber defaultDuration) => Now.RallyDuration(defaultDuration);
    public static LargeNumber CalculateMirrorBladeDuration(LargeNumber def) => Now.MirrorBladeDuration(def);
    public static LargeNumber CalculateFatalAssaultReductionMp(LargeNumber def) => Now.FatalAssaultReductionMp(def);
    public static LargeNumber CalculateGoldenTouchReductionMp(LargeNumber def) => Now.GoldenTouchReductionMp(def);
    public static LargeNumber CalculateBlazeReductionMp(LargeNumber def) => Now.BlazeReductionMp(def);
    public static LargeNumber CalculateRallyReductionMp(LargeNumber def) => Now.RallyReductionMp(def);
    public static LargeNumber CalculateMirrorBladeReductionMp(LargeNumber def) => Now.MirrorBladeReductionMp(def);
    public static LargeNumber CalculateMirrorBladeRate(LargeNumber def) => Now.MirrorBladeRate(def);
    public static LargeNumber CalculateAllAdventurersSpeed(LargeNumber def) => Now.AllAdventurersSpeed(def);
    public static float CalculateAttackInterval(float interval, float intervalCoefficient) =>
        Now.AttackInterval(interval, intervalCoefficient);
    public static LargeNumber CalculateAdvSkillsMultiplicative(LargeNumber def) => Now.AdvSkillsMultiplicative(def);
    public static LargeNumber CalculateAdvSkillsAdditive(LargeNumber def) => Now.AdvSkillsAdditive(def);

    public static LargeNumber CalculateAllUpgradeCost(LargeNumber def) => Now.AllUpgradeCost(def);
    public static LargeNumber CalculateAdvUpgradeCost(LargeNumber def) => Now.AdvUpgradeCost(def);
    public static LargeNumber CalculateSkillActivationCost(LargeNumber purchaseCost) =>
        Now.SkillActivationCost(purchaseCost);
    public static LargeNumber CalculateSlotActivationCost(LargeNumber purchaseCost) =>
        Now.SlotActivationCost(purchaseCost);
    public static LargeNumber CalculateSlotLevelUpCost(
        LargeNumber purchaseCost, LargeNumber slotLevel, LargeNumber dvUpgradeCost, LargeNumber allUpgradeCost) =>
        Now.SlotLevelUpCost(purchaseCost, slotLevel, dvUpgradeCost, allUpgradeCost);
    public static LargeNumber CalculateSlotLevelUpCost(
        LargeNumber purchaseCost, LargeNumber slotLevel, LargeNumber upgradeLevels, LargeNumber dvUpgradeCost,
        LargeNumber allUpgradeCost) =>
        Now.SlotLevelUpCost(purchaseCost, slotLevel, upgradeLevels, dvUpgradeCost, allUpgradeCost);
    public static LargeNumber CalculateLevelUpNum(
        LargeNumber currentGold, LargeNumber purchaseCost, LargeNumber slotLevel, LargeNumber dvUpgradeCost,
        LargeNumber allUpgradeCost) =>
        Now.LevelUpNum(currentGold, purchaseCost, slotLevel, dvUpgradeCost, allUpgradeCost);
    public static (LargeNumber Price, LargeNumber Levels) CalculateSlotMultipleLevelUpCost(
        LargeNumber currentGold, LargeNumber levelUpCount, LargeNumber purchaseCost, LargeNumber slotLevel,
        LargeNumber maxLevel, uint userDungeonAdventurerId) =>
        Now.SlotMultipleLevelUpCost(
            currentGold, levelUpCount, purchaseCost, slotLevel, maxLevel, AdventurerOf(userDungeonAdventurerId));
    public static LargeNumber CalculationCoinsConsumesForPlayer(
        LargeNumber currentLevel, LargeNumber upgradePlayerLevel) =>
        Now.CoinsConsumesForPlayer(currentLevel, upgradePlayerLevel);
    public static uint CalculationMaxUpgradeLevelsForPlayer(LargeNumber currentcoin, uint currentLevel) =>
        Now.MaxUpgradeLevelsForPlayer(currentcoin, currentLevel);
    public static (LargeNumber Price, uint Levels) CalculateActiveSkillLevelUpCost(
        LargeNumber currentCoin, int buyCount, uint currentLevel, uint maxLevel, uint skillId) =>
        Now.ActiveSkillLevelUpCost(currentCoin, buyCount, currentLevel, maxLevel, skillId);
    public static (LargeNumber Price, uint Levels) CalculateActiveSkillUnlockCost(
        IEnumerable<ActiveSkillLevelData> activeSkillLevelDatas) =>
        Now.ActiveSkillUnlockCost(activeSkillLevelDatas);

    public static LargeNumber CalculateMonsterHP(LargeNumber def) => Now.MonsterHP(def);
    public static LargeNumber CalculatePrestigeAP(LargeNumber def) => Now.PrestigeAP(def);
    public static int CalculatePrestigeStartRoom(int deepestRoom, uint elevatorKey) =>
        Now.PrestigeStartRoom(deepestRoom, elevatorKey);

    static AdventurerData? AdventurerOf(uint userDungeonAdventurerId) =>
        PlayerData.UserDungeonAdventurer.TryGetData(userDungeonAdventurerId, out var inDungeon)
        && PlayerData.UserAdventurer.TryGetData(inDungeon.UserAdventurerId, out var user)
            ? user.Adventurer
            : null;
}
