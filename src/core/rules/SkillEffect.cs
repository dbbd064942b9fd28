using System.Globalization;
using OSTREL.Shared;
using static OSTREL.Common.SkillEffectType;

namespace OSTREL.Common;

/// <summary>What holds for an effect wherever it comes from: how values merge, its name and its form.</summary>
public static class SkillEffect
{
    const int ShortFrom = 1000;

    /// <summary>The effect with exactly this name in the data.</summary>
    public static SkillEffectType ConvertTypeFormString(string str) =>
        Names.TryGetValue(str, out var type) ? type : throw new ArgumentException($"There is no effect '{str}'.");

    /// <summary>Active skills have their own words for what they raise.</summary>
    public static SkillEffectType ConvertTypeFormActiveSkill(string skill) => skill switch
    {
        "rally_effect" => all_adventurer_damage,
        "blaze_effect" => tap_damage,
        "fatal_assault_effect" => bash_damage,
        "golden_touch_effect" => all_gold,
        "mirror_blade_effect" => mirror_blade_effect,
        "rally_secondary_effect" => all_adventurers_speed,
        "fatal_assault_secondary_effect" => bash_chance,
        _ => nothing,
    };

    public static bool TryConvertType(string name, out SkillEffectType type) => Names.TryGetValue(name, out type);

    /// <summary>Two values of one effect from the same kind of source, as one.</summary>
    public static LargeNumber GetSkillValue(
        string effect, LargeNumber baseValue, LargeNumber growValue, bool isSkillBorard) =>
        GetSkillValue(ConvertTypeFormString(effect), baseValue, growValue, isSkillBorard);

    public static LargeNumber GetSkillValue(
        SkillEffectType effect, LargeNumber baseValue, LargeNumber growValue, bool isSkillBorard) =>
        RuleOf(effect).OfTwoSources switch
        {
            Merge.Multiply => baseValue * growValue,
            Merge.Add => baseValue + growValue,
            Merge.MultiplyOnBoard => isSkillBorard ? baseValue * growValue : baseValue + growValue,
            Merge.Zero => 0,
            _ => throw NotFound(effect.ToString()),
        };

    /// <summary>An adventurer's skill value, raised by what the skill board adds to all of them.</summary>
    public static LargeNumber GetSkillMultiple(Rules rules, string effect, LargeNumber effectValue) =>
        RuleOf(ConvertTypeFormString(effect)).OfAdventurers switch
        {
            Merge.Multiply => effectValue * rules.AdvSkillsMultiplicative(1),
            Merge.Add => effectValue * rules.AdvSkillsAdditive(1),
            _ => throw NotFound(effect),
        };

    public static string EffectToDisplayName(string effect) => Find(effect)?.DisplayName ?? "";

    public static string GetLegacyItemEffectFormat(string effect) => Find(effect) switch
    {
        { HasLegacyForm: true, Form: { } form } => form.Exact,
        _ => throw NotFound(effect),
    };

    public static string GetEffectFormat(string effect, bool isSkillBoard, bool isActiveSkill) =>
        Find(effect)?.Form is { } form
            ? (isSkillBoard ? form.ExactOnBoard : isActiveSkill ? form.ExactOfActiveSkill : null) ?? form.Exact
            : throw NotFound(effect);

    /// <summary>The value as the player reads it: 5 for 5 %.</summary>
    public static LargeNumber GetFixedDataValue(string effect, LargeNumber data, bool isSkillBoard) =>
        Find(effect)?.Form is { } form && form.IsPercent(isSkillBoard) ? data * 100 : data;

    public static string GetFixedDataFormat(string effect, string text) =>
        Find(effect)?.Form is { } form && form.IsPercent(isOnBoard: false) ? text.Replace(" %", "%") : text;

    /// <summary>"x2.5", "+5%" or, from a thousand on, "x1.23M".</summary>
    public static string GetEffectFormatValue(
        string effect, LargeNumber data, bool isSkillBoard, bool isLegacyItem, bool isActiveSkill)
    {
        var shown = GetFixedDataValue(effect, data, isSkillBoard);
        if (shown >= ShortFrom)
        {
            var form = Find(effect)?.Form;
            var brief = (isSkillBoard ? form?.BriefOnBoard : null) ?? form?.Brief ?? "";
            return string.Format(brief, LargeNumberExtra.ScientificNotation(shown, 0));
        }

        var exact = isLegacyItem
            ? GetLegacyItemEffectFormat(effect)
            : GetEffectFormat(effect, isSkillBoard, isActiveSkill);
        return GetFixedDataFormat(effect, string.Format(CultureInfo.InvariantCulture, exact, (double)data));
    }

    static Rule? Find(string effect) => Names.TryGetValue(effect, out var type) ? RuleOf(type) : null;
    static Rule RuleOf(SkillEffectType type) => Rules[(int)type];
    static Exception NotFound(string effect) => new InvalidOperationException($"Not Found Effect: {effect}");

    enum Merge { None, Add, Multiply, MultiplyOnBoard, Zero }

