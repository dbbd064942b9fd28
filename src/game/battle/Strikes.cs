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
        return rules.StrikeInSlot(
            attack.DpsIn(rules), attack.BaseInterval, fighter.ToDamageMultiplierParameter(), parameters.DPS,
            slot.Order, InGamePartyRunner.MaxCurrentPartySlotOrder(entities, slot.PartyEntityId));
    }

    /// <summary>
    /// What the party tab shows for somebody: whole, so that all of them add up to what it shows above.
    /// </summary>
    public static LargeNumber StrengthOf(
        Rules rules, in InGameCharacterRunner.CharacterState fighter, in InGameCharacterRunner.AttackState attack,
        ReadOnlyEntityCollection entities) =>
        LargeNumber.Ceiling(Pace.StrengthOf(rules, Of(rules, fighter, attack, entities), attack.BaseInterval));

    /// <summary>
    /// The same of all parties together, as every window shows it: with everybody on his feet. Whoever is out does not
    /// strengthen the others either, and that would be missing too.
    /// </summary>
    public static LargeNumber StrengthOfAll(ReadOnlyWorld world)
    {
        LargeNumber sum = 0;
        ForEachWell(world, (_, strength) => sum += strength);
        return sum;
    }

    /// <param name="tell">Hears the order of somebody's slot, and how strong he is there.</param>
    public static void ForEachWell(ReadOnlyWorld world, Action<int, LargeNumber> tell)
    {
        var (rules, entities) = (Rules.Of(world), world.Entities);
        var whole = InGamePartyRunner.WithFighters(rules, world, areAllWell: true);
        // The slots' own damage was worked out with the rules as they are.
        var more = whole.AllDamage() / rules.AllDamage();
        entities.ForEach<InGameCharacterRunner.CharacterState, InGameCharacterRunner.AttackState>((fighter, attack) =>
        {
            if (entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).WithDefault(default)
                is { IsUnlock: true, IsEnbale: true, Order: var order })
                tell(order, LargeNumber.Ceiling(Pace.StrengthOf(
                    whole, Of(whole, fighter, attack, entities) * more, attack.BaseInterval)));
        });
    }

    /// <summary>One strike of everybody who fights.</summary>
    /// <param name="areWhole">Each is rounded up before it counts.</param>
    public static LargeNumber OfAll(Rules rules, ReadOnlyEntityCollection entities, bool areWhole) =>
        Sum(entities, (fighter, attack) => areWhole
            ? LargeNumber.Ceiling(Of(rules, fighter, attack, entities))
            : Of(rules, fighter, attack, entities));

    /// <summary>What strikes of everybody who fights bring in a second, before chance and the enemy.</summary>
    public static LargeNumber PerSecond(Rules rules, ReadOnlyEntityCollection entities) =>
        Sum(entities, (fighter, attack) => Of(rules, fighter, attack, entities) / attack.Interval);

    /// <summary>The same of the player's own hand, at his usual pace.</summary>
    public static LargeNumber OfHandPerSecond(Rules rules, ReadOnlyEntityCollection entities) =>
        AdviceRunner.State.Of(entities).UsualPace * rules.TotalTapDamage(
            Run.Of(entities).Player.Level, OfAll(rules, entities, areWhole: false), ceiling: false);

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
