namespace OSTREL.InGame;

/// <summary>One more level of a skill of the guild master.</summary>
/// <param name="Level">That he has of it.</param>
readonly record struct SkillGrowth(ActiveSkillData Skill, uint Level, LargeNumber Price)
{
    /// <summary>
    /// New skills may cost this share of the gold together. A dear one, which just can be paid, would take nearly
    /// everything from a player who has read of cheap ones.
    /// </summary>
    const double ShareToLearn = 0.5;

    public static LargeNumber CostOf(SkillGrowth[] skills) =>
        skills.Aggregate((LargeNumber)0, (sum, skill) => sum + skill.Price);

    /// <summary>
    /// What the button for all skills offers, the cheapest first. It teaches or it raises, and never both: the button
    /// says which. It raises only what costs next to nothing, or its price would leap under a hand that presses again.
    /// </summary>
    public static SkillGrowth[] ForAll(Rules rules, ReadOnlyEntityCollection entities)
    {
        var (learned, cheap) = Of(rules, entities);
        return learned.Length > 1 ? learned : cheap;
    }

    /// <summary>
    /// The cheap ones, unless the button for all has something to teach before. All levels that cost little count
    /// together: one alone is hardly felt, but whoever has long forgotten his skills misses much.
    /// </summary>
    public static Drill? DrillFor(ReadOnlyWorld world, Func<ActiveSkillData, bool> helps)
    {
        var rules = Rules.Of(world);
        var (learned, cheap) = Of(rules, world.Entities);
        if (learned.Length > 1 || cheap.Length == 0 || Scales.Of(world) is not { } scales)
            return null;
        var gold = GoldFor(rules, world.Entities) * Adviser.Small;
        uint LevelsOf(SkillGrowth growth)
        {
            var (price, levels) = rules.ActiveSkillLevelUpCost(
                gold, BuyCountUI.Max, growth.Level, growth.Skill.MaxLevel, growth.Skill.Id);
            gold -= price;
            return levels;
        }
        double StrengthWith(SkillGrowth growth, uint level) =>
            MasterSkills.WorthAt(scales, growth.Skill, level) is { Benefit: Benefit.Damage } worth
                ? 1 + worth.Share
                : 1;
        var gain = cheap.Where(growth => helps(growth.Skill)).Aggregate(1.0, (gain, growth) =>
            gain * StrengthWith(growth, growth.Level + LevelsOf(growth)) / StrengthWith(growth, growth.Level));
        return new(cheap.Length, cheap.Length == 1 ? Localizer.GetString(cheap[0].Skill.Name) : "", gain);
    }

    static LargeNumber GoldFor(Rules rules, ReadOnlyEntityCollection entities) =>
        Run.Of(entities).Gold - InGamePlayerRunner.KeptForFriends(rules, entities);

    static (SkillGrowth[] Learned, SkillGrowth[] Cheap) Of(Rules rules, ReadOnlyEntityCollection entities)
    {
        var gold = GoldFor(rules, entities);
        SkillGrowth[] skills =
        [
            .. from skill in MasterData.ActiveSkill.GetAll()
               let level = MasterSkills.LevelOf(entities, skill.Id)
               where level < skill.MaxLevel && !MasterSkills.StateOf(entities, skill.Id).IsActive
                   && (level > 0 || Run.Of(entities).Player.Level >= skill.SkillUnlockPlayerLevel)
               let price = rules.ActiveSkillLevelUpCost(0, buyCount: 1, level, skill.MaxLevel, skill.Id).Price
               orderby price
               select new SkillGrowth(skill, level, price),
        ];
        var known = skills.Where(skill => skill.Level > 0).ToArray();
        return (
            // The first time, each of them is worth a choice of its own.
            Run.Of(entities).HasReturned ? Payable(skills.Except(known), gold * ShareFor(entities)) : [],
            Payable(known, gold * Adviser.Small));
    }

    /// <summary>Whoever was told that he can pay for all of them finds all.</summary>
    static double ShareFor(ReadOnlyEntityCollection entities) =>
        AdviceRunner.State.Of(entities).Chosen is { Kind: AdviceKind.LearnSkill, Name.Length: 0 } ? 1 : ShareToLearn;

    static SkillGrowth[] Payable(IEnumerable<SkillGrowth> skills, LargeNumber gold) =>
        [.. skills.TakeWhile(skill => (gold -= skill.Price) >= 0)];
}
