using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>
/// Every number of the game, for client and server alike. Nothing is remembered here: a formula reads the effects, the
/// settings and the tables as they stand.
/// </summary>
public static partial class LogicCalculations
{
    const int Figures = 6;

    /// <summary>Up to six figures; what is below 1 up to five decimals. Nearly every factor ends with it.</summary>
    public static LargeNumber RoundMultiplier(LargeNumber value)
    {
        var exponent = value < 1 ? 0 : value.Exponent;
        if (exponent < Figures)
        {
            var scale = LargeNumber.PowerOfTen(Figures - 1 - exponent);
            return LargeNumber.Ceiling(value * scale) / scale;
        }
        var unit = LargeNumber.PowerOfTen(exponent - Figures + 1);
        return LargeNumber.Ceiling(value / unit) * unit;
    }

    // Where an effect comes from. What nobody raises counts as the given value: 1 in products, 0 in sums.
    static LargeNumber Relics(SkillEffectType type, LargeNumber otherwise) =>
        LargeNumberExtra.Get(LegacyItemEffects.GetEffectValue(type, isTeleportBoost: false), otherwise);

    static LargeNumber Board(SkillEffectType type, LargeNumber otherwise) => SkillBoardEffect.GetValue(type, otherwise);

    static LargeNumber Skills(SkillEffectType type, LargeNumber otherwise) =>
        AdventurerSkillEffects.GetTotalValue(type, otherwise);

    static LargeNumber OrOne(LargeNumber value) => LargeNumberExtra.Get(value, 1);

    static LogicParameters Moment => LogicParameters.Instance;

    static int Whole(string setting) => MasterData.GameIntSetting.GetDataByLabel(setting);
    static float Decimal(string setting) => MasterData.GameFloatSetting.GetDataByLabel(setting);
    static double Exact(string setting) => MasterData.GameFloatSetting.GetDoubleDataByLabel(setting);
}
