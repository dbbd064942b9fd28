using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.InGame.ShareGameLogic;
using static OSTREL.Common.SkillEffectType;

namespace Tests;

/// <summary>Worked examples. Each one is a small game, a formula and what it must give.</summary>
public class FormulaTests
{
    static readonly LargeNumber Room455 = FloorInfoData.CalculateCurrentRoom(10, 14);
    static readonly LargeNumber Room1000 = FloorInfoData.CalculateCurrentRoom(21, 20);
    static readonly AdventurerDamageMultiplierParameter GoodHumanFighter =
        new(AdventurerType.Aligment.good, AdventurerType.Job.fig, AdventurerType.Race.human);

    sealed record Example(
        string Name, double Expected, Func<SmallGame, SmallGame> Game, Func<Rules, LargeNumber> Formula);

    static readonly Example[] Examples =
    [
        // The guild master, slots, and the way back to town
        new("PlayerDamage", 2520, g => g.PlayerBoost(0, 1).PlayerBoost(10, 2).PlayerBoost(30, 4).Fixed(all_damage, 21),
            r => r.PlayerDamage(30, r.TapBonus(30))),
        new("PlayerLevelUpCost", 232, Levels, r => r.CoinsConsumesForPlayer(30, 40)),
        new("PlayerLevelUpCostWithRelic", 116, g => Levels(g).Fixed(all_upgrade_cost, 0.5),
            r => r.CoinsConsumesForPlayer(30, 40)),
        new("PlayerLevelsThatGoldPaysFor", 10, Levels, r => r.MaxUpgradeLevelsForPlayer(250, 30)),
        new("SlotActivationCost", 8.5e30, g => g, r => r.SlotActivationCost(8.5e30)),
        new("SlotActivationCostWithRelics", 40, g => g.Fixed(all_upgrade_cost, 0.5).Fixed(slot_upgrade_cost, 0.2),
            r => r.SlotActivationCost(100)),
        new("SlotLevelUpCost", 1.3450499308122e32, g => g, r => r.SlotLevelUpCost(
            8.5e30, 1, 10, r.AdvUpgradeCost(0), r.AllUpgradeCost(0))),
        new("SlotBaseDps", 4, g => g.SlotBoost(2, 1), r => r.SlotDPS(30, 10, 2, 2)),
        new("SlotVanDps", 17.27672, g => g.SlotBoost(2, 1).Fixed(van_damage, 4.319174194335938),
            r => r.SlotDamage(r.SlotDPS(30, 10, 2, 2), 2, 6)),
        new("SlotDps", 20, g => g.SlotBoost(1, 1), r => r.SlotDamage(r.SlotDPS(30, 10, 1, 2), 1, 1)),
        new("PrestigeAPReward", 670, g => g.Setting("PRESTIGE_AP_CONSTANT", 56),
            r => r.ApReward(Room1000)),
        new("PrestigeSkillPointReward", 180, g => g.Setting("PRESTIGE_SP", 10),
            r => PrestigeInfoData.CalculateSkillPointReward(Room1000, 100)),
        new("PrestigeElevatorKey", 1, Keys, r => PrestigeInfoData.CalculateKeyReward(99, Room1000)),
        new("TeleportGoldDrop", 9.839339048389e35, g => g.GoldSettings().Setting("NEMESIS_GOLD_DROP_A", 3),
            r => r.TeleportGoldDrop(Room455, rooms: 50)),
        new("TotalTapDamage", 7534, g => g.Setting("TAP_DMG_ADV_DEFAULT", 0).PlayerBoost(0, 1)
            .Fixed(tap_damage, 5.978761291503906, 126), r => r.TotalTapDamage(10, 120, true)),
        new("AdventurerSkillsAdditive", 1.142, g => g.Training(0.0105, 0.065).Training(0.0285, 0.077),
            r => r.AdvSkillsAdditive(1)),
        new("AdventurerSkillsMultiplicative", 1.039, g => g.Training(0.0105, 0.065).Training(0.0285, 0.077),
            r => r.AdvSkillsMultiplicative(1)),
        new("AdventurerSplashCount", 3, g => g.Relic("adventurer_splash_count", 5, 0.25, constant: 0)
            .Pair("adventurer_splash_count", 0.4, 0.1, 0.4, 0.3), r => r.AdventurerSplashCount(1)),

        // Enemies, gold, relics and damage
        new("MaxEnemyCount", 91, g => g.Fixed(monsters_per_stage, board: 10),
            r => r.MaxEnemyCount(24500, r.MonstersPerStage(0))),
        new("EnemyHp", 4833058690115, g => g, r => Logic.EnemyHPCalculate(80, false, 0)),
        new("EnemyHpWithRelic", 2416529345058, g => g.Fixed(monster_hp, 0.5),
            r => r.EnemyHp(80, false)),
        new("BossHp", 15062615767026, g => g, r => Logic.EnemyHPCalculate(80, true, 0)),
        new("BaseGold", 1.32334489385935e31, g => g.GoldSettings(), r => r.BaseGoldOf(Room455)),
        new("MonsterGoldDrop", 1.74732474767847e32, g => g.GoldSettings().Setting("MONSTER_GOLD_DROP_A", 0.05)
            .Fixed(all_gold, 13.682724475860596, 19.3f), r => r.MonsterGoldDrop(r.BaseGoldOf(Room455))),
        new("MaxFloorGold", 3.97003468157805e32, g => g.GoldSettings().Setting("NEMESIS_GOLD_DROP_A", 3)
            .Setting("MAX_PROGRESS_GOLD_MULTIPLIER", 10), r => r.MaxFloorGold(Room455)),
        new("MimicGoldDrop", 5.68170190109147e33, g => g.GoldSettings()
            .Fixed(mimic_gold, 8.535658645629884, 50.3f), r => r.MimicGoldDrop(r.BaseGoldOf(Room455))),
        new("LegacyItemDiscoverCost", 214, g => g, r => CalculateAP.GetDiscoverApCost(11, 41)),
        new("LegacyItemUpgradeCost", 835, g => g, r => CalculateAP.GetAPUpgradeCost(0.7f, 2.5f, 17)),
        new("LegacyItemEffect", 1.5437984760890653, g => g, r => r.LegacyEffect(
            17, 0.025, 1.087, 1, EffectCalculationType.normal)),
        new("LegacyItemDisassembly", 3799, g => g,
            r => CalculateAP.GetApSpent(0.7f, 2.5f, 17) + CalculateAP.GetDiscoverApCost(10, 41)),
        new("ActiveSkillUpgradeCost", 8e44, g => g.Fixed(all_upgrade_cost, 0.2).ActiveSkill(1, level: 6, "1.00E+45"),
            r => r.ActiveSkillLevelUpCost(1e50, 1, 5, 20, 1).Price),
        new("AutoAttackDamage", 245914, g => g.SlotBoost(1, 1).Fixed(all_adventurer_damage, 8.13201994895935, 126),
            r => AttackOfSlot(r, 1, 1)),
        new("AdventurerDamage", 1088.43340325046, g => g.Fixed(good_damage, 4.319174194335938, skills: 10)
            .Fixed(human_damage, skills: 1.4).Fixed(melee_damage, skills: 1.5), AdventurerDamage),
        new("PartyDamage", 384101, g => g.SlotBoost(1, 1).SlotBoost(2, 2).SlotBoost(3, 3).SlotBoost(4, 4)
            .SlotBoost(5, 5).SlotBoost(6, 6).Fixed(all_adventurer_damage, 8.13201994895935, 126),
            r => Enumerable.Range(1, 6).Aggregate((LargeNumber)0, (sum, slot) => sum + AttackOfSlot(r, slot, 6))),
        new("MirrorBladeDamage", 5589240702, g => g.Setting("TAP_DMG_ADV_DEFAULT", 0).PlayerBoost(0, 1)
            .Fixed(mirror_blade_effect, 2.905460548400879, 126, 10)
            .Fixed(tap_damage_from_adventurers, 0.0009999999f, 79.5, 10),
            r => r.MirrorBladeDamage(1, 10, r.MirrorBladeEffect(1, 192))),
        new("AdventurerSplashSkip", 4, g => g.Pair("adventurer_splash_skip", 1, 0, 1.8, 0.02),
            r => r.AdventurerSplashSkip(2)),
        new("AllActiveSkillDuration", 2, g => g.Relic("all_active_skill_duration", 2, 1, constant: 0),
            r => r.AllActiveSkillDuration(0)),
        new("AllActiveSkillEffect", 1.07996, g => g.Relic("all_active_skill_effect", 3, 0.012).Trainers(),
            r => r.AllActiveSkillEffect(1)),
        new("AllAdventurersSpeed", 2.62563, g => g.Relic("all_adventurers_speed", 2, 0.02, constant: 0)
            .Pair("all_adventurers_speed", 0.5, 0, 0.5, 0.02).Then(r => Start(r, ActiveSkillType.Rally, 1.13, 1.25)),
            r => r.AllAdventurersSpeed(1)),
        new("AttackInterval", 0.75, g => g.Fixed(all_adventurers_speed, 1), r => r.AttackInterval(3, 0.5f)),
        new("BashOnABoss", 100, g => g.Setting("BASH_CHANCE_DEFAULT", 1).Setting("BASH_DAMAGE_DEFAULT", 2)
            .Fixed(nemesis_damage, 5).Fixed(monster_damage, 7),
            r => Strikes.Land(r, 10, new EnemyState { IsBoss = true }).Damage),
        new("AllLegacyDamageEffect", 1.675, g => g.Relic("all_legacy_damage_effect", 3, 0.225),
            r => r.AllLegacyDamageEffect(1)),
        new("AllLegacyGoldEffect", 2.35, g => g.Relic("all_legacy_gold_effect", 6, 0.225),
            r => r.AllLegacyGoldEffect(1)),
        new("AllLegacyItemDamage", 47.0044, g => g
            .Relic("all_legacy_item_damage", 5, 0.05, 1.5, kind: EffectCalculationType.damage, bonus: 1)
            .Relic("all_legacy_damage_effect", 3, 0.225, bonus: 3).Relic("all_legacy_gold_effect", 1, 0.225, bonus: 3),
            r => r.AllLegacyItemDamage(1)),

        // Active skills and magic points
        new("BlazeDuration", 1252, g => g.Relic("blaze_duration", 3, 2, constant: 0)
            .Relic("all_active_skill_duration", 2, 1, constant: 0).Cell("blaze_effect", 9.32e15, "blaze_duration", 550)
            .Cell("blaze_effect", 9.32e17, "blaze_duration", 664), r => r.BlazeDuration(30)),
        new("FatalAssaultDuration", 26, g => g.Relic("fatal_assault_duration", 3, 2)
            .Relic("all_active_skill_duration", 5, 1).Cell("fatal_assault_duration", 12),
            r => r.FatalAssaultDuration(1)),
        new("GoldenTouchDuration", 54, g => g.Relic("golden_touch_duration", 8, 2)
            .Relic("all_active_skill_duration", 9, 1).Cell("golden_touch_duration", 26),
            r => r.GoldenTouchDuration(1)),
        new("MirrorBladeDuration", 352, g => g.Relic("mirror_blade_duration", 23, 2)
            .Relic("all_active_skill_duration", 22, 3).Cell("mirror_blade_duration", 237),
            r => r.MirrorBladeDuration(1)),
        new("RallyDuration", 151, g => g.Relic("rally_duration", 15, 3).Relic("all_active_skill_duration", 20, 2)
            .Cell("rally_duration", 63), r => r.RallyDuration(1)),
        new("BlazeEffect", 241.083, Blaze, r => r.Moment.TapDmgSkillEffect),
        new("FatalAssaultEffect", 8160.06, FatalAssault, r => r.FatalAssaultEffect(12)),
        new("GoldenTouchEffect", 62.666, g => g.Relic("golden_touch_effect", 3, 0.1, 1.35)
            .Relic("all_active_skill_effect", 4, 0.012).Trainers().Cell("golden_touch_effect", 10.5)
            .Cell("golden_touch_effect", 2.37), r => r.GoldenTouchEffect(1.6)),
        new("RallyEffect", 3.50646e10, g => g.Relic("rally_effect", 11, 0.1, 1.25)
            .Relic("all_active_skill_effect", 13, 0.012).Trainers().Cell("rally_effect", 37.9)
            .Cell("rally_effect", 166),
            r => r.RallyEffect(1540000)),
        new("MirrorBladeEffect", 6646.97, g => g.Damage("mirror_blade_effect", 5, 0.1, 1.28)
            .Relic("all_active_skill_effect", 3, 0.012).Skill("mirror_blade_effect")
            .Cell("mirror_blade_effect", 4.34, "mirror_blade_rate", 0.46)
            .Cell("mirror_blade_effect", 17.2, "mirror_blade_rate", 0.89)
            .Adventurer(30, 0.0209f, 1.01f, (2.1, 0)).Adventurer(0, 0.0209f, 1.02f, (2.1, 0)),
            r => r.MirrorBladeEffect(1, 22)),
        new("FatalAssaultSecondaryEffect", 0.34, g => g, r => r.SecondoryFatalAssaultEffect(0.34)),
        new("RallySecondaryEffect", 87, g => g, r => r.SecondoryRallyEffect(87)),
        new("RallyOnAdventurers", 1.13, g => g.Then(r => Start(r, ActiveSkillType.Rally, 1.13, 1.25)),
            r => r.AllAdventureDamage()),
        new("GoldenTouchOnGold", 3, g => g.Then(r => r with { Moment = new() { AllGoldSkillEffect = 3 } }),
            r => r.AllGold()),
        new("MimicOnDamage", 10, g => g.Then(r => r with { Moment = new() { MimicDamageBonus = 10 } }),
            r => r.AllDamage()),
        new("BonusMp", 50, g => g, r => r.BonusMp(40, 25)),
        new("BlazeMp", 19.8925, g => g.Relic("blaze_MP", 15, 1.1, 1.05), r => r.BlazeReductionMp(0)),
        new("FatalAssaultMp", 6.9609, g => g.Relic("fatal_assault_MP", 5, 1.1, 1.05),
            r => r.FatalAssaultReductionMp(0)),
        new("GoldenTouchMp", 12.0497, g => g.Relic("golden_touch_MP", 9, 1.1, 1.05),
            r => r.GoldenTouchReductionMp(0)),
        new("MirrorBladeMp", 53.9122, g => g.Relic("mirror_blade_MP", 40, 1.1, 1.05),
            r => r.MirrorBladeReductionMp(0)),
        new("RallyMp", 27.8982, g => g.Relic("rally_MP", 21, 1.1, 1.05), r => r.RallyReductionMp(0)),
        new("MirrorBladeRate", 1.1, g => g.Cell("mirror_blade_rate", 0.1), r => r.MirrorBladeRate(1)),
        new("MirrorBladeSplashSkip", 30, g => g.Cell("mirror_blade_splash_skip", 30),
            r => r.MirrorBladeSplashSkip(0)),
        new("MaxMpCap", 99.8399, g => MpParty(g, "max_mp_cap", (3.3, 0.03)).Relic("max_mp_cap", 2, 2),
            r => r.MaxMPCap(70)),
        new("MpRegen", 21.7295, g => MpParty(g, "mp_regen", (2.1, 0)).Relic("mp_regen", 2, 0.075, constant: 0)
            .Setting("MP_REGEN_DEFAULT", 2), r => LargeNumberExtra.FromDecimal(r.MPRegen())),
        new("MpRefund", 2.073, g => g.Relic("mp_refund", 5, 0.0025).Pair("mp_refund", 0.5, 0, 0.5, 0.02),
            r => r.MPRefund(0)),

        // Kinds of adventurers
        new("HumanDamage", 2.90476, g => g.Pair("human_damage", 1.5, 0.02, 1.7, 0.1),
            r => r.RaceDamage(1, AdventurerType.Race.human)),
        new("ElfDamage", 2.04961, g => g.Pair("elf_damage", 1.4, 0, 1.4, 0.03),
            r => r.RaceDamage(1, AdventurerType.Race.elf)),
        new("DwarfDamage", 1.64716, g => g.Pair("dwarf_damage", 1.2, 0, 1.3, 0.04),
            r => r.RaceDamage(1, AdventurerType.Race.dwarf)),
        new("QuessilDamage", 2.36515, g => g.Pair("quessil_damage", 1.4, 0, 1.6, 0.04),
            r => r.RaceDamage(1, AdventurerType.Race.quessil)),
        new("MeleeDamage", 4.26681, g => g.Damage("melee_damage", 5, 0.2, 1.22)
            .Pair("melee_damage", 1.1, 0.01, 1.5, 0.04), r => r.JobDamage(1, AdventurerType.Job.fig)),
        new("MysticDamage", 7.19983, g => g.Damage("mystic_damage", 5, 0.2, 1.22)
            .Pair("mystic_damage", 1.6, 0.02, 1.6, 0.12), r => r.JobDamage(1, AdventurerType.Job.pri)),
        new("StealthDamage", 4.11319, g => g.Damage("stealth_damage", 5, 0.2, 1.22)
            .Pair("stealth_damage", 1.2, 0.02, 1.3, 0.05), r => r.JobDamage(1, AdventurerType.Job.thi)),
        new("GoodDamage", 12.3353, g => Aligned(g, "good_damage"), r => r.GoodDamage()),
        new("NeutralDamage", 12.3353, g => Aligned(g, "neutral_damage"), r => r.NeutralDamage()),
        new("EvilDamage", 12.3353, g => Aligned(g, "evil_damage"), r => r.EvilDamage()),
        new("VanDamage", 9.31116, g => g.Damage("van_damage", 5, 0.2, 1.22).Relic("all_legacy_damage_effect", 7, 0.225)
            .Pair("van_damage", 1.2, 0, 1.2, 0.02), r => r.VanDamage()),
        new("RearDamage", 14.2007, g => g.Damage("rear_damage", 7, 0.2, 1.22)
            .Relic("all_legacy_damage_effect", 9, 0.225).Pair("rear_damage", 1.2, 0, 1.2, 0.02), r => r.RearDamage()),

        // Chances
        new("AllProbabilityBoost", 1.0075, g => g.Relic("all_probability_boost", 3, 0.0025),
            r => r.AllProbabilityBoost(1)),
        new("BashChance", 10.5951, g => Trio(g, "bash_chance", 2.1, 3.3, 3.3).Setting("BASH_CHANCE_DEFAULT", 0.05)
            .Relic("bash_chance", 5, 0.005).Relic("all_probability_boost", 4, 0.0025).Cell("bash_chance", 0.01)
            .Cell("bash_chance", 0.04).Then(r => Start(r, ActiveSkillType.FatalAssault, 3.75, 0.06)),
            r => r.BashChance()),
        new("JackpotChance", 1.17124, g => Trio(g, "jackpot_chance", 0.003, 0.003, 0.003)
            .Setting("JACKPOT_CHANCE_DEFAULT", 0.05).Relic("jackpot_chance", 5, 0.01)
            .Relic("all_probability_boost", 4, 0.0025).Cell("all_gold", 1.12, "jackpot_chance", 0.01)
            .Cell("all_gold", 5.44, "jackpot_chance", 0.04), r => r.JackpotChance()),
        new("MimicChance", 2.35886, g => g.Setting("MIMIC_CHANCE_DEFAULT", 0.25).Relic("mimic_chance", 5, 0.005)
            .Relic("all_probability_boost", 4, 0.0025).Pair("mimic_chance", 0.5, 0, 0.5, 0.02), r => r.MimicChance()),
        new("TeleportChance", 1.07107, g => g.Setting("TELEPORT_CHANCE_DEFAULT", 0.001)
            .Relic("teleport_chance", 3, 0.0005, constant: 0).Relic("all_probability_boost", 3, 0.0025)
            .Skill("teleport_chance").Training(0.0076, 0.05)
            .Adventurer(1, 0.01f, 1, (0.5, 0)).Adventurer(1, 0.05f, 1.01f, (0.5, 0.02)),
            r => r.TeleportChance(true)),

        // Gold
        new("JackpotGold", 13.5965, g => g.Cell("all_gold", 3.05, "jackpot_gold", 2.76)
            .Cell("all_gold", 4.24, "jackpot_gold", 3.24).Pair("jackpot_gold", 1.2, 0, 1.2, 0.04),
            r => r.JackpotGold()),
        new("MimicGold", 2111.4, g => g.Gold("mimic_gold", 2, 0.3, 1.4).Relic("all_legacy_gold_effect", 5, 0.225)
            .Cell("mimic_gold", 2.4).Cell("mimic_gold", 3.2).Cell("adventurer_skills_multiplicative", 1.5)
            .Skill("mimic_gold").Adventurer(2, (3.3, 0.03)).Adventurer(3, (3.3, 0.03)), r => r.MimicGold()),
        new("NemesisGold", 4487.77, g => g.Gold("nemesis_gold", 2, 0.75, 1.35).Relic("all_legacy_gold_effect", 5, 0.225)
            .Cell("nemesis_gold", 9.33).Cell("nemesis_gold", 10.77).Cell("adventurer_skills_multiplicative", 0.0105)
            .Skill("nemesis_gold").Adventurer(2, (2.1, 0)).Adventurer(3, (3.3, 0.02)), r => r.NemesisGold(1)),
        new("InactiveGold", 12.0204, g => g.Gold("inactive_gold", 3, 0.6, 1.4).Relic("all_legacy_gold_effect", 5, 0.225)
            .Pair("inactive_gold", 1.2, 0, 1.2, 0.02), r => r.InactiveGold(1)),

        // Damage factors
        new("BashDamage", 1.63645e9, g => FatalAssault(g).Setting("BASH_DAMAGE_DEFAULT", 2)
            .Damage("bash_damage", 2, 0.1, 1.22).Relic("all_legacy_damage_effect", 9, 0.225).Cell("bash_damage", 9.6)
            .Cell("bash_damage", 388).Cell("adventurer_skills_multiplicative", 0.0105).Skill("bash_damage")
            .Adventurer(2, (3.3, 0)).Adventurer(3, (2.1, 0.02))
            .Then(r => Start(r, ActiveSkillType.FatalAssault, 12, 0)), r => r.BashDamage()),
        new("NemesisDamage", 4.31503, g => g.Damage("nemesis_damage", 4, 0.12, 1.3)
            .Relic("all_legacy_damage_effect", 3, 0.225).Pair("nemesis_damage", 1.2, 0, 1.2, 0.02),
            r => r.NemesisDamage(1)),
        new("MonsterDamage", 6.39313, g => g.Damage("monster_damage", 4, 0.24, 1.35)
            .Relic("all_legacy_damage_effect", 3, 0.225).Pair("monster_damage", 1.2, 0, 1.2, 0.02),
            r => r.MonsterDamage(1)),
        new("SplashDamage", 5.15064, g => g.Damage("splash_damage_factor", 5, 0.00015, 1.2)
            .Relic("all_legacy_damage_effect", 3, 0.225).Skill("splash_damage_factor").Training(0.0076, 0.05)
            .Adventurer(1, 0.0214f, 1.01f, (1.5, 0.02)).Adventurer(1, 0.0352f, 1.02f, (1.7, 0.1)),
            r => r.SplashDamage(1)),
        new("TapDamage", 3.86297e32, g => Blaze(g).Damage("tap_damage", 2, 0.3, 1.22)
            .Relic("all_legacy_damage_effect", 3, 0.225).Cell("tap_damage", 2.5e13).Cell("tap_damage", 1.19e15)
            .Cell("adventurer_skills_multiplicative", 0.0105).Skill("tap_damage").Adventurer(2, (3.3, 0.01))
            .Adventurer(5, (2.3, 0.02), (2.3, 0.02)), r => r.TapDamageParameter()),
        new("TapDamageFromAdventurers", 0.03326, g => Trio(g, "tap_damage_from_adventurers", 0.0002, 0.0003, 0.00015)
            .Setting("TAP_DMG_ADV_DEFAULT", 0.01).Relic("tap_damage_from_adventurers", 5, 0.0001, constant: 0)
            .Cell("tap_damage_from_adventurers", 1.28).Cell("tap_damage_from_adventurers", 1.69),
            r => r.TapDamageFromAdventurer()),
        new("DamagePerOwnedLegacy", 2.36811, g => g.Damage("all_adventurer_damage", 10, 0.45, 1.2)
            .Relic("all_legacy_damage_effect", 20, 0.225).Relic("all_legacy_gold_effect", 30, 0.225)
            .Relic("damage_per_owned_legacy", 40, 0.005, 1.05), r => r.DamagePerOwnedLegacy(1)),

        // Savings, counts and rewards
        new("AllUpgradeCost", 0.06, g => g.Relic("all_upgrade_cost", 3, 0.02, constant: 0),
            r => r.AllUpgradeCost(0)),
        new("SlotUpgradeCost", 0.08, g => g.Relic("slot_upgrade_cost", 4, 0.02, constant: 0),
            r => r.AdvUpgradeCost(0)),
        new("MonsterHP", 0.06, g => g.Relic("monster_hp", 3, 0.02, constant: 0), r => r.MonsterHP(0)),
        new("MonstersPerStage", 11, g => g.Cell("monsters_per_stage", 4).Cell("monsters_per_stage", 7),
            r => r.MonstersPerStage(0)),
        new("InactiveProgressCount", 480, g => g.Cell("inactive_progress_count", 200)
            .Cell("inactive_progress_count", 250), r => r.InactiveProgressCount(30)),
        new("PrestigeAP", 1.12736, g => g.Relic("prestige_ap", 3, 0.025, 1.087).Adventurer(2, 0.0204f, 1.01f)
            .Adventurer(3, 0.0204f, 1.02f), r => r.PrestigeAP(1)),
        new("NemesisTimerDuration", 4.0605, g => g.Relic("nemesis_timer_duration", 3, 1, constant: 0)
            .Pair("nemesis_timer_duration", 0.5, 0, 0.5, 0.02),
            r => LargeNumberExtra.FromDecimal(r.NemesisTimerDuration(0))),
        new("SplashCount", 4, g => g.Pair("splash_count", 0.5, 0, 0.5, 0.1), r => r.SplashCount(3)),
        new("SplashSkip", 2, g => g.Pair("splash_skip", 0.8, 0, 0.8, 0.5), r => r.SplashSkip(0)),
        new("ElevatorKey", 51040, Keys, r => // one digit for each player: (keys, room) gives 5, 1, 0, 4, 0
            new (uint Keys, int Room)[] { (0, 50), (8, 90), (10, 100), (35996, 400000), (36000, 400000) }
                .Aggregate(0u, (digits, player) =>
                    digits * 10 + PrestigeInfoData.CalculateKeyReward(player.Keys, player.Room))),
    ];

