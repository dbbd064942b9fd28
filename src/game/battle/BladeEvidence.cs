using System.Globalization;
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
        var (damage, isCrit) = Strikes.Land(Strikes.OfMirrorBlade(world.Entities, level), enemy);
        Write(record, damage, isCrit, level, Strikes.OfAll(world.Entities, areWhole: false));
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
            RearDamage = Text(LogicCalculations.CalculateRearDamage()),
            MiirrorBladeEffect = Text(Strikes.MirrorBladeEffect),
            AllDamage = Text(LogicCalculations.CalculateAllDamage()),
            BashDamage = Text(LogicCalculations.CalculateBashDamage()),
            BashChance = Text(LogicCalculations.CalculateBashChance()),
            TapDamageFromAdventurers = Text(LogicCalculations.CalculateTapDamageFromAdventurer()),
            NemesisDamage = Text(LogicCalculations.CalculateNemesisDamage(1)),
            MonsterDamage = Text(LogicCalculations.CalculateMonsterDamage(1)),
        };
    }

    static string Text(LargeNumber amount) => amount.ToString("E");
}
