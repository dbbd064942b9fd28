using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

// How relics come in.
public sealed partial record Rules
{
    /// <summary>What a relic does at a level, with what other relics add to it.</summary>
    public LargeNumber LegacyEffect(
        int level, double effectPerLevel, double effectExpo, int effectConstant, EffectCalculationType kind)
    {
        var effect = effectConstant + effectPerLevel * LargeNumber.Pow(level, effectExpo);
        return kind switch
        {
            EffectCalculationType.damage => AllLegacyDamageEffect(effect),
            EffectCalculationType.gold => AllLegacyGoldEffect(effect),
            _ => effect,
        };
    }

    public LargeNumber LegacyEffect(LegacyData relic, int level) => LegacyEffect(
        level, relic.EffectPerLevel, relic.EffectExpo, relic.EffectConstant, relic.EffectCalculationType);

    /// <summary>Only these relics count afterwards.</summary>
    public Rules WithRelics(uint group, IReadOnlyCollection<UserLegacyItemData> owned) =>
        RelicsOf(group, owned).Aggregate(
            this with { RelicValues = EffectValues.None, AllLegacyItemBonus = 0 },
            (rules, it) => rules with
            {
                RelicValues = rules.RelicValues.With(it.Type, rules.LegacyEffect(it.Relic, it.Level)),
                AllLegacyItemBonus = rules.AllLegacyItemBonus + it.Level * it.Relic.LegacyDmgBouns,
            });

    /// <summary>The relics of a dungeon that the player has. The two that raise other relics come first.</summary>
    IEnumerable<(SkillEffectType Type, LegacyData Relic, int Level)> RelicsOf(
        uint group, IReadOnlyCollection<UserLegacyItemData> owned)
    {
        var found = new List<(SkillEffectType Type, LegacyData Relic, int Level)>();
        foreach (var relic in Tables.Legacy.GetLegacyGroup(group).DistinctBy(relic => relic.Effect))
            if (SkillEffect.TryConvertType(relic.Effect, out var type)
                && owned.FirstOrDefault(item => item.LegacyItemId == relic.Id) is { } item)
                found.Add((type, relic, item.Level));
        return found
            .OrderByDescending(it => it.Type is SkillEffectType.all_legacy_damage_effect)
            .ThenByDescending(it => it.Type is SkillEffectType.all_legacy_gold_effect)
            .ThenBy(it => it.Type);
    }
}
