using System.Globalization;
using static OSTREL.Api.PlayerFloorAdvanceRequest.Validate;

namespace OSTREL.InGame;

/// <summary>Tells the server how hard the mirror blade strikes, and why.</summary>
public static class BladeEvidence
{
    /// <summary>For a fight in which it has not struck: as if it had, this once.</summary>
    public static void Imagine(MirrorBladeDamage record, ReadOnlyWorld world)
    {
        var enemy = Run.Of(world).Enemy;
        var level = Run.Of(world).Player.Level;
        var rules = Rules.Of(world);
        var (damage, isCrit) = Strikes.Land(rules, Strikes.OfMirrorBlade(rules, world.Entities, level), enemy);
        Write(rules, record, damage, isCrit, level, Strikes.OfAll(rules, world.Entities, areWhole: false));
    }

    public static void Write(
        Rules rules, MirrorBladeDamage record, LargeNumber dps, bool isCrit, uint playerLevel, LargeNumber partyDamage)
    {
        record.MaxDps = Text(dps);
        record.ParamsData = new()
        {
            IsCrit = isCrit, PlayerLevel = playerLevel.ToString("E", CultureInfo.InvariantCulture),
            PartyDamage = Text(partyDamage), MirrorBladeRate = Text(rules.MirrorBladeRate(1)),
            TapDamage = Text(rules.TapDamageParameter()),
            AllAdventurerDamage = Text(rules.AllAdventureDamage()),
            GoodDamege = Text(rules.GoodDamage()),
            EvilDamage = Text(rules.EvilDamage()),
            NeutralDamage = Text(rules.NeutralDamage()),
            VanDamage = Text(rules.VanDamage()),
            RearDamage = Text(rules.RearDamage()),
            MiirrorBladeEffect = Text(Strikes.MirrorBladeEffect(rules)),
            AllDamage = Text(rules.AllDamage()),
            BashDamage = Text(rules.BashDamage()),
            BashChance = Text(rules.BashChance()),
            TapDamageFromAdventurers = Text(rules.TapDamageFromAdventurer()),
            NemesisDamage = Text(rules.NemesisDamage(1)),
            MonsterDamage = Text(rules.MonsterDamage(1)),
        };
    }

    static string Text(LargeNumber amount) => amount.ToString("E");
}
