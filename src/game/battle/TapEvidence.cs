using System.Globalization;
using static OSTREL.Api.PlayerFloorAdvanceRequest.Validate;

namespace OSTREL.InGame;

/// <summary>Tells the server how often the player has struck the last enemy, how hard at best, and why.</summary>
public static class TapEvidence
{
    public static void Add(
        TapDamage record, LargeNumber damage, bool isCrit, uint playerLevel, LargeNumber partyDamage)
    {
        record.TapNum++;
        if (damage <= LargeNumber.Parse(record.MaxDamage))
            return;
        record.MaxDamage = Text(damage);
        record.ParamsData = new()
        {
            PlayerLevel = playerLevel.ToString("E", CultureInfo.InvariantCulture), IsCrit = isCrit,
            TapDamage = Text(LogicCalculations.CalculateTapDamageParameter()),
            AllDamage = Text(LogicCalculations.CalculateAllDamage()), PartyDamage = Text(partyDamage),
            TapDamageFromAdventurers = Text(LogicCalculations.CalculateTapDamageFromAdventurer()),
            AllAdventurerDamage = Text(LogicCalculations.CalculateAllAdventureDamage()),
            EvilDamage = Text(LogicCalculations.CalculateEvilDamage()),
            GoodDamage = Text(LogicCalculations.CalculateGoodDamage()),
            NeutralDamage = Text(LogicCalculations.CalculateNeutralDamage()),
            VanDamage = Text(LogicCalculations.CalculateVanDamage()),
            RearDamage = Text(LogicCalculations.CalculateRearDamage()),
            BashDamage = Text(LogicCalculations.CalculateBashDamage()),
            BashChance = Text(LogicCalculations.CalculateBashChance()),
            NemesisDamage = Text(LogicCalculations.CalculateNemesisDamage(1)),
            MonsterDamage = Text(LogicCalculations.CalculateMonsterDamage(1)),
        };
    }

    static string Text(LargeNumber amount) => amount.ToString("E");
}