    public static TheoryData<string> Names => [.. Examples.Select(example => example.Name)];

    [Theory, MemberData(nameof(Names))]
    public void Gives(string name)
    {
        var example = Examples.Single(example => example.Name == name);
        var rules = example.Game(new()).TakeEffect();

        Assert.Equal(1, (double)(example.Formula(rules) / example.Expected), 1e-12);
    }

    static LargeNumber AdventurerDamage(Rules rules) => rules.AdvDamageWithMultiplier(
        AdventurerGrowth.CalcCharacterDps("epic", 0, 10), 1.2f, GoodHumanFighter);

    static LargeNumber AttackOfSlot(Rules rules, int slot, int slots) => rules.AutoAttackDamage(
        AdventurerDamage(rules), rules.SlotDamage(rules.SlotDPS(30, 10, slot, 2), slot, slots), true);

    static SmallGame Keys(SmallGame g) => g.Setting("ELEVATOR_KEY_ADD", 5).Setting("ELEVATOR_KEY_USER_LIMIT", 0.1)
        .Setting("ELEVATOR_KEY_GLOBAL_LIMIT", 36000);

    static SmallGame Levels(SmallGame g) => g.Setting("PLAYER_LEVEL_UP_COST_A", 1.7)
        .Setting("PLAYER_LEVEL_UP_COST_B", 1.078).Setting("PLAYER_LEVEL_UP_COST_C", 0.078);