    sealed record Rule(
        SkillEffectType Type, Merge OfTwoSources, Merge OfAdventurers, string DisplayName, Form? Form,
        bool HasLegacyForm = true);

    /// <summary>How values are written: exactly below a thousand, briefly from there on.</summary>
    sealed record Form(string Exact, string Brief)
    {
        public string? ExactOnBoard { get; init; }
        public string? BriefOnBoard { get; init; }
        public string? ExactOfActiveSkill { get; init; }

        // The percent sign in a format multiplies by 100 already, so only the brief form needs the larger value.
        public bool IsPercent(bool isOnBoard) => Brief.EndsWith('%') && !(isOnBoard && BriefOnBoard != null);
    }

    static readonly Form
        Empty = new("", ""),
        Factor = new("x{0:#0.####}", "x{0}"),
        Percent = new("+{0:#0.####%}", "+{0}%"),
        Discount = new("-{0:#0.####%}", "-{0}%"),
        Seconds = new("+{0:#0.####}s", "+{0}s"),
        MpDiscount = new("-{0:#0.####}MP", "-{0}MP"),
        Mp = new("+{0:#0.####}MP", "+{0}MP"),
        Count = new("+{0:#0.####}", "+{0}"),
        Fewer = new("-{0:#0.####}", "-{0}"),
        TapShare = Percent with { ExactOnBoard = "x{0:0.####}", BriefOnBoard = "x{0}" },
        Speed = Percent with { BriefOnBoard = "x{0}", ExactOfActiveSkill = Factor.Exact },
        MpRegen = new("+{0:#0.####}MP/min", "+{0}/min")
        {
            ExactOnBoard = "x{0:#0.####}MP/min", BriefOnBoard = "x{0}",
        };

