using System.Globalization;
using System.Text.RegularExpressions;
using static OSTREL.Common.LogicCalculations;

namespace OSTREL.DEBUG;

// How the quantities are written down.
public static partial class EffectTable
{
    /// <summary>How many active skills have been learned. Only the run knows it.</summary>
    public static int ActiveSkillCount
    {
        get => GameContext.Current.GetOrAdd<Learned>().Count;
        set => GameContext.Current.GetOrAdd<Learned>().Count = value;
    }

    sealed class Learned
    {
        public int Count;
    }

    static LogicParameters Moment => LogicParameters.Instance;

    /// <summary>What an effect comes to now. For one that is only a factor of others, its relic's value.</summary>
    public static LargeNumber TotalOf(SkillEffectType type) =>
        Array.Find(All, quantity => quantity.Type == type) is { } found
            ? found.Total(found.Def())
            : LegacyItemEffects.GetEffectValue(type, isTeleportBoost: false);

    /// <summary>Two lines: how it stacks, and the same with numbers.</summary>
    public static string Describe(Quantity quantity)
    {
        var def = quantity.Def();
        var total = quantity.Total(def);
        var names = Names().Matches(quantity.Stacking);
        var numbers = Names().Replace(quantity.Stacking, name => name.Value switch
        {
            "def" => Write(def, Six),
            _ when quantity.IsWhole => Write(total, quantity.Format),
            _ => Write(
                FactorOf(quantity, name),
                quantity.Format == Percent && name.Index == names[^1].Index ? Percent : Six),
        }).Trim();
        // The outermost brackets only hold the words together, and one of them has never been opened.
        if (numbers.Count('(') < numbers.Count(')'))
            numbers = numbers[..^1];
        else if (numbers.StartsWith('(') && numbers.EndsWith(')'))
            numbers = numbers[1..^1];
        numbers = quantity.Type switch
        {
            SkillEffectType.monsters_per_stage => numbers.Replace('+', '-'), // so many fewer
            SkillEffectType.damage_per_owned_legacy => numbers.Replace(" x ", " ^ ").Replace(" ^ (", " x ("),
            _ => numbers,
        };
        return $"{quantity.Stacking}\n{numbers} = {Write(total, quantity.Format)}";
    }

    static LargeNumber FactorOf(Quantity quantity, Match name)
    {
        // What has no value leaves a product as it is, and so it does a sum.
        var isAdded = quantity.Stacking[..name.Index].TrimEnd(' ', '(', 'F', 'L', 'O', 'R').EndsWith('+');
        LargeNumber nothing = isAdded ? 0 : 1;
        LargeNumber Or(LargeNumber value) => LargeNumberExtra.Get(value, nothing);
        return name.Value switch
        {
            "LI_damagePerOwnedLegacy" when quantity.Type == SkillEffectType.all_damage =>
                CalculateDamagePerOwnedLegacy(1),
            ['L', 'I', '_', ..] => Or(LegacyItemEffects.GetEffectValue(quantity.Type, isTeleportBoost: false)),
            ['P', 'S', '_', ..] => SkillBoardEffect.GetValue(quantity.Type, nothing),
            ['A', 'd', 'v', '_', ..] => AdventurerSkillEffects.GetTotalValue(quantity.Type, nothing),
            "AS_bashDamage" => Moment.BashDmgActiveSkill,
            "AS_allGold" => Moment.AllGoldActiveSkill,
            "AS_tapDamage" => Moment.TapDmgActiveSkill,
            "AS_allAdventurerDamage" => Moment.AllADDmgActiveSkill,
            "AS_mirrorBladeDamage" => Moment.MirrorBladeDamageActiveSkill,
            "blazeEffect" => Or(Moment.TapDmgSkillEffect),
            "rallyEffect" => Or(Moment.AllADDmgSkillEffect),
            "fatalAssaultEffect" => Or(Moment.BashDmgSkillEffect),
            "goldenTouchEffect" => Or(Moment.AllGoldSkillEffect),
            "fatalAssaultSecondaryEffect" => Moment.BashChanceSkillEffect,
            "rallySecondaryEffect" => Or(Moment.AllADSpeedSkillEffect),
            "MimicDamageBonus" => Or(Moment.MimicDamageBonus),
            "AllLegacyItemDamageBonus%" => 1 + Moment.AllLegacyItemBonus,
            "allProbabilityBoost" => CalculateAllProbabilityBoost(1),
            "allActiveSkillEffect" => CalculateAllActiveSkillEffect(1),
            "allActiveSkillDuration" => CalculateAllActiveSkillDuration(0),
            "allLegacyItemDamage" => CalculateAllLegacyItemDamage(1),
            "teleportBoost" => AdventurerProficiencyBoosts.GetBoostValue(SkillEffectType.teleport_chance, true),
            "LegacyItemsCount" => LegacyItemEffects.GetLegacyItemsCount(),
            "ActiveSkillCount" => ActiveSkillCount,
            var other => throw new InvalidOperationException($"Nobody knows the factor {other}."),
        };
    }

    /// <summary>Plain digits as long as they can be read.</summary>
    public static string Write(LargeNumber value, string format = Six) => value.Exponent < 15
        ? ((double)value).ToString(format, CultureInfo.InvariantCulture)
        : LargeNumberExtra.ScientificNotation(value, 0);

    [GeneratedRegex("""\b(?!x\b|FLOOR\b)[A-Za-z]\w*%?""")]
    private static partial Regex Names();
}
