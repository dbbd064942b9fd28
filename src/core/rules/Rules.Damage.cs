using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;
using static OSTREL.Common.SkillEffectType;

namespace OSTREL.Common;

// Damage of the guild master, the adventurers and their slots.
public sealed partial record Rules
{
    public LargeNumber AllDamage() => RoundMultiplier(
        Relics(all_damage, 1) * Skills(all_damage, 1) * AllLegacyItemDamage(1)
        * DamagePerOwnedLegacy(1) * OrOne(Moment.MimicDamageBonus));

    public LargeNumber AllLegacyItemDamage(LargeNumber def) =>
        RoundMultiplier(def * Relics(all_legacy_item_damage, 1) * (1 + AllLegacyItemBonus));

    public LargeNumber DamagePerOwnedLegacy(LargeNumber def)
    {
        var factor = Relics(damage_per_owned_legacy, 1);
        var all = factor == 1 ? 1 : LargeNumber.Pow(factor, RelicValues.Count);
        return RoundMultiplier(LargeNumber.Max(def * all, 1));
    }

    /// <summary>The effect of a relic of damage, with what other relics add to it.</summary>
    public LargeNumber AllLegacyDamageEffect(LargeNumber def) =>
        def * RoundMultiplier(Relics(all_legacy_damage_effect, 1));

    public LargeNumber AllAdventureDamage() => RoundMultiplier(
        Relics(all_adventurer_damage, 1) * Board(all_adventurer_damage, 1) * Skills(all_adventurer_damage, 1)
        * OrOne(Moment.AllADDmgSkillEffect));

    /// <summary>The share of the party's damage that a tap deals on top.</summary>
    public LargeNumber TapDamageFromAdventurer() => RoundMultiplier(
        (Decimal("TAP_DMG_ADV_DEFAULT") + Relics(tap_damage_from_adventurers, 0)
            + Skills(tap_damage_from_adventurers, 0)) * Board(tap_damage_from_adventurers, 1));

    public LargeNumber TapDamageParameter() => RoundMultiplier(
        OrOne(Moment.TapDmgSkillEffect) * Relics(tap_damage, 1) * Board(tap_damage, 1) * Skills(tap_damage, 1));

    public LargeNumber TapBonus(LargeNumber currentLevel) =>
        Tables.PlayerBoostData.GetBoost(currentLevel);

    public LargeNumber PlayerDamage(LargeNumber currentLevel, LargeNumber tapBonus) =>
        currentLevel * AllDamage() * tapBonus;

    public LargeNumber TotalTapDamage(LargeNumber currentLevel, LargeNumber partyDamage, bool ceiling)
    {
        var own = PlayerDamage(currentLevel, TapBonus(currentLevel));
        var damage = (own + RoundMultiplier(partyDamage) * TapDamageFromAdventurer())
            * TapDamageParameter();
        return ceiling ? LargeNumber.Ceiling(damage) : damage;
    }

    public LargeNumber MirrorBladeDamage(
        LargeNumber currentLevel, LargeNumber partyDamage, LargeNumber calculateMirrorBladeEffect) =>
        TotalTapDamage(currentLevel, partyDamage, ceiling: false) * calculateMirrorBladeEffect;

    public static LargeNumber AdvDamage(LargeNumber advDps, float advBaseInterval) => advDps * advBaseInterval;

    public LargeNumber AdvDamageWithMultiplier(
        LargeNumber advDps, float advBaseInterval, AdventurerDamageMultiplierParameter multiplierParameter)
    {
        var alignment = multiplierParameter.Aligment switch
        {
            AdventurerType.Aligment.good => GoodDamage(),
            AdventurerType.Aligment.neutral => NeutralDamage(),
            AdventurerType.Aligment.evil => EvilDamage(),
            _ => 1,
        };
        return AdvDamage(advDps, advBaseInterval) * AllAdventureDamage() * alignment
            * JobDamage(1, multiplierParameter.Job) * RaceDamage(1, multiplierParameter.Race);
    }

    /// <summary>
    /// The strength of one person, wherever the player meets him: the damage of a second with what the guild owns for
    /// good. What a party lends him counts where the party is shown. It is gone after each return, and then nobody
    /// could be compared with whom he was an hour ago.
    /// </summary>
    public LargeNumber StrengthOf(UserAdventurerData adventurer)
    {
        var (born, own) = (adventurer.Adventurer!, WithoutParty());
        var strike = own.AdvDamageWithMultiplier(
            AdventurerGrowth.DpsOf(adventurer), born.AttackInterval, born.ToDamageMultiplierParameter());
        return Pace.StrengthOf(own, strike, born.AttackInterval);
    }

    /// <summary>The same without relics and skill board: what the adventurer takes along to another guild.</summary>
    public LargeNumber StrengthAbroad(UserAdventurerData adventurer) =>
        new Rules { Tables = Tables }.StrengthOf(adventurer);

    Rules WithoutParty() => this with
    {
        Boosts = default, DungeonDps = 0, SkillValues = EffectValues.None, Moment = new(),
    };

