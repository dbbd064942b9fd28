using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>
/// Every number of the game, for one run as it stands. A formula reads only what was handed in when the rules were
/// made, so they can be kept, and two parties can be weighed side by side. Whatever changes makes new rules.
/// </summary>
public sealed partial record Rules
{
    const int Figures = 6;

    public Tables Tables { get; init; } = new();

    /// <summary>What the relics give, before the party raises it.</summary>
    public EffectValues RelicValues { get; init; } = EffectValues.None;

    /// <summary>By how much all relics together raise all damage.</summary>
    public LargeNumber AllLegacyItemBonus { get; init; }

    public EffectValues BoardValues { get; init; } = EffectValues.None;

    /// <summary>What the party's passive skills give.</summary>
    public EffectValues SkillValues { get; init; } = EffectValues.None;

    /// <summary>What the party adds to the relics.</summary>
    public BoostData Boosts { get; init; }

    /// <summary>The share by which this dungeon makes the adventurers of the party stronger.</summary>
    public LargeNumber DungeonDps { get; init; }

    public Moment Moment { get; init; } = new();

    /// <summary>Rounds a factor up to six figures, or below 1 to five decimals. Nearly all end with it.</summary>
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

    /// <summary>A relic's value in this party.</summary>
    public LargeNumber RelicValue(SkillEffectType type, bool isTeleportBoost) =>
        RelicValues[type] is { } value ? value * Boosts.FactorOf(type, isTeleportBoost) : 0;

    // Where an effect comes from. What nobody raises counts as the given value: 1 in products, 0 in sums.
    LargeNumber Relics(SkillEffectType type, LargeNumber otherwise) =>
        LargeNumberExtra.Get(RelicValue(type, isTeleportBoost: false), otherwise);

    LargeNumber Board(SkillEffectType type, LargeNumber otherwise) => BoardValues.Get(type, otherwise);
    LargeNumber Skills(SkillEffectType type, LargeNumber otherwise) => SkillValues.Get(type, otherwise);

    static LargeNumber OrOne(LargeNumber value) => LargeNumberExtra.Get(value, 1);

    int Whole(string setting) => Tables.GameIntSetting.GetDataByLabel(setting);
    float Decimal(string setting) => Tables.GameFloatSetting.GetDataByLabel(setting);
    double Exact(string setting) => Tables.GameFloatSetting.GetDoubleDataByLabel(setting);
}
