using OSTREL.Database.Master;
using OSTREL.Shared;
using static OSTREL.Common.SkillEffectType;

namespace OSTREL.Common;

// Damage of the guild master, the adventurers and their slots.
public static partial class LogicCalculations
{
    public static LargeNumber CalculateAllDamage() => RoundMultiplier(
        Relics(all_damage, 1) * Skills(all_damage, 1) * CalculateAllLegacyItemDamage(1)
        * CalculateDamagePerOwnedLegacy(1) * OrOne(Moment.MimicDamageBonus));

    public static LargeNumber CalculateAllLegacyItemDamage(LargeNumber def) =>
        RoundMultiplier(def * Relics(all_legacy_item_damage, 1) * (1 + Moment.AllLegacyItemBonus));

    public static LargeNumber CalculateDamagePerOwnedLegacy(LargeNumber def)
    {
        var factor = Relics(damage_per_owned_legacy, 1);
        var all = factor == 1 ? 1 : LargeNumber.Pow(factor, LegacyItemEffects.GetLegacyItemsCount());
        return RoundMultiplier(LargeNumber.Max(def * all, 1));
    }

    /// <summary>The effect of a relic of damage, with what other relics add to it.</summary>
    public static LargeNumber CalculateAllLegacyDamageEffect(LargeNumber def) =>
        def * RoundMultiplier(Relics(all_legacy_damage_effect, 1));

    public static LargeNumber CalculateAllAdventureDamage() => RoundMultiplier(
        Relics(all_adventurer_damage, 1) * Board(all_adventurer_damage, 1) * Skills(all_adventurer_damage, 1)
        * OrOne(Moment.AllADDmgSkillEffect));

    /// <summary>The share of the party's damage that a tap deals on top.</summary>
    public static LargeNumber CalculateTapDamageFromAdventurer() => RoundMultiplier(
        (Decimal("TAP_DMG_ADV_DEFAULT") + Relics(tap_damage_from_adventurers, 0)
            + Skills(tap_damage_from_adventurers, 0)) * Board(tap_damage_from_adventurers, 1));

    public static LargeNumber CalculateTapDamageParameter() => RoundMultiplier(
        OrOne(Moment.TapDmgSkillEffect) * Relics(tap_damage, 1) * Board(tap_damage, 1) * Skills(tap_damage, 1));

    public static LargeNumber CalculateTapBonus(LargeNumber currentLevel) =>
        MasterData.PlayerBoostData.GetBoost(currentLevel);

    public static LargeNumber CalculatePlayerDamage(LargeNumber currentLevel, LargeNumber tapBonus) =>
        currentLevel * CalculateAllDamage() * tapBonus;

    public static LargeNumber CalculateTotalTapDamage(LargeNumber currentLevel, LargeNumber partyDamage, bool ceiling)
    {
        var own = CalculatePlayerDamage(currentLevel, CalculateTapBonus(currentLevel));
        var damage = (own + RoundMultiplier(partyDamage) * CalculateTapDamageFromAdventurer())
            * CalculateTapDamageParameter();
        return ceiling ? LargeNumber.Ceiling(damage) : damage;
    }

    public static LargeNumber CalculateMirrorBladeDamage(
        LargeNumber currentLevel, LargeNumber partyDamage, LargeNumber calculateMirrorBladeEffect) =>
        CalculateTotalTapDamage(currentLevel, partyDamage, ceiling: false) * calculateMirrorBladeEffect;

    public static LargeNumber CalculateAdvDamage(LargeNumber advDps, float advBaseInterval) => advDps * advBaseInterval;

    public static LargeNumber CalculateAdvDamageWithMultiplier(
        LargeNumber advDps, float advBaseInterval, AdventurerDamageMultiplierParameter multiplierParameter)
    {
        var alignment = multiplierParameter.Aligment switch
        {
            AdventurerType.Aligment.good => CalculateGoodDamage(),
            AdventurerType.Aligment.neutral => CalculateNeutralDamage(),
            AdventurerType.Aligment.evil => CalculateEvilDamage(),
            _ => 1,
        };
        return CalculateAdvDamage(advDps, advBaseInterval) * CalculateAllAdventureDamage() * alignment
            * CalculateJobDamage(1, multiplierParameter.Job) * CalculateRaceDamage(1, multiplierParameter.Race);
    }

    public static LargeNumber CalculateGoodDamage() => OfRelicsAndSkills(good_damage);
    public static LargeNumber CalculateNeutralDamage() => OfRelicsAndSkills(neutral_damage);
    public static LargeNumber CalculateEvilDamage() => OfRelicsAndSkills(evil_damage);
    public static LargeNumber CalculateVanDamage() => OfRelicsAndSkills(van_damage);
    public static LargeNumber CalculateRearDamage() => OfRelicsAndSkills(rear_damage);

