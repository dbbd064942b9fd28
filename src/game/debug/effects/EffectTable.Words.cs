/*
 * Turns a row of the table into text. Describe swaps the names in the row's Stacking for numbers,
 * which FactorOf reads from the run unless the row is whole, while the total comes from the row's
 * own formula and is not multiplied out of those numbers. TotalOf gives the total alone, found by
 * effect type, and falls back to the relic's value for an effect without a row.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using static OSTREL.Database.Master.ActiveSkillType;

namespace OSTREL.DEBUG;

// How the quantities are written down.
public static partial class EffectTable
{
    /// <summary>What an effect comes to. For one that is only a factor of others, its relic's value.</summary>
    public static LargeNumber TotalOf(RunValues run, SkillEffectType type) =>
        Array.Find(All, quantity => quantity.Type == type) is { } found
            ? found.Total(run, found.Def())
            : run.Rules.RelicValue(type, isTeleportBoost: false);

    /// <summary>Two lines: how it stacks, and the same with numbers.</summary>
    public static string Describe(RunValues run, Quantity quantity)
    {
        var def = quantity.Def();
        var total = quantity.Total(run, def);
        // Matched beforehand because the last position decides which factor is written as a
        // percentage: def 1, a relic factor of 2 and a bonus of 1.5 read 1 x 2 x 150.0 %.
        var names = Names().Matches(quantity.Stacking);
        // In a whole row the total stands in for the named factor, which holds because def is 0
        // before a plus and 1 before an x there. Without the trim, the space that many formulas
        // end with would hide the last bracket from the checks below.
        var numbers = Names().Replace(quantity.Stacking, name => name.Value switch
        {
            "def" => Write(def, Six),
            _ when quantity.IsWhole => Write(total, quantity.Format),
            _ => Write(
                FactorOf(run, quantity, name),
                quantity.Format == Percent && name.Index == names[^1].Index ? Percent : Six),
        }).Trim();
        // The outermost brackets only hold the words together, and one of them has never been opened.
        if (numbers.Count('(') < numbers.Count(')'))
            numbers = numbers[..^1];
        else if (numbers.StartsWith('(') && numbers.EndsWith(')'))
            numbers = numbers[1..^1];
        // For the power, the order of the two replacements matters: 1 x (1.02 x 30) becomes 1 ^
        // (1.02 ^ 30), and then 1 x (1.02 ^ 30).
        numbers = quantity.Type switch
        {
            SkillEffectType.monsters_per_stage => numbers.Replace('+', '-'), // so many fewer
            SkillEffectType.damage_per_owned_legacy => numbers.Replace(" x ", " ^ ").Replace(" ^ (", " x ("),
            _ => numbers,
        };
        return $"{quantity.Stacking}\n{numbers} = {Write(total, quantity.Format)}";
    }

    static LargeNumber FactorOf(RunValues run, Quantity quantity, Match name)
    {
        // What has no value leaves a product as it is, and so it does a sum.
        var isAdded = quantity.Stacking[..name.Index].TrimEnd(' ', '(', 'F', 'L', 'O', 'R').EndsWith('+');
        // Brackets and FLOOR are trimmed away before the look for a plus, so a missing
        // Adv_SplashCount in "def + FLOOR(Adv_SplashCount)" reads 0, while a missing factor after
        // an x reads 1.
        LargeNumber nothing = isAdded ? 0 : 1;
        LargeNumber Or(LargeNumber value) => LargeNumberExtra.Get(value, nothing);
        var (rules, moment) = (run.Rules, run.Rules.Moment);
        // LI_, PS_ and Adv_ names go by their prefix and the row's Type, whatever follows. The
        // first arm must stay ahead of the LI_ prefix, or allDamage would show its own relic value
        // twice. A name without an arm throws, so a new factor needs one here.
        return name.Value switch
        {
            "LI_damagePerOwnedLegacy" when quantity.Type == SkillEffectType.all_damage =>
                rules.DamagePerOwnedLegacy(1),
            ['L', 'I', '_', ..] => Or(rules.RelicValue(quantity.Type, isTeleportBoost: false)),
            ['P', 'S', '_', ..] => rules.BoardValues.Get(quantity.Type, nothing),
            ['A', 'd', 'v', '_', ..] => rules.SkillValues.Get(quantity.Type, nothing),
            "AS_bashDamage" => run.AtLevel(FatalAssault).First,
            "AS_allGold" => run.AtLevel(GoldenTouch).First,
            "AS_tapDamage" => run.AtLevel(Blaze).First,
            "AS_allAdventurerDamage" => run.AtLevel(Rally).First,
            "AS_mirrorBladeDamage" => run.AtLevel(MirrorBlade).First,
            "blazeEffect" => Or(moment.TapDmgSkillEffect),
            "rallyEffect" => Or(moment.AllADDmgSkillEffect),
            "fatalAssaultEffect" => Or(moment.BashDmgSkillEffect),
            "goldenTouchEffect" => Or(moment.AllGoldSkillEffect),
            "fatalAssaultSecondaryEffect" => moment.BashChanceSkillEffect,
            "rallySecondaryEffect" => Or(moment.AllADSpeedSkillEffect),
            "MimicDamageBonus" => Or(moment.MimicDamageBonus),
            "AllLegacyItemDamageBonus%" => 1 + rules.AllLegacyItemBonus,
            "allProbabilityBoost" => rules.AllProbabilityBoost(1),
            "allActiveSkillEffect" => rules.AllActiveSkillEffect(1),
            "allActiveSkillDuration" => rules.AllActiveSkillDuration(0),
            "allLegacyItemDamage" => rules.AllLegacyItemDamage(1),
            "teleportBoost" => rules.Boosts.FactorOf(SkillEffectType.teleport_chance, isTeleportBoost: true),
            "LegacyItemsCount" => rules.RelicValues.Count,
            "ActiveSkillCount" => run.SkillLevels.Count,
            var other => throw new InvalidOperationException($"Nobody knows the factor {other}."),
        };
    }

    /// <summary>Plain digits as long as they can be read.</summary>
    public static string Write(LargeNumber value, string format = Six) => value.Exponent < 15
        ? ((double)value).ToString(format, CultureInfo.InvariantCulture)
        : LargeNumberExtra.ScientificNotation(value, 0);

    /// <summary>
    /// Passes over x and FLOOR as whole words, and over digits such as 35, which stay in the line
    /// as written. The optional % belongs to AllLegacyItemDamageBonus%.
    /// </summary>
    [GeneratedRegex("""\b(?!x\b|FLOOR\b)[A-Za-z]\w*%?""")]
    private static partial Regex Names();
}
