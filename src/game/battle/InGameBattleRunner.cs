namespace OSTREL.InGame;

/// <summary>
/// Where strikes hurt: those of the adventurers, of the player, and of his mirror blade. What is left of a strike when
/// the enemy has fallen goes on to the next ones.
/// </summary>
public sealed partial class InGameBattleRunner(IBattleLog log, IEnemyView enemyView) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.Battle;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<SelectPartyMessage>(OnSelectParty), Updater.CaseOf<InGameTapRunner.AttackMessage>(OnAttack),
        Updater.CaseOf<InGameCharacterRunner.AutoAttackMessage>(OnAutoAttack),
        Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate),
        Updater.CaseOf<MirrorBladeDamageMessage>(OnMirrorBladeDamage), Updater.CaseOf<WakeMessage>(OnWake),
        Updater.CaseOf<WakeOthersMessage>(OnWakeOthers),
        Updater.CaseOf<InGameBattleRenderRunner.ChangePartySpawnedMessage>(OnChangePartySpawned));

    /// <summary>Bosses of both kinds are hurt in the same way.</summary>
    public static LargeNumber GetEnemyDamageMultiplier(Rules rules, bool isBoss) =>
        isBoss ? rules.NemesisDamage(1) : rules.MonsterDamage(1);

    Command OnSelectParty(World world, SelectPartyMessage message)
    {
        var before = message.IsFirst ? InGameStageRunner.WatchedBefore(world.Entities) : null;
        var party = before ?? message.EntityId;
        world.Entities.InspectFirst<State>((ref battle) =>
        {
            battle.SelectPartyEntityId = party;
            battle.IsInProgress &= !message.IsFirst;
        });
        return party == EntityId.None
            ? Command.None
            : Command.Batch(
                Render.Just(_ => log.Clear()),
                Dispatch.Just(_ => new InGameCharacterRunner.ChangePartyMessage(
                    message.IsFirst, party, message.IsChangeParty)));
    }

    /// <summary>Whoever has stopped the fight to leave the dungeon starts it again himself.</summary>
    static Command OnChangePartySpawned(World world, InGameBattleRenderRunner.ChangePartySpawnedMessage _)
    {
        var isLeaving = world.Entities.Count<InGameDungeonSwitchRunner.SwitchingState>() > 0;
        world.Entities.InspectFirst<State>((ref battle) =>
            battle.IsInProgress |= !isLeaving && battle.PrestigeProgress == PrestigeProgress.None);
        return Command.None;
    }

    Command OnAutoAttack(World world, InGameCharacterRunner.AutoAttackMessage message)
    {
        var enemy = Run.Of(world).Enemy;
        if (enemy.IsDeathCompulsory || enemy.Hp <= 0 || world.Entities.First<State>().WithDefault(default)
            is not { IsInProgress: true, PrestigeProgress: PrestigeProgress.None })
            return Command.None;

        var rules = Rules.Of(world);
        LargeNumber total = 0;
        var watched = Run.Of(world).Battle.SelectPartyEntityId;
        var hits = new List<(uint Id, LargeNumber Damage)>(message.AttackCharacterIds.Count);
        var entities = world.Entities.AsReadOnly();
        var evidence = Run.Of(world).Evidence;
        entities.ForEach<InGameCharacterRunner.CharacterState, InGameCharacterRunner.AttackState>((fighter, attack) =>
        {
            if (!message.AttackCharacterIds.Contains(fighter.Id))
                return;
            var (damage, isCrit) = Strikes.Land(rules, Strikes.Of(rules, fighter, attack, entities), enemy);
            total += damage;
            if (!entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).TryGet(out var slot))
                return;
            evidence.Add(rules, slot, fighter, attack, damage, isCrit);
            if (slot.PartyEntityId == watched)
                hits.Add((fighter.Id, damage));
        });
        if (total <= 0)
            return Command.None;
        var shown = Shown(world, total);
        return Command.Batch(Hurt(world, total, SplashType.Adventurer), Render.Just(_ =>
        {
            if (shown <= 0)
                return;
            foreach (var (id, damage) in hits)
                log.Add(id, shown < total ? LargeNumber.Ceiling(damage * (shown / total)) : damage);
            enemyView.ShowPartyHit(shown);
        }));
    }

    Command OnAttack(World world, InGameTapRunner.AttackMessage message)
    {
        if (Run.Of(world).Enemy.Hp <= 0)
            return Command.None;
        if (!message.IsMirrorBladeDamage)
            WakeOthers(world, Noise);
        var type = message.IsMirrorBladeDamage ? SplashType.MirrorBlade : SplashType.Tap;
        var shown = Shown(world, message.Atk);
        var name = world.Entities.First<UserState>().Unwrap(user => user.Name, "");
        return Command.Batch(
            Hurt(world, message.Atk, type),
            message.IsMirrorBladeDamage || shown <= 0 ? Command.None : Render.Just(_ => log.AddOwn(name, shown)),
            Dispatch.Just(_ => new InGamePlayerRunner.AttackedMessage(
                shown, message.IsCrit, message.IsMirrorBladeDamage)));
    }

    /// <summary>
    /// Who stands for long although a blow was worth more than all his hit points loses less than that, and the number
    /// says how much. Any other blow is told as it was struck: what the bar still owes goes down soon.
    /// </summary>
    static LargeNumber Shown(World world, LargeNumber damage)
    {
        var (hp, least) = (Run.Of(world).Enemy.Hp, InGameEnemyRunner.LeastHp(world));
        return damage < hp || least <= 0 || !InGameEnemyRunner.StandsLong(world)
            ? damage
            : LargeNumber.Ceiling(LargeNumber.Max(hp - least, 0));
    }

    static Command Hurt(World world, LargeNumber damage, SplashType type)
    {
        var rest = LargeNumber.Max(damage - Run.Of(world).Enemy.Hp, 0);
        var left = InGameEnemyRunner.Wound(world, damage);
        SplashAttack(world, left, rest, type);
        return Dispatch.Just(_ => new InGameEnemyRunner.EnemyDamageMessage(IsCompulsoryKill: false, left));
    }

    static Command OnUpdate(World world, InGameRunner.UpdateMessage message)
    {
        if (message.Dt == 0)
            HoldDown(world);
        UpdateStatusEffectState(world);
        var interval = 0f;
        world.Entities.InspectFirst<MiirrorBladeTimerState>((ref blade) =>
        {
            if (blade.Time > blade.Interval)
                (interval, blade.Time) = (blade.Interval, 0);
            else
                blade.Time += message.Dt;
        });
        return interval > 0 ? StrikeWithBlade(world, interval) : Command.None;
    }

    static Command StrikeWithBlade(World world, float interval)
    {
        var enemy = Run.Of(world).Enemy;
        var level = Run.Of(world).Player.Level;
        var rules = Rules.Of(world);
        var blow = Strikes.OfMirrorBlade(rules, world.Entities, level);
        world.Entities.InspectFirst<MiirrorBladeTimerState>((ref blade) => blade.Damage = blow);
        var (damage, isCrit) = Strikes.Land(rules, blow, enemy);
        return Dispatch.Just(_ => new MirrorBladeDamageMessage(damage, damage * (1 / interval), isCrit));
    }

    static Command OnMirrorBladeDamage(World world, MirrorBladeDamageMessage message)
    {
        var enemy = Run.Of(world).Enemy;
        if (!enemy.Spawned || enemy.Hp <= 0 || !Run.IsInProgress(world))
            return Command.None;
        var rules = Rules.Of(world);
        Run.Of(world).Evidence.AddBlade(new(
            message.CurrentMaxDps, message.IsCrit, rules, Run.Of(world).Player.Level,
            Strikes.OfAll(rules, world.Entities, areWhole: true)));
        return Dispatch.Just(_ => new InGameTapRunner.AttackMessage(
            message.CurrentAttackDamage, message.IsCrit, IsMirrorBladeDamage: true));
    }
}