    /// <summary>Who has no race deals no damage.</summary>
    public static LargeNumber CalculateRaceDamage(LargeNumber def, AdventurerType.Race race) => race switch
    {
        AdventurerType.Race.human => RoundMultiplier(def * Skills(human_damage, 1)),
        AdventurerType.Race.elf => RoundMultiplier(def * Skills(elf_damage, 1)),
        AdventurerType.Race.dwarf => RoundMultiplier(def * Skills(dwarf_damage, 1)),
        AdventurerType.Race.quessil => RoundMultiplier(def * Skills(quessil_damage, 1)),
        _ => 0,
    };

    public static LargeNumber CalculateJobDamage(LargeNumber def, AdventurerType.Job job) =>
        CalculateJobDamageByAttackType(def, AdventurerType.GetJobAttackType(job));

    /// <summary>Who has no job deals no damage.</summary>
    public static LargeNumber CalculateJobDamageByAttackType(LargeNumber def, AdventurerType.AttackType type) =>
        type switch
        {
            AdventurerType.AttackType.Melee => OfRelicsAndSkills(melee_damage, def),
            AdventurerType.AttackType.Mystic => OfRelicsAndSkills(mystic_damage, def),
            AdventurerType.AttackType.Stealth => OfRelicsAndSkills(stealth_damage, def),
            _ => 0,
        };

    public static LargeNumber CalculateAligmentDps(string aligment, LargeNumber dps) => aligment switch
    {
        "good" => dps * CalculateGoodDamage(),
        "neutral" => dps * CalculateNeutralDamage(),
        "evil" => dps * CalculateEvilDamage(),
        _ => 0,
    };

    public static LargeNumber CalculateBashDamage() => RoundMultiplier(
        Whole("BASH_DAMAGE_DEFAULT") * Relics(bash_damage, 1) * Board(bash_damage, 1) * Skills(bash_damage, 1)
        * OrOne(Moment.BashDmgSkillEffect));

    public static LargeNumber CalculateCriticalDamage(LargeNumber attack) => attack * CalculateBashDamage();

    /// <summary>Against bosses.</summary>
    public static LargeNumber CalculateNemesisDamage(LargeNumber def) => OfRelicsAndSkills(nemesis_damage, def);

    /// <summary>Against all other enemies.</summary>
    public static LargeNumber CalculateMonsterDamage(LargeNumber def) => OfRelicsAndSkills(monster_damage, def);

    /// <summary>What is left of a hit when it goes on to the next enemies.</summary>
    public static LargeNumber CalculateSplashDamage(LargeNumber def) => OfRelicsAndSkills(splash_damage_factor, def);

    public static LargeNumber CalculateAutoAttackDamage(LargeNumber advDamage, LargeNumber slotDamage, bool ceiling) =>
        ceiling ? LargeNumber.Ceiling(advDamage * slotDamage) : advDamage * slotDamage;

    /// <summary>Each further slot starts at a fifth of its worth; the slot's boosts give that back.</summary>
    public static LargeNumber CalculateSlotDPS(
        LargeNumber purchaseCost, LargeNumber slotLevel, int slotUnlockOrder, LargeNumber dpsMultiplier) =>
        purchaseCost / 30 * LargeNumber.Pow(0.2, slotUnlockOrder - 1) * slotLevel
        * MasterData.PartySlotBoostData.GetBoost(slotUnlockOrder, slotLevel) * CalculateAllDamage() * dpsMultiplier;

    /// <summary>The first three slots of a full party stand in front.</summary>
    public static LargeNumber CalculateSlotDamage(
        LargeNumber slotDps, int slotUnlockOrder, int maxCurrentPartySlotOrder) =>
        slotDps * (maxCurrentPartySlotOrder - slotUnlockOrder is >= 3 and <= 5
            ? CalculateVanDamage()
            : CalculateRearDamage());

    public static LargeNumber CalculateAdventurerDpsAdditive(uint dungeonId, AdventurerData adventurerData) =>
        CalculateAdventurerDungeonEffectDpsAdditive(
            MasterData.Dungeon.GetData(dungeonId).DungeonDetailData.AdventurerDungeonEffectGroupId, adventurerData, 0);

    public static LargeNumber CalculateAdventurerDungeonEffectDpsAdditive(
        uint groupId, AdventurerData adventurerData, LargeNumber defaultValue) =>
        defaultValue + MasterData.AdventurerDungeonEffectData.GetByDungeon(groupId)
            .Where(effect => effect.Condition.IsMatch(adventurerData))
            .Sum(effect => effect.DpsMultiplierIncrement);

    static LargeNumber OfRelicsAndSkills(SkillEffectType type) => OfRelicsAndSkills(type, 1);

    static LargeNumber OfRelicsAndSkills(SkillEffectType type, LargeNumber def) =>
        RoundMultiplier(def * Relics(type, 1) * Skills(type, 1));
}
