using Loomwork;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What the player's relics give in this dungeon.</summary>
public static class LegacyItemEffects
{
    sealed class Table
    {
        public readonly EffectValues Values = new();
        public readonly Dictionary<SkillEffectType, Owned> Owned = [];
    }

    readonly record struct Owned(int Level, LargeNumber DamageBonus);

    static Table Current => GameContext.Current.GetOrAdd<Table>();

    public static bool HasValue(SkillEffectType key) => Current.Values.Has(key);
    public static int GetLegacyItemsCount() => Current.Values.Count;

    public static LargeNumber GetEffectValue(SkillEffectType effectType, bool isTeleportBoost) =>
        Current.Values[effectType] is { } value
            ? value * AdventurerProficiencyBoosts.GetBoostValue(effectType, isTeleportBoost)
            : 0;

    public static Maybe<int> GetEffectLevel(SkillEffectType effectType) =>
        Current.Owned.TryGetValue(effectType, out var owned) ? owned.Level : default(Maybe<int>);

    public static SkillEffectType GetEffectType(uint masterDataId) =>
        MasterData.Legacy.TryGetData(masterDataId, out var relic)
            ? GetEffectType(relic.Effect)
            : SkillEffectType.nothing;

    public static SkillEffectType GetEffectType(string effectName) =>
        SkillEffect.TryConvertType(effectName, out var type) ? type : SkillEffectType.nothing;

    public static uint ToIndex(SkillEffectType effectType) => (uint)effectType;

    /// <summary>Takes over all relics of the player. The two that raise other relics come first.</summary>
    public static void UpdateLegacyItemEffect(uint groupId)
    {
        UpdateLegacyItemEffect(SkillEffectType.all_legacy_damage_effect, groupId);
        UpdateLegacyItemEffect(SkillEffectType.all_legacy_gold_effect, groupId);
        for (var type = SkillEffectType.nothing; type < SkillEffectType.max; type++)
        {
            if (type is not (SkillEffectType.all_legacy_damage_effect or SkillEffectType.all_legacy_gold_effect))
                UpdateLegacyItemEffect(type, groupId);
        }
    }

    public static void UpdateLegacyItemEffect(SkillEffectType effectType, uint groupId)
    {
        if (Find(effectType, groupId) is { } relic
            && PlayerData.UserLegacyItems.GetUserLegacyItemData(relic.Id) is { } item)
            Take(effectType, relic, item.Level);
    }

    /// <summary>Takes over a level that the shop has just reached.</summary>
    public static void UpdateLegacyItemEffect(SkillEffectType effectType, Maybe<int> newLevel, uint groupId)
    {
        if (newLevel.TryGet(out var level) && Find(effectType, groupId) is { } relic)
            Take(effectType, relic, level);
    }

    public static void RemoveLegacyItemEffect(SkillEffectType effectType, uint groupId)
    {
        if (Find(effectType, groupId) is null)
            return;

        LogicParameters.Instance.AllLegacyItemBonus -= Current.Owned[effectType].DamageBonus;
        Current.Owned.Remove(effectType);
        Current.Values[effectType] = null;
    }

    public static void AllClearSkill()
    {
        Current.Values.Clear();
        Current.Owned.Clear();
    }

    public static void SetDummyEffect(SkillEffectType effectType, LargeNumber value) =>
        Current.Values[effectType] = value;

    static LegacyData? Find(SkillEffectType effectType, uint groupId)
    {
        var name = effectType.ToString();
        return MasterData.Legacy.GetLegacyGroup(groupId).FirstOrDefault(relic => relic.Effect == name);
    }

    static void Take(SkillEffectType effectType, LegacyData relic, int level)
    {
        var table = Current;
        var bonus = PlayerData.UserLegacyItems.CalculageLegacyDamageBouns(level, relic.LegacyDmgBouns);
        table.Owned.TryGetValue(effectType, out var former);
        table.Owned[effectType] = new(level, bonus);
        table.Values[effectType] = PlayerData.UserLegacyItems.CalculageLegacyEffect(
            level, relic.EffectPerLevel, relic.EffectExpo, relic.EffectConstant, relic.EffectCalculationType);
        LogicParameters.Instance.AllLegacyItemBonus += bonus - former.DamageBonus;
    }
}
