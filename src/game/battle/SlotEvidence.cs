using static OSTREL.Api.PlayerFloorAdvanceRequest.Validate;
using static OSTREL.Api.PlayerFloorAdvanceRequest.Validate.PartySlotDamage;

namespace OSTREL.InGame;

/// <summary>Tells the server the best strike from each slot on the last enemy, and why it was so good.</summary>
public static class SlotEvidence
{
    public static void Add(
        Rules rules, PartySlotDamage record, InGamePartyRunner.SlotState slot,
        InGameCharacterRunner.CharacterState fighter, InGameCharacterRunner.AttackState attack, LargeNumber damage,
        bool isCrit)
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
            AdventurerDPSMultiplier = Text(1 + rules.DungeonDps),
            AdventurerDamageBoost = born.BaseDamageBoost * (growth?.GrowthLegacy.Damage ?? 0),
            AdventurerAttackInterval = attack.BaseInterval, AdventurerAlignment = $"{fighter.Alignment}",
            AdventurerRace = $"{(AdventurerType.Race)fighter.RaceIndex}",
            AdventurerJob = $"{(AdventurerType.Job)fighter.JobIndex}", PartySlotlevel = Text(slot.Level),
            ParamsData = Reasons(rules, isCrit),
        };
        if (isKnown)
            known[place] = best;
        else
            record.MaxPartySlotDpsDatas = [.. known[..place], best, .. known[place..]];
    }

    static MaxPartySlotDpses.Params Reasons(Rules rules, bool isCrit) => new()
    {
        IsCrit = isCrit, AllDamage = Text(rules.AllDamage()),
        AllAdventurerDamage = Text(rules.AllAdventureDamage()),
        EvilDamage = Text(rules.EvilDamage()),
        GoodDamege = Text(rules.GoodDamage()),
        NeutralDamage = Text(rules.NeutralDamage()),
        VanDamage = Text(rules.VanDamage()),
        RearDamage = Text(rules.RearDamage()),
        BashDamage = Text(rules.BashDamage()),
        BashChance = Text(rules.BashChance()),
        AllAdventurerSpeed = Text(LargeNumberExtra.Get(rules.Moment.AllADSpeedSkillEffect, 1)),
        NemesisDamage = Text(rules.NemesisDamage(1)),
        MonsterDamage = Text(rules.MonsterDamage(1)),
        HumanDamage = Text(rules.RaceDamage(1, AdventurerType.Race.human)),
        ElfDamage = Text(rules.RaceDamage(1, AdventurerType.Race.elf)),
        DwarfDamage = Text(rules.RaceDamage(1, AdventurerType.Race.dwarf)),
        QuessilDamage = Text(rules.RaceDamage(1, AdventurerType.Race.quessil)),
        MeleeDamage = Text(rules.JobDamageByAttackType(1, AdventurerType.AttackType.Melee)),
        MysticDamage = Text(rules.JobDamageByAttackType(1, AdventurerType.AttackType.Mystic)),
        StealthDamage = Text(rules.JobDamageByAttackType(1, AdventurerType.AttackType.Stealth)),
    };

    static string Text(LargeNumber amount) => amount.ToString("E");
}
