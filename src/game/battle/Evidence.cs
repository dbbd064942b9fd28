using System.Globalization;
using static OSTREL.Api.PlayerFloorAdvanceRequest;
using static OSTREL.Api.PlayerFloorAdvanceRequest.Validate;

namespace OSTREL.InGame;

/// <summary>
/// The hardest strikes on the last enemy, by which the server judges whether the party can have left the room. Whoever
/// strikes leaves only how hard, and the rules of that moment: the reasons are written when the room is left.
/// </summary>
public sealed class Evidence
{
    /// <summary>A strike of the guild master or of his mirror blade.</summary>
    public readonly record struct Blow(
        LargeNumber Damage, bool IsCrit, Rules Rules, uint PlayerLevel, LargeNumber PartyDamage);

    /// <param name="Interval">Between two strikes, before anything makes them faster.</param>
    readonly record struct SlotBlow(
        LargeNumber Dps, bool IsCrit, Rules Rules, InGamePartyRunner.SlotState Slot,
        InGameCharacterRunner.CharacterState Fighter, float Interval);

    readonly Dictionary<int, SlotBlow> slots = [];
    int taps;
    Blow? tap, blade;

    public void Forget()
    {
        slots.Clear();
        (taps, tap, blade) = (0, null, null);
    }

    public void AddTap(Blow blow)
    {
        taps++;
        if (blow.Damage > (tap?.Damage ?? 0))
            tap = blow;
    }

    /// <param name="blow">With its damage per second.</param>
    public void AddBlade(Blow blow)
    {
        if (blow.Damage > (blade?.Damage ?? 0))
            blade = blow;
    }

    public void Add(
        Rules rules, in InGamePartyRunner.SlotState slot, in InGameCharacterRunner.CharacterState fighter,
        in InGameCharacterRunner.AttackState attack, LargeNumber damage, bool isCrit)
    {
        var dps = damage * (1 / attack.Interval);
        if (!slots.TryGetValue(slot.Order, out var best) || dps > best.Dps)
            slots[slot.Order] = new(dps, isCrit, rules, slot, fighter, attack.BaseInterval);
    }

    public Validate Write(ReadOnlyWorld world)
    {
        var hasBlade = world.Entities.Any<PlayerActiveSkillState>(
            skill => skill is { SkillId: (uint)ActiveSkillType.MirrorBlade, Level: > 0 });
        if (hasBlade)
            blade ??= Imagine(world);
        var evidence = new Validate
        {
            PartySlotDamageData = new()
            {
                MaxPartySlotDpsDatas = [.. slots.Values.OrderBy(best => best.Slot.Order).Select(Write)],
            },
        };
        evidence.TapDamageData.TapNum = taps;
        if (tap is { } hardest)
            (evidence.TapDamageData.MaxDamage, evidence.TapDamageData.ParamsData) = (
                Text(hardest.Damage), Explain(new TapDamage.Params(), hardest));
        if (blade is { } blow)
            evidence.MirrorBladeDamageData = new()
            {
                MaxDps = Text(blow.Damage), ParamsData = Explain(new MirrorBladeDamage.Params
                {
                    MirrorBladeRate = Text(blow.Rules.MirrorBladeRate(1)),
                    MiirrorBladeEffect = Text(Strikes.MirrorBladeEffect(blow.Rules)),
                }, blow),
            };
        return evidence;
    }

    /// <summary>The blow that the mirror blade would strike now, for a fight in which it has not struck.</summary>
    static Blow Imagine(ReadOnlyWorld world)
    {
        var (rules, run) = (Rules.Of(world), Run.Of(world));
        var (damage, isCrit) = Strikes.Land(
            rules, Strikes.OfMirrorBlade(rules, world.Entities, run.Player.Level), run.Enemy);
        return new(
            damage, isCrit, rules, run.Player.Level, Strikes.OfAll(rules, world.Entities, areWhole: false));
    }

    static PartySlotDamage.MaxPartySlotDpses Write(SlotBlow best)
    {
        var (dps, isCrit, rules, slot, fighter, interval) = best;
        // Who has left the guild since has still struck.
        var born = InGameCharacterRunner.FindAdventurer(fighter.Id, out _, out var adventurer)
            ? adventurer.Adventurer!
            : new();
        var growth = MasterData.AdventurerProficiency.FindByRarityAndProficiency(born.Rarity, fighter.ProficiencyNum);
        return new()
        {
            PartySlotId = slot.Order, MaxDPS = Text(dps), AdventurerDPS = born.Dps,
            AdventurerGrowthDps = (float)(growth?.GrowthDPS ?? 0),
            AdventurerDPSMultiplier = Text(1 + rules.DungeonDps),
            AdventurerDamageBoost = born.BaseDamageBoost * (growth?.GrowthLegacy.Damage ?? 0),
            AdventurerAttackInterval = interval, AdventurerAlignment = $"{fighter.Alignment}",
            AdventurerRace = $"{(AdventurerType.Race)fighter.RaceIndex}",
            AdventurerJob = $"{(AdventurerType.Job)fighter.JobIndex}", PartySlotlevel = Text(slot.Level),
            ParamsData = Explain(new PartySlotDamage.MaxPartySlotDpses.Params
            {
                AllAdventurerSpeed = Text(LargeNumberExtra.Get(rules.Moment.AllADSpeedSkillEffect, 1)),
                HumanDamage = Text(rules.RaceDamage(1, AdventurerType.Race.human)),
                ElfDamage = Text(rules.RaceDamage(1, AdventurerType.Race.elf)),
                DwarfDamage = Text(rules.RaceDamage(1, AdventurerType.Race.dwarf)),
                QuessilDamage = Text(rules.RaceDamage(1, AdventurerType.Race.quessil)),
                MeleeDamage = Text(rules.JobDamageByAttackType(1, AdventurerType.AttackType.Melee)),
                MysticDamage = Text(rules.JobDamageByAttackType(1, AdventurerType.AttackType.Mystic)),
                StealthDamage = Text(rules.JobDamageByAttackType(1, AdventurerType.AttackType.Stealth)),
            }, rules, isCrit),
        };
    }

    static T Explain<T>(T reasons, Blow blow) where T : TapDamage.Params
    {
        reasons.PlayerLevel = blow.PlayerLevel.ToString("E", CultureInfo.InvariantCulture);
        reasons.PartyDamage = Text(blow.PartyDamage);
        reasons.TapDamage = Text(blow.Rules.TapDamageParameter());
        reasons.TapDamageFromAdventurers = Text(blow.Rules.TapDamageFromAdventurer());
        return Explain(reasons, blow.Rules, blow.IsCrit);
    }

    static T Explain<T>(T reasons, Rules rules, bool isCrit) where T : StrikeParams
    {
        reasons.IsCrit = isCrit;
        reasons.AllDamage = Text(rules.AllDamage());
        reasons.AllAdventurerDamage = Text(rules.AllAdventureDamage());
        reasons.EvilDamage = Text(rules.EvilDamage());
        reasons.GoodDamage = Text(rules.GoodDamage());
        reasons.NeutralDamage = Text(rules.NeutralDamage());
        reasons.VanDamage = Text(rules.VanDamage());
        reasons.RearDamage = Text(rules.RearDamage());
        reasons.BashDamage = Text(rules.BashDamage());
        reasons.BashChance = Text(rules.BashChance());
        reasons.NemesisDamage = Text(rules.NemesisDamage(1));
        reasons.MonsterDamage = Text(rules.MonsterDamage(1));
        return reasons;
    }

    static string Text(LargeNumber amount) => amount.ToString("E");
}
