using System.Globalization;
using static OSTREL.Api.PlayerFloorAdvanceRequest.Validate;

namespace OSTREL.InGame;

/// <summary>Tells the server how often the player has struck the last enemy, how hard at best, and why.</summary>
public static class TapEvidence
{
    public static void Add(
        Rules rules, TapDamage record, LargeNumber damage, bool isCrit, uint playerLevel, LargeNumber partyDamage)
    {
        record.TapNum++;
        if (damage <= LargeNumber.Parse(record.MaxDamage))
            return;
        record.MaxDamage = Text(damage);
        record.ParamsData = new()
        {
            PlayerLevel = playerLevel.ToString("E", CultureInfo.InvariantCulture), IsCrit = isCrit,
            TapDamage = Text(rules.TapDamageParameter()),
            AllDamage = Text(rules.AllDamage()), PartyDamage = Text(partyDamage),
            TapDamageFromAdventurers = Text(rules.TapDamageFromAdventurer()),
            AllAdventurerDamage = Text(rules.AllAdventureDamage()),
            EvilDamage = Text(rules.EvilDamage()),
            GoodDamage = Text(rules.GoodDamage()),
            NeutralDamage = Text(rules.NeutralDamage()),
            VanDamage = Text(rules.VanDamage()),
            RearDamage = Text(rules.RearDamage()),
            BashDamage = Text(rules.BashDamage()),
            BashChance = Text(rules.BashChance()),
            NemesisDamage = Text(rules.NemesisDamage(1)),
            MonsterDamage = Text(rules.MonsterDamage(1)),
        };
    }

    static string Text(LargeNumber amount) => amount.ToString("E");
}
