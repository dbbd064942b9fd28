namespace OSTREL.InGame;

/// <summary>What strikes are worth: those of one fighter, of all together, and of the guild master's blade.</summary>
public static class Strikes
{
    /// <summary>Before chance and the enemy have their say. Nothing without a slot.</summary>
    public static LargeNumber Of(
        in InGameCharacterRunner.CharacterState fighter, in InGameCharacterRunner.AttackState attack,
        ReadOnlyEntityCollection entities)
    {
        if (!entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).TryGet(out var slot)
            || !entities.Get<InGamePartyRunner.SlotParameterState>(fighter.SlotEntityId).TryGet(out var parameters))
            return 0;
        return LogicCalculations.CalculateAutoAttackDamage(
            LogicCalculations.CalculateAdvDamageWithMultiplier(
                attack.DPS, attack.BaseInterval, fighter.ToDamageMultiplierParameter()),
            LogicCalculations.CalculateSlotDamage(
                parameters.DPS, slot.Order,
                InGamePartyRunner.MaxCurrentPartySlotOrder(entities, slot.PartyEntityId)),
            ceiling: false);
    }

    /// <summary>One strike of everybody who fights.</summary>
    /// <param name="areWhole">Each is rounded up before it counts.</param>
    public static LargeNumber OfAll(ReadOnlyEntityCollection entities, bool areWhole)
    {
        LargeNumber sum = 0;
        entities.ForEach<InGameCharacterRunner.CharacterState, InGameCharacterRunner.AttackState>((fighter, attack) =>
        {
            if (entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).WithDefault(default)
                is { IsUnlock: true, IsEnbale: true })
                sum += areWhole ? LargeNumber.Ceiling(Of(fighter, attack, entities)) : Of(fighter, attack, entities);
        });
        return sum;
    }

    public static LargeNumber OfMirrorBlade(ReadOnlyEntityCollection entities, LargeNumber playerLevel) =>
        LogicCalculations.CalculateMirrorBladeDamage(playerLevel, OfAll(entities, areWhole: false), MirrorBladeEffect);

    public static LargeNumber MirrorBladeEffect => LogicCalculations.CalculateMirrorBladeEffect(
        1, LogicParameters.Instance.MirrorBladeDamageActiveSkill);

    /// <summary>Chance may make it a bash, and bosses are hurt in another way than others.</summary>
    public static (LargeNumber Damage, bool IsCrit) Land(LargeNumber damage, EnemyState enemy)
    {
        var isCrit = Dice.Share() <= LogicCalculations.CalculateBashChance();
        if (isCrit)
            damage = LogicCalculations.CalculateCriticalDamage(damage);
        return (LargeNumber.Ceiling(damage * InGameBattleRunner.GetEnemyDamageMultiplier(enemy.IsBoss)), isCrit);
    }
}
