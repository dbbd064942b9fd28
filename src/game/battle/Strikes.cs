namespace OSTREL.InGame;

/// <summary>What strikes are worth: those of one fighter, of all together, and of the guild master's blade.</summary>
public static class Strikes
{
    /// <summary>Before chance and the enemy have their say. Nothing without a slot.</summary>
    public static LargeNumber Of(
        Rules rules, in InGameCharacterRunner.CharacterState fighter, in InGameCharacterRunner.AttackState attack,
        ReadOnlyEntityCollection entities)
    {
        if (!entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).TryGet(out var slot)
            || !entities.Get<InGamePartyRunner.SlotParameterState>(fighter.SlotEntityId).TryGet(out var parameters))
            return 0;
        return rules.AutoAttackDamage(
            rules.AdvDamageWithMultiplier(
                attack.DpsIn(rules), attack.BaseInterval, fighter.ToDamageMultiplierParameter()),
            rules.SlotDamage(
                parameters.DPS, slot.Order,
                InGamePartyRunner.MaxCurrentPartySlotOrder(entities, slot.PartyEntityId)),
            ceiling: false);
    }

    /// <summary>
    /// What the party tab shows for somebody: whole, so that all of them add up to what it shows above.
    /// </summary>
    public static LargeNumber StrengthOf(
        Rules rules, in InGameCharacterRunner.CharacterState fighter, in InGameCharacterRunner.AttackState attack,
        ReadOnlyEntityCollection entities) =>
        LargeNumber.Ceiling(Pace.StrengthOf(rules, Of(rules, fighter, attack, entities), attack.BaseInterval));

    /// <summary>The same of everybody who fights.</summary>
    public static LargeNumber StrengthOfAll(Rules rules, ReadOnlyEntityCollection entities) =>
        Sum(entities, (fighter, attack) => StrengthOf(rules, fighter, attack, entities));

    /// <summary>One strike of everybody who fights.</summary>
    /// <param name="areWhole">Each is rounded up before it counts.</param>
    public static LargeNumber OfAll(Rules rules, ReadOnlyEntityCollection entities, bool areWhole) =>
        Sum(entities, (fighter, attack) => areWhole
            ? LargeNumber.Ceiling(Of(rules, fighter, attack, entities))
            : Of(rules, fighter, attack, entities));

    /// <summary>What strikes of everybody who fights bring in a second, before chance and the enemy.</summary>
    public static LargeNumber PerSecond(Rules rules, ReadOnlyEntityCollection entities) =>
        Sum(entities, (fighter, attack) => Of(rules, fighter, attack, entities) / attack.Interval);

    public static LargeNumber OfMirrorBlade(
        Rules rules, ReadOnlyEntityCollection entities, LargeNumber playerLevel) =>
        rules.MirrorBladeDamage(playerLevel, OfAll(rules, entities, areWhole: false), MirrorBladeEffect(rules));

    public static LargeNumber MirrorBladeEffect(Rules rules) => rules.MirrorBladeEffect(
        1, LargeNumberExtra.Get(rules.Moment.MirrorBladeDamageActiveSkill, 1));

    static LargeNumber Sum(
        ReadOnlyEntityCollection entities,
        Func<InGameCharacterRunner.CharacterState, InGameCharacterRunner.AttackState, LargeNumber> damageOf)
    {
        LargeNumber sum = 0;
        entities.ForEach<InGameCharacterRunner.CharacterState, InGameCharacterRunner.AttackState>((fighter, attack) =>
        {
            if (entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).WithDefault(default)
                is { IsUnlock: true, IsEnbale: true })
                sum += damageOf(fighter, attack);
        });
        return sum;
    }

    /// <summary>Chance may make it a bash, and bosses are hurt in another way than others.</summary>
    public static (LargeNumber Damage, bool IsCrit) Land(Rules rules, LargeNumber damage, EnemyState enemy)
    {
        var isCrit = Dice.Share() <= rules.BashChance();
        if (isCrit)
            damage = rules.CriticalDamage(damage);
        return (LargeNumber.Ceiling(damage * InGameBattleRunner.GetEnemyDamageMultiplier(rules, enemy.IsBoss)), isCrit);
    }
}
