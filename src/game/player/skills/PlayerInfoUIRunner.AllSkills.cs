namespace OSTREL.InGame;

/// <summary>Several skills at once, one level each and the cheapest first.</summary>
public sealed partial class PlayerInfoUIRunner
{
    const double SecondsToStand = 10;

    /// <summary>
    /// What the button for all offers. More gold would add a skill in every other second, and whoever has read of two
    /// wants neither three nor their price.
    /// </summary>
    Promise<Growth[]> offered = new([]);

    double offeredUntil, time;

    /// <param name="Level">That he has of it.</param>
    internal readonly record struct Growth(ActiveSkillData Skill, uint Level, LargeNumber Price);

    /// <summary>
    /// It teaches or it raises, and never both: the button says which. It raises only what costs next to nothing, or
    /// its price would leap under a hand that presses again.
    /// </summary>
    static Growth[] AllSkills(Rules rules, ReadOnlyEntityCollection entities)
    {
        var (learned, cheap) = GrowthsOf(rules, entities);
        return learned.Length > 1 ? learned : cheap;
    }

    static LargeNumber CostOf(Growth[] skills) =>
        skills.Aggregate((LargeNumber)0, (sum, skill) => sum + skill.Price);

    static (Growth[] Learned, Growth[] Cheap) GrowthsOf(Rules rules, ReadOnlyEntityCollection entities)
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
            Run.Of(entities).HasReturned ? Payable(skills.Except(known), gold) : [],
            Payable(known, gold * Adviser.Small));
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
        var (learned, cheap) = GrowthsOf(Rules.Of(world), world.Entities);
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

    SkillsHeadUI.Look AllSkillsOf(ReadOnlyWorld world)
    {
        time = Frames.Current.RealTime.TotalSeconds;
        // Whoever has just bought it presses for the next, and where there was no button there was nothing to read.
        if (!IsForSeveral(offered.Now) || !CanGrow(world.Entities, offered.Now))
            (offered, offeredUntil) = (new([]), 0);
        // Whoever has been sent here by the adviser looks for all that he was promised.
        if (time >= offeredUntil || AdviceRunner.State.Of(world.Entities).Chosen.Kind == AdviceKind.RaiseSkills)
            Propose(AllSkills(Rules.Of(world), world.Entities));
        var next = offered.Now;
        return new(next.Length, next.All(skill => skill.Level == 0), CostOf(next));
    }

    void Propose(Growth[] next)
    {
        if (next.SequenceEqual(offered.Now))
            return;
        offered = offered.Now.Length > 0 ? offered.Change(next, time) : new(next);
        offeredUntil = time + SecondsToStand;
    }

    /// <summary>A single skill has a button of its own.</summary>
    static bool IsForSeveral(Growth[] skills) => skills.Length > 1;

    static bool CanGrow(ReadOnlyEntityCollection entities, Growth[] skills) =>
        CostOf(skills) <= Run.Of(entities).Gold && skills.All(skill =>
            LevelOf(entities, skill.Skill.Id) == skill.Level && !StateOf(entities, skill.Skill.Id).IsActive);

    static Command OnAllSkillsUp(World world, OnAllSkillsUpMessage message)
    {
        var skills = message.Read;
        if (!CanGrow(world.Entities.AsReadOnly(), skills))
            return Command.None;
        return new GoldPurchase(CostOf(skills), (uint)skills.Length).Buy(
            world, CoinChangeReason.ActiveSkillUpdate, "ActiveSkill_LevelUp", () =>
            {
                SE.Play(SEType.UseGold);
                return Command.Batch(skills.Select(skill => Learn(world, skill.Skill, skill.Level + 1)));
            });
    }
}
