using System.Globalization;
using Loomwork;
using OSTREL.Common;
using OSTREL.Shared;
using static OSTREL.Api.PlayerFloorAdvanceRequest.Validate;

namespace OSTREL.InGame;

/// <summary>Tells the server how hard the mirror blade strikes, and why.</summary>
public static class BladeEvidence
{
    /// <summary>For a fight in which it has not struck: as if it had, this once.</summary>
    public static void Imagine(MirrorBladeDamage record, ReadOnlyWorld world)
    {
        var enemy = world.Entities.First<EnemyState>().WithDefault(default);
        var level = world.Entities.First<PlayerState>().WithDefault(default).Level;
        var party = PartyDamage(world.Entities);
        var isCrit = Random.Shared.NextSingle() <= (double)LogicCalculations.CalculateBashChance();
        var damage = LogicCalculations.CalculateMirrorBladeDamage(level, party, Effect);
        if (isCrit)
            damage = LogicCalculations.CalculateCriticalDamage(damage);
        damage *= enemy.IsBoss || enemy.IsMiniBoss
            ? LogicCalculations.CalculateNemesisDamage(1)
            : LogicCalculations.CalculateMonsterDamage(1);
        Write(record, LargeNumber.Ceiling(damage), isCrit, level, party);
    }

    public static void Write(
        MirrorBladeDamage record, LargeNumber dps, bool isCrit, uint playerLevel, LargeNumber partyDamage)
    {
        record.MaxDps = Text(dps);
        record.ParamsData = new()
        {
            IsCrit = isCrit, PlayerLevel = playerLevel.ToString("E", CultureInfo.InvariantCulture),
            PartyDamage = Text(partyDamage), MirrorBladeRate = Text(LogicCalculations.CalculateMirrorBladeRate(1)),
            TapDamage = Text(LogicCalculations.CalculateTapDamageParameter()),
            AllAdventurerDamage = Text(LogicCalculations.CalculateAllAdventureDamage()),
            GoodDamege = Text(LogicCalculations.CalculateGoodDamage()),
            EvilDamage = Text(LogicCalculations.CalculateEvilDamage()),
            NeutralDamage = Text(LogicCalculations.CalculateNeutralDamage()),
            VanDamage = Text(LogicCalculations.CalculateVanDamage()),
            RearDamage = Text(LogicCalculations.CalculateRearDamage()), MiirrorBladeEffect = Text(Effect),
            AllDamage = Text(LogicCalculations.CalculateAllDamage()),
            BashDamage = Text(LogicCalculations.CalculateBashDamage()),
            BashChance = Text(LogicCalculations.CalculateBashChance()),
            TapDamageFromAdventurers = Text(LogicCalculations.CalculateTapDamageFromAdventurer()),
            NemesisDamage = Text(LogicCalculations.CalculateNemesisDamage(1)),
            MonsterDamage = Text(LogicCalculations.CalculateMonsterDamage(1)),
        };
    }

    static LargeNumber Effect => LogicCalculations.CalculateMirrorBladeEffect(
        1, LogicParameters.Instance.MirrorBladeDamageActiveSkill);

    /// <summary>One blow of everybody who fights.</summary>
    static LargeNumber PartyDamage(ReadOnlyEntityCollection entities)
    {
        LargeNumber sum = 0;
        entities.ForEach<InGameCharacterRunner.CharacterState, InGameCharacterRunner.AttackState>((fighter, attack) =>
        {
            if (!entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).TryGet(out var slot)
                || slot is not { IsUnlock: true, IsEnbale: true })
                return;
            const int size = InGameContents.MAX_PARTY_ADVENTURER_NUM;
            var dps = entities.Get<InGamePartyRunner.SlotParameterState>(fighter.SlotEntityId).WithDefault(default).DPS;
            sum += LogicCalculations.CalculateAutoAttackDamage(
                LogicCalculations.CalculateAdvDamageWithMultiplier(
                    attack.DPS, attack.BaseInterval, fighter.ToDamageMultiplierParameter()),
                LogicCalculations.CalculateSlotDamage(dps, slot.Order, (slot.Order + size - 1) / size * size),
                ceiling: false);
        });
        return sum;
    }

    static string Text(LargeNumber amount) => amount.ToString("E");
}