    // In the order of the effects.
    static readonly Rule[] Rules =
    [
        new(nothing, Merge.Zero, Merge.None, "", Empty),
        new(all_damage, Merge.Multiply, Merge.Multiply, "All Damage", Factor),
        new(tap_damage, Merge.Multiply, Merge.Multiply, "Tap Damage", Factor),
        new(all_adventurer_damage, Merge.Multiply, Merge.Multiply, "All Adventurer Damage", Factor),
        new(good_damage, Merge.Multiply, Merge.Multiply, "Good Damage", Factor),
        new(neutral_damage, Merge.Multiply, Merge.Multiply, "Neutral Damage", Factor),
        new(evil_damage, Merge.Multiply, Merge.Multiply, "Evil Damage", Factor),
        new(party_damage, Merge.None, Merge.None, "", null),
        new(van_damage, Merge.Multiply, Merge.Multiply, "Vanguard Damage", Factor),
        new(rear_damage, Merge.Multiply, Merge.Multiply, "Rearguard Damage", Factor),
        new(bash_damage, Merge.Multiply, Merge.Multiply, "Bash Damage", Factor),
        new(nemesis_damage, Merge.Multiply, Merge.Multiply, "Nemesis Damage", Factor),
        new(monster_damage, Merge.Multiply, Merge.Multiply, "Monster Damage", Factor),
        new(tap_damage_from_adventurers, Merge.Add, Merge.Add, "Tap Damage from Adventurers", TapShare),
        new(all_legacy_item_damage, Merge.None, Merge.None, "All Legacy Item Damage", Factor),
        new(all_gold, Merge.Multiply, Merge.Multiply, "All Gold", Factor),
        new(nemesis_gold, Merge.Multiply, Merge.Multiply, "Nemesis Gold", Factor),
        new(jackpot_gold, Merge.Multiply, Merge.Multiply, "Jackpot Gold", Factor),
        new(mimic_gold, Merge.Multiply, Merge.Multiply, "Mimic Gold", Factor),
        new(inactive_gold, Merge.Multiply, Merge.Multiply, "Inactive Gold", Factor),
        new(prestige_ap, Merge.None, Merge.None, "Return to Town AP", Factor),
        new(elevator_key, Merge.None, Merge.None, "", null),
        new(bash_chance, Merge.Add, Merge.Add, "Bash Chance", Percent),
        new(jackpot_chance, Merge.Add, Merge.Add, "Jackpot Chance", Percent),
        new(mimic_chance, Merge.Add, Merge.Add, "Mimic Chance", Percent),
        new(teleport_chance, Merge.Add, Merge.Add, "Teleport Chance", Percent),
        new(all_probability_boost, Merge.None, Merge.None, "Chance Boost", Factor),
        new(monsters_per_stage, Merge.Add, Merge.None, "Monsters per Room", Fewer),
        new(monster_hp, Merge.None, Merge.None, "All Monsters HP", Discount),
        new(nemesis_timer_duration, Merge.Add, Merge.Add, "Nemesis Timer Duration", Seconds),
        new(all_upgrade_cost, Merge.None, Merge.None, "All Upgrade Cost", Discount),
        new(slot_upgrade_cost, Merge.None, Merge.None, "Slot Upgrade Cost", Discount),
        new(all_active_skill_cooldown, Merge.None, Merge.None, "", null),
        new(all_adventurers_speed, Merge.Add, Merge.Add, "All Adventurer Speed", Speed),
        new(inactive_progress_count, Merge.Add, Merge.None, "Inactive Sneak Count", Count),
        new(max_mp_cap, Merge.Add, Merge.Add, "Maximum MP Capacity", Mp),
        new(mp_regen, Merge.MultiplyOnBoard, Merge.Add, "MP Regeneration", MpRegen),
        new(mp_refund, Merge.Add, Merge.Add, "MP Refund", Percent),
        new(all_active_skill_effect, Merge.None, Merge.None, "All Active Skill Effect", Factor),
        new(fatal_assault_effect, Merge.Multiply, Merge.None, "Fatal Assault Damage", Factor),
        new(golden_touch_effect, Merge.Multiply, Merge.None, "Golden Touch Gold", Factor),
        new(blaze_effect, Merge.Multiply, Merge.None, "Blaze Damage", Factor),
        new(rally_effect, Merge.Multiply, Merge.None, "Rally Damage", Factor),
        new(mirror_blade_effect, Merge.Multiply, Merge.Multiply, "Mirror Blade Damage", Factor),
        new(fatal_assault_secondary_effect, Merge.None, Merge.None, "", null),
        new(rally_secondary_effect, Merge.None, Merge.None, "", null),
        new(all_active_skill_duration, Merge.None, Merge.None, "All Active Skills Duration", Seconds),
        new(fatal_assault_duration, Merge.Add, Merge.None, "Fatal Assault Duration", Seconds),
        new(golden_touch_duration, Merge.Add, Merge.None, "Golden Touch Duration", Seconds),
        new(blaze_duration, Merge.Add, Merge.None, "Blaze Duration", Seconds),
        new(rally_duration, Merge.Add, Merge.None, "Rally Duration", Seconds),
        new(mirror_blade_duration, Merge.Add, Merge.None, "Mirror Blade Duration", Seconds),
        new(fatal_assault_MP, Merge.None, Merge.None, "Fatal Assault MP Cost", MpDiscount),
        new(golden_touch_MP, Merge.None, Merge.None, "Golden Touch MP Cost", MpDiscount),
        new(blaze_MP, Merge.None, Merge.None, "Blaze MP Cost", MpDiscount),
        new(rally_MP, Merge.None, Merge.None, "Rally MP Cost", MpDiscount),
        new(mirror_blade_MP, Merge.None, Merge.None, "Mirror Blade MP Cost", MpDiscount),
        new(mirror_blade_rate, Merge.Add, Merge.None, "Mirror Blade Attacks per second", Count),
        new(adventurer_skills_multiplicative, Merge.Add, Merge.None, "Multiplicative Adventurer Skill Bonus", Percent),
        new(adventurer_skills_additive, Merge.Add, Merge.None, "Additive Adventurer Skill Bonus", Percent),
        new(all_legacy_damage_effect, Merge.None, Merge.None, "Damage Legacy Item Boost", Factor),
        new(all_legacy_gold_effect, Merge.None, Merge.None, "Gold Legacy Item Boost", Factor),
        new(damage_per_owned_legacy, Merge.None, Merge.None, "Damage per owned Legacy Item", Factor),
        new(splash_damage_factor, Merge.Multiply, Merge.Multiply, "Splash Damage", Factor),
        new(splash_count, Merge.Add, Merge.Add, "Splash Count", Count, HasLegacyForm: false),
        new(splash_skip, Merge.Add, Merge.Add, "Splash Skip", Count, HasLegacyForm: false),
        new(mirror_blade_splash_skip, Merge.Add, Merge.None, "Mirror Blade Splash Skip", Count),
        new(human_damage, Merge.Multiply, Merge.Multiply, "Human Damage", Factor, HasLegacyForm: false),
        new(elf_damage, Merge.Multiply, Merge.Multiply, "Elf Damage", Factor, HasLegacyForm: false),
        new(dwarf_damage, Merge.Multiply, Merge.Multiply, "Dwarf Damage", Factor, HasLegacyForm: false),
        new(quessil_damage, Merge.Multiply, Merge.Multiply, "Quessil Damage", Factor, HasLegacyForm: false),
        new(melee_damage, Merge.Multiply, Merge.Multiply, "Melee Damage", Factor),
        new(mystic_damage, Merge.Multiply, Merge.Multiply, "Mystic Damage", Factor),
        new(stealth_damage, Merge.Multiply, Merge.Multiply, "Stealth Damage", Factor),
        new(adventurer_splash_count, Merge.Add, Merge.Add, "Adventurer Splash Count", Count),
        new(adventurer_splash_skip, Merge.Add, Merge.Add, "Adventurer Splash Skip", Count, HasLegacyForm: false),
        new(max, Merge.Zero, Merge.None, "", null),
    ];

    static readonly Dictionary<string, SkillEffectType> Names =
        Enum.GetValues<SkillEffectType>().ToDictionary(type => type.ToString());
}
