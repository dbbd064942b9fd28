using System.Text.RegularExpressions;

namespace OSTREL.InGame;

/// <summary>What an effect is worth, as short as the player reads it: ×1.25, +12.5 %.</summary>
static partial class EffectText
{
    const int Figures = 3;

    public static string Of(
        SkillEffectType effect, LargeNumber value, bool isSkillBoard = false, bool isLegacyItem = false,
        bool isActiveSkill = false)
    {
        var unit = LargeNumber.PowerOfTen(value.Exponent + 1 - Figures);
        var text = SkillEffect.GetEffectFormatValue(
            $"{effect}", value == 0 ? value : LargeNumber.Round(value / unit) * unit, isSkillBoard, isLegacyItem,
            isActiveSkill);
        return UnitBehindNumber().Replace(text.Replace('x', '×'), " ");
    }

    [GeneratedRegex("(?<=[0-9KMBT])(?=%|s$|MP)")]
    private static partial Regex UnitBehindNumber();
}
