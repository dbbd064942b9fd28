namespace OSTREL.InGame;

/// <summary>All skills at once, the cheapest level first, as far as the gold lasts.</summary>
public sealed partial class PlayerInfoUIRunner
{
    /// <summary>A skill that can grow.</summary>
    /// <param name="To">The level that the next press on the common button brings.</param>
    /// <param name="Price">Of the level after that.</param>
    record struct Growth(ActiveSkillData Skill, uint From, uint To, LargeNumber Price)
    {
        public readonly bool HasGrown => To > From;
    }

    /// <summary>Each gets as many levels as a press on its own button brings, and is learned for the first.</summary>
    static (GoldPurchase Next, Growth[] Skills) AllSkills(Rules rules, ReadOnlyEntityCollection entities)
    {
        LargeNumber PriceAfter(ActiveSkillData skill, uint level) =>
            rules.ActiveSkillLevelUpCost(0, buyCount: 1, level, skill.MaxLevel, skill.Id).Price;

        var count = entities.First<State>().Unwrap(tab => tab.BuyCount, InGameContents.DEFAULT_BUY_COUNT);
        var gold = Run.Of(entities).Gold - InGamePlayerRunner.KeptForFriends(rules, entities);
        Growth[] skills =
        [
            .. from skill in MasterData.ActiveSkill.GetAll()
               let level = LevelOf(entities, skill.Id)
               where level < skill.MaxLevel && !StateOf(entities, skill.Id).IsActive
                   && (level > 0 || Run.Of(entities).Player.Level >= skill.SkillUnlockPlayerLevel)
               select new Growth(skill, level, level, PriceAfter(skill, level)),
        ];
        var (cost, levels) = ((LargeNumber)0, 0u);
        while (true)
        {
            var next = -1;
            for (var place = 0; place < skills.Length; place++)
                if (skills[place] is var one && one.To < one.Skill.MaxLevel
                    && (count == BuyCountUI.Max || one.To < one.From + count)
                    && (next < 0 || one.Price < skills[next].Price))
                    next = place;
            if (next < 0 || cost + skills[next].Price > gold)
                return (new(cost, levels), skills);
            ref var cheapest = ref skills[next];
            (cost, levels) = (cost + cheapest.Price, levels + 1);
            cheapest.To++;
            if (cheapest.To < cheapest.Skill.MaxLevel)
                cheapest.Price = PriceAfter(cheapest.Skill, cheapest.To);
        }
    }

    static SkillsHeadUI.Look AllSkillsOf(ReadOnlyWorld world)
    {
        var (next, skills) = AllSkills(Rules.Of(world), world.Entities);
        var growing = skills.Where(skill => skill.HasGrown).ToArray();
        return new(growing.Length, growing.All(skill => skill.From == 0), next.Cost);
    }

    static Command OnAllSkillsUp(World world, OnAllSkillsUpMessage _)
    {
        var (next, skills) = AllSkills(Rules.Of(world), world.Entities.AsReadOnly());
        return next.Buy(world, CoinChangeReason.ActiveSkillUpdate, "ActiveSkill_LevelUp", () =>
        {
            SE.Play(SEType.UseGold);
            return Command.Batch(
                skills.Where(skill => skill.HasGrown).Select(skill => Learn(world, skill.Skill, skill.To)));
        });
    }
}
