using Loomwork;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What the player's relics give in this dungeon.</summary>
[Obsolete(HiddenState.Advice, DiagnosticId = HiddenState.Id)]
public static class LegacyItemEffects
{
    /// <summary>By effect. Only the levels and what is taken back later; what counts stands in the rules.</summary>
    sealed class Table : Dictionary<SkillEffectType, Owned>;

    readonly record struct Owned(int Level, LargeNumber DamageBonus);

    static Table Current => GameContext.Current.GetOrAdd<Table>();

    static EffectValues Values
    {
        get => LogicCalculations.Now.RelicValues;
        set => LogicCalculations.Now = LogicCalculations.Now with { RelicValues = value };
    }

    public static bool HasValue(SkillEffectType key) => Values.Has(key);
    public static int GetLegacyItemsCount() => Values.Count;

    public static LargeNumber GetEffectValue(SkillEffectType effectType, bool isTeleportBoost) =>
        LogicCalculations.Now.RelicValue(effectType, isTeleportBoost);

    public static Maybe<int> GetEffectLevel(SkillEffectType effectType) =>
        Current.TryGetValue(effectType, out var owned) ? owned.Level : default(Maybe<int>);

    public static SkillEffectType GetEffectType(uint masterDataId) =>
        MasterData.Legacy.TryGetData(masterDataId, out var relic)
            ? GetEffectType(relic.Effect)
            : SkillEffectType.nothing;

    public static SkillEffectType GetEffectType(string effectName) =>
        SkillEffect.TryConvertType(effectName, out var type) ? type : SkillEffectType.nothing;

    public static uint ToIndex(SkillEffectType effectType) => (uint)effectType;

    /// <summary>Takes over all relics of the player.</summary>
    public static void UpdateLegacyItemEffect(uint groupId)
    {
        foreach (var (type, relic, level) in
            LogicCalculations.Now.RelicsOf(groupId, PlayerData.UserLegacyItems.GetAll()).ToArray())
            Take(type, relic, level);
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

        LogicParameters.Instance.AllLegacyItemBonus -= Current[effectType].DamageBonus;
        Current.Remove(effectType);
        Values = Values.With(effectType, null);
    }

    public static void AllClearSkill()
    {
        Current.Clear();
        Values = EffectValues.None;
    }

    public static void SetDummyEffect(SkillEffectType effectType, LargeNumber value) =>
        Values = Values.With(effectType, value);

    static LegacyData? Find(SkillEffectType effectType, uint groupId)
    {
        var name = effectType.ToString();
        return MasterData.Legacy.GetLegacyGroup(groupId).FirstOrDefault(relic => relic.Effect == name);
    }

    static void Take(SkillEffectType effectType, LegacyData relic, int level)
    {
        Current.TryGetValue(effectType, out var former);
        Current[effectType] = new(
            level, PlayerData.UserLegacyItems.CalculageLegacyDamageBouns(level, relic.LegacyDmgBouns));
        LogicCalculations.Now = LogicCalculations.Now.WithRelic(effectType, relic, level, former.DamageBonus);
    }
}