    public LargeNumber GoodDamage() => OfRelicsAndSkills(good_damage);
    public LargeNumber NeutralDamage() => OfRelicsAndSkills(neutral_damage);
    public LargeNumber EvilDamage() => OfRelicsAndSkills(evil_damage);
    public LargeNumber VanDamage() => OfRelicsAndSkills(van_damage);
    public LargeNumber RearDamage() => OfRelicsAndSkills(rear_damage);

    /// <summary>Who has no race deals no damage.</summary>
    public LargeNumber RaceDamage(LargeNumber def, AdventurerType.Race race) => race switch
    {
        AdventurerType.Race.human => RoundMultiplier(def * Skills(human_damage, 1)),
        AdventurerType.Race.elf => RoundMultiplier(def * Skills(elf_damage, 1)),
        AdventurerType.Race.dwarf => RoundMultiplier(def * Skills(dwarf_damage, 1)),
        AdventurerType.Race.quessil => RoundMultiplier(def * Skills(quessil_damage, 1)),
        _ => 0,
    };

    public LargeNumber JobDamage(LargeNumber def, AdventurerType.Job job) =>
        JobDamageByAttackType(def, AdventurerType.GetJobAttackType(job));

    /// <summary>Who has no job deals no damage.</summary>
    public LargeNumber JobDamageByAttackType(LargeNumber def, AdventurerType.AttackType type) =>
        type switch
        {
            AdventurerType.AttackType.Melee => OfRelicsAndSkills(melee_damage, def),
            AdventurerType.AttackType.Mystic => OfRelicsAndSkills(mystic_damage, def),
            AdventurerType.AttackType.Stealth => OfRelicsAndSkills(stealth_damage, def),
            _ => 0,
        };

    public LargeNumber BashDamage() => RoundMultiplier(
        Whole("BASH_DAMAGE_DEFAULT") * Relics(bash_damage, 1) * Board(bash_damage, 1) * Skills(bash_damage, 1)
        * OrOne(Moment.BashDmgSkillEffect));

    public LargeNumber CriticalDamage(LargeNumber attack) => attack * BashDamage();

    /// <summary>Against bosses.</summary>
    public LargeNumber NemesisDamage(LargeNumber def) => OfRelicsAndSkills(nemesis_damage, def);

    /// <summary>Against all other enemies.</summary>
    public LargeNumber MonsterDamage(LargeNumber def) => OfRelicsAndSkills(monster_damage, def);

    /// <summary>What is left of a hit when it goes on to the next enemies.</summary>
    public LargeNumber SplashDamage(LargeNumber def) => OfRelicsAndSkills(splash_damage_factor, def);

    public LargeNumber AutoAttackDamage(LargeNumber advDamage, LargeNumber slotDamage, bool ceiling) =>
        ceiling ? LargeNumber.Ceiling(advDamage * slotDamage) : advDamage * slotDamage;

    /// <summary>One strike of somebody in a slot, before chance and the enemy have their say.</summary>
    /// <param name="slotDps">What the slot adds.</param>
    /// <param name="order">Of the slot, and of the last one.</param>
    public LargeNumber StrikeInSlot(
        LargeNumber dps, float interval, AdventurerDamageMultiplierParameter fighter, LargeNumber slotDps, int order,
        int lastOrder) => AutoAttackDamage(
        AdvDamageWithMultiplier(dps, interval, fighter), SlotDamage(slotDps, order, lastOrder), ceiling: false);

    /// <summary>Each further slot starts at a fifth of its worth; the slot's boosts give that back.</summary>
    public LargeNumber SlotDPS(
        LargeNumber purchaseCost, LargeNumber slotLevel, int slotUnlockOrder, LargeNumber dpsMultiplier) =>
        purchaseCost / 30 * LargeNumber.Pow(0.2, slotUnlockOrder - 1) * slotLevel
        * Tables.PartySlotBoostData.GetBoost(slotUnlockOrder, slotLevel) * AllDamage() * dpsMultiplier;

    /// <summary>The first three slots of a full party stand in front.</summary>
    public LargeNumber SlotDamage(
        LargeNumber slotDps, int slotUnlockOrder, int maxCurrentPartySlotOrder) =>
        slotDps * (maxCurrentPartySlotOrder - slotUnlockOrder is >= 3 and <= 5
            ? VanDamage()
            : RearDamage());

    public LargeNumber AdventurerDpsAdditive(uint dungeonId, AdventurerData adventurerData) =>
        AdventurerDungeonEffectDpsAdditive(
            Tables.Dungeon.GetData(dungeonId).DungeonDetailData.AdventurerDungeonEffectGroupId, adventurerData, 0);

    public LargeNumber AdventurerDungeonEffectDpsAdditive(
        uint groupId, AdventurerData adventurerData, LargeNumber defaultValue) =>
        defaultValue + Tables.AdventurerDungeonEffectData.GetByDungeon(groupId)
            .Where(effect => effect.Condition.IsMatch(adventurerData))
            .Sum(effect => effect.DpsMultiplierIncrement);

    LargeNumber OfRelicsAndSkills(SkillEffectType type) => OfRelicsAndSkills(type, 1);

    LargeNumber OfRelicsAndSkills(SkillEffectType type, LargeNumber def) =>
        RoundMultiplier(def * Relics(type, 1) * Skills(type, 1));
}
