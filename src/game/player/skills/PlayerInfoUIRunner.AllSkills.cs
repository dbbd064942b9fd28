namespace OSTREL.InGame;

/// <summary>All skills at once, one level each and the cheapest first, as far as the gold lasts.</summary>
public sealed partial class PlayerInfoUIRunner
{
    readonly record struct Growth(ActiveSkillData Skill, uint Level, LargeNumber Price);

    /// <summary>
    /// It teaches or it raises, and never both: the button says which. What costs next to nothing is raised first.
    /// </summary>
    static (GoldPurchase Next, Growth[] Skills) AllSkills(Rules rules, ReadOnlyEntityCollection entities)
    {
        var (learned, cheap, raised) = GrowthsOf(rules, entities);
        var next = learned.Length > 1 ? learned : cheap.Length > 1 ? cheap : raised;
        return (new(next.Aggregate((LargeNumber)0, (sum, skill) => sum + skill.Price), (uint)next.Length), next);
    }

    static (Growth[] Learned, Growth[] Cheap, Growth[] Raised) GrowthsOf(
        Rules rules, ReadOnlyEntityCollection entities)
    {
        var gold = Run.Of(entities).Gold - InGamePlayerRunner.KeptForFriends(rules, entities);
        Growth[] skills =
        [
            .. from skill in MasterData.ActiveSkill.GetAll()
               let level = LevelOf(entities, skill.Id)
               where level < skill.MaxLevel && !StateOf(entities, skill.Id).IsActive
                   && (level > 0 || Run.Of(entities).Player.Level >= skill.SkillUnlockPlayerLevel)
               let price = rules.ActiveSkillLevelUpCost(0, buyCount: 1, level, skill.MaxLevel, skill.Id).Price
               orderby price
               select new Growth(skill, level, price),
        ];
        var known = skills.Where(skill => skill.Level > 0).ToArray();
        return (
            // The first time, each of them is worth a choice of its own.
            Run.Of(entities).Floor.PrestigeNum > 0 ? Payable(skills.Except(known), gold) : [],
            Payable(known, gold * Adviser.Small), Payable(known, gold));
    }

    /// <summary>There are none before the run has begun, for nobody has forgotten yet what he can do.</summary>
    internal static List<ActiveSkillData> UnknownSkills(ReadOnlyWorld world) =>
    [
        .. world.Entities.ToList<PlayerActiveSkillState, PlayerActiveSkillState>(skill => skill)
            .Where(skill => skill.Level == 0).Select(skill => MasterData.ActiveSkill.GetData(skill.SkillId))
            .OrderBy(skill => skill.Id),
    ];

    /// <summary>The cheap ones, unless the button for all has something to teach before.</summary>
    internal static Drill? DrillFor(ReadOnlyWorld world, Func<ActiveSkillData, bool> helps)
    {
        var (learned, cheap, _) = GrowthsOf(Rules.Of(world), world.Entities);
        if (learned.Length > 1 || cheap.Length == 0 || Scales.Of(world) is not { } scales)
            return null;
        double StrengthWith(Growth growth, uint level) =>
            WorthAt(scales, growth.Skill, level) is { Benefit: Benefit.Damage } worth ? 1 + worth.Share : 1;
        var gain = cheap.Where(growth => helps(growth.Skill)).Aggregate(1.0, (gain, growth) =>
            gain * StrengthWith(growth, growth.Level + 1) / StrengthWith(growth, growth.Level));
        return new(cheap.Length, cheap.Length == 1 ? Localizer.GetString(cheap[0].Skill.Name) : "", gain);
    }

    static Growth[] Payable(IEnumerable<Growth> skills, LargeNumber gold) =>
        [.. skills.TakeWhile(skill => (gold -= skill.Price) >= 0)];

    static SkillsHeadUI.Look AllSkillsOf(ReadOnlyWorld world)
    {
        var (next, skills) = AllSkills(Rules.Of(world), world.Entities);
        return new(skills.Length, skills.All(skill => skill.Level == 0), next.Cost);
    }

    static Command OnAllSkillsUp(World world, OnAllSkillsUpMessage _)
    {
        var (next, skills) = AllSkills(Rules.Of(world), world.Entities.AsReadOnly());
        return next.Buy(world, CoinChangeReason.ActiveSkillUpdate, "ActiveSkill_LevelUp", () =>
        {
            SE.Play(SEType.UseGold);
            return Command.Batch(skills.Select(skill => Learn(world, skill.Skill, skill.Level + 1)));
        });
    }
}
