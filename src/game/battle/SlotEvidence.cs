using static OSTREL.Api.PlayerFloorAdvanceRequest.Validate;
using static OSTREL.Api.PlayerFloorAdvanceRequest.Validate.PartySlotDamage;

namespace OSTREL.InGame;

/// <summary>Tells the server the best strike from each slot on the last enemy, and why it was so good.</summary>
public static class SlotEvidence
{
    public static void Add(
        PartySlotDamage record, InGamePartyRunner.SlotState slot, InGameCharacterRunner.CharacterState fighter,
        InGameCharacterRunner.AttackState attack, LargeNumber damage, bool isCrit)
    {
        var dps = damage * (1 / attack.Interval);
        var known = record.MaxPartySlotDpsDatas;
        var place = 0;
        while (place < known.Length && known[place].PartySlotId < slot.Order)
            place++;
        var isKnown = place < known.Length && known[place].PartySlotId == slot.Order;
        if (isKnown && dps <= LargeNumber.Parse(known[place].MaxDPS))
            return;
        if (!InGameCharacterRunner.FindAdventurer(fighter.Id, out _, out var adventurer))
            return;

        var born = adventurer.Adventurer!;
        var growth = MasterData.AdventurerProficiency.FindByRarityAndProficiency(
            born.Rarity, adventurer.ProficiencyNum);
        var best = new MaxPartySlotDpses
        {
            PartySlotId = slot.Order, MaxDPS = Text(dps), AdventurerDPS = born.Dps,
            AdventurerGrowthDps = (float)(growth?.GrowthDPS ?? 0),
            AdventurerDPSMultiplier = Text(AdventurerDungeonEffects.GetTotalDpsMultiplier()),
            AdventurerDamageBoost = born.BaseDamageBoost * (growth?.GrowthLegacy.Damage ?? 0),
            AdventurerAttackInterval = attack.BaseInterval, AdventurerAlignment = $"{fighter.Alignment}",
            AdventurerRace = $"{(AdventurerType.Race)fighter.RaceIndex}",
            AdventurerJob = $"{(AdventurerType.Job)fighter.JobIndex}", PartySlotlevel = Text(slot.Level),
            ParamsData = Reasons(isCrit),
        };
        if (isKnown)
            known[place] = best;
        else
            record.MaxPartySlotDpsDatas = [.. known[..place], best, .. known[place..]];
    }

    static MaxPartySlotDpses.Params Reasons(bool isCrit) => new()
    {
        IsCrit = isCrit, AllDamage = Text(LogicCalculations.CalculateAllDamage()),
        AllAdventurerDamage = Text(LogicCalculations.CalculateAllAdventureDamage()),
        EvilDamage = Text(LogicCalculations.CalculateEvilDamage()),
        GoodDamege = Text(LogicCalculations.CalculateGoodDamage()),
        NeutralDamage = Text(LogicCalculations.CalculateNeutralDamage()),
        VanDamage = Text(LogicCalculations.CalculateVanDamage()),
        RearDamage = Text(LogicCalculations.CalculateRearDamage()),
        BashDamage = Text(LogicCalculations.CalculateBashDamage()),
        BashChance = Text(LogicCalculations.CalculateBashChance()),
        AllAdventurerSpeed = Text(LargeNumberExtra.Get(LogicParameters.Instance.AllADSpeedSkillEffect, 1)),
        NemesisDamage = Text(LogicCalculations.CalculateNemesisDamage(1)),
        MonsterDamage = Text(LogicCalculations.CalculateMonsterDamage(1)),
        HumanDamage = Text(LogicCalculations.CalculateRaceDamage(1, AdventurerType.Race.human)),
        ElfDamage = Text(LogicCalculations.CalculateRaceDamage(1, AdventurerType.Race.elf)),
        DwarfDamage = Text(LogicCalculations.CalculateRaceDamage(1, AdventurerType.Race.dwarf)),
        QuessilDamage = Text(LogicCalculations.CalculateRaceDamage(1, AdventurerType.Race.quessil)),
        MeleeDamage = Text(LogicCalculations.CalculateJobDamageByAttackType(1, AdventurerType.AttackType.Melee)),
        MysticDamage = Text(LogicCalculations.CalculateJobDamageByAttackType(1, AdventurerType.AttackType.Mystic)),
        StealthDamage = Text(LogicCalculations.CalculateJobDamageByAttackType(1, AdventurerType.AttackType.Stealth)),
    };

    static string Text(LargeNumber amount) => amount.ToString("E");
}