    static SmallGame Blaze(SmallGame g) => g.Relic("blaze_effect", 2, 0.1, 1.25)
        .Relic("all_active_skill_effect", 3, 0.012).Trainers()
        .Cell("blaze_effect", 3.89).Cell("blaze_effect", 19).Then(r => Start(r, ActiveSkillType.Blaze, 2.44, 0));

    static SmallGame FatalAssault(SmallGame g) => g.Relic("fatal_assault_effect", 7, 0.1, 1.35)
        .Relic("all_active_skill_effect", 11, 0.012).Trainers().Cell("fatal_assault_effect", 6.38)
        .Cell("fatal_assault_effect", 37.9);

    static SmallGame MpParty(SmallGame g, string effect, (double, double) first) => g.Skill(effect)
        .Cell("max_mp_cap", 8, "mp_regen", 1.15).Cell("max_mp_cap", 9.6, "mp_regen", 2.36)
        .Cell("adventurer_skills_additive", 0.065).Adventurer(2, first).Adventurer(3, (3.3, 0.03));

    static SmallGame Aligned(SmallGame g, string effect) => g.Damage(effect, 4, 0.2, 1.22)
        .Relic("all_legacy_damage_effect", 3, 0.225).Training(0.0105, 0.065).Training(0.0285, 0.077).Skill(effect)
        .Adventurer(2, (3.3, 0.03));

    // Only the slot at level 5 has both skills, and only first skills have grown.
    static SmallGame Trio(SmallGame g, string effect, double first, double second, double third) => g.Skill(effect)
        .Training(0.0076, 0.05).Adventurer(1, (first, 0.03), (99, 0)).Adventurer(5, (second, 0.03), (third, 0));

    // What happens when the guild master starts an active skill.
    static Rules Start(Rules rules, ActiveSkillType skill, double first, double second)
    {
        var power = skill switch
        {
            ActiveSkillType.FatalAssault => rules.FatalAssaultEffect(first),
            ActiveSkillType.Blaze => rules.BlazeEffect(first),
            _ => rules.RallyEffect(first),
        };
        return rules with { Moment = rules.Moment.With(skill, power, second) };
    }
}
