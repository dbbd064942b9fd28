namespace OSTREL.InGame;

/// <summary>What an effect is worth, as short as the player reads it: ×1.25, +12.5%.</summary>
static class EffectText
{
    const int Figures = 3, FewFigures = 2;

    /// <summary>How the rules end a value, and the text in which the player reads it.</summary>
    static readonly (string Ending, string Label)[] Units =
    [
        ("%", "UNIT_PERCENT"), ("s", "UNIT_SECONDS"), ("MP/min", "UNIT_MPPERMINUTE"),
        ("/min", "UNIT_MPPERMINUTE"), ("MP", "UNIT_MP"),
    ];

    public static string Of(
        SkillEffectType effect, LargeNumber value, bool isSkillBoard = false, bool isLegacyItem = false,
        bool isActiveSkill = false)
    {
        // MP are shown and spent as whole points.
        if (effect == SkillEffectType.max_mp_cap && value > 1)
            value = LargeNumber.Round(value);
        // Of a monster or a point of MP nobody counts the hundredths.
        var isCounted = effect is SkillEffectType.mp_regen or SkillEffectType.splash_count
            or SkillEffectType.adventurer_splash_count or SkillEffectType.splash_skip
            or SkillEffectType.adventurer_splash_skip && !isSkillBoard;
        var brief = Round(value, isCounted && value < 100 ? FewFigures : Figures);
        // A factor of 1 would say that it does nothing. One more of something is as good as it reads.
        var text = SkillEffect.GetEffectFormatValue(
            $"{effect}", brief == 1 && !isCounted ? Round(value, Figures + 1) : brief, isSkillBoard, isLegacyItem,
            isActiveSkill).Replace('x', '×').Replace('-', '−');
        foreach (var (ending, label) in Units)
            if (text.EndsWith(ending, StringComparison.Ordinal))
            {
                var number = text[..^ending.Length];
                // A factor has no unit, whatever the rules put behind it.
                return number.StartsWith('×') && ending != "%" ? number
                    : Localizer.GetStringFormat(label, number);
            }
        return text;
    }

    static LargeNumber Round(LargeNumber value, int figures)
    {
        var unit = LargeNumber.PowerOfTen(value.Exponent + 1 - figures);
        return value == 0 ? value : LargeNumber.Round(value / unit) * unit;
    }
}
