namespace OSTREL.InGame;

/// <summary>All skills at once, one level each and the cheapest first, as far as the gold lasts.</summary>
public sealed partial class PlayerInfoUIRunner
{
    readonly record struct Growth(ActiveSkillData Skill, uint Level, LargeNumber Price);

    /// <summary>Where several wait to be learned, nothing is raised: that costs a thousand times as much.</summary>
    static (GoldPurchase Next, Growth[] Skills) AllSkills(Rules rules, ReadOnlyEntityCollection entities)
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
        var learned = Payable(skills.Where(skill => skill.Level == 0), gold);
        var next = learned.Length > 1 ? learned : Payable(skills, gold);
        return (new(next.Aggregate((LargeNumber)0, (sum, skill) => sum + skill.Price), (uint)next.Length), next);
    }

    static Growth[] Payable(IEnumerable<Growth> skills, LargeNumber gold) =>
        [.. skills.TakeWhile(skill => (gold -= skill.Price) >= 0)];

    static SkillsHeadUI.Look AllSkillsOf(ReadOnlyWorld world)
    {
        // The first time, each of them is worth a choice of its own.
        if (Run.Of(world).Floor.PrestigeNum == 0)
            return default;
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
