namespace OSTREL.InGame;

/// <summary>
/// What the guild master's skills are good for in a fight against a boss. His MP seldom last for all of them, and which
/// ones serve best depends on his friends and on how fast he taps.
/// </summary>
static class SkillGain
{
    readonly record struct Known(ActiveSkillData Skill, LargeNumber Price, LargeNumber First, LargeNumber Second);

    /// <summary>
    /// How many times as strong the best of them make the party. Those that run are paid for; but where the boss is
    /// still to come, they will be over by then.
    /// </summary>
    /// <param name="mp">The points that can pay for the skills that do not run.</param>
    /// <param name="taps">How often the player strikes in a second.</param>
    public static double Of(ReadOnlyWorld world, LargeNumber mp, double taps = SkillScales.TapsPerSecond) =>
        BestFor(world, mp, taps).Times;

    /// <summary>The skills that hurt a boss most together, as far as the MP last.</summary>
    public static IEnumerable<ActiveSkillData> Best(ReadOnlyWorld world) =>
        BestFor(world, Run.Of(world).Mp.Mp, SkillScales.TapsPerSecond).Skills.Select(known => known.Skill);

    static (double Times, Known[] Skills) BestFor(ReadOnlyWorld world, LargeNumber mp, double taps) =>
        Scales.Of(world) is { } scales
            ? Payable([.. Hurting(world)], mp)
                .Select(set => (Times: scales.TimesWith(set.Select(known =>
                    (known.Skill.GetActiveSkillType, known.First, known.Second)), taps), set))
                .MaxBy(choice => choice.Times)
            : (1, []);

    static IEnumerable<Known> Hurting(ReadOnlyWorld world)
    {
        var (rules, isHere) = (Rules.Of(world), Run.Of(world).Enemy.IsBoss);
        foreach (var known in world.Entities.ToList<PlayerActiveSkillState>())
        {
            var skill = MasterData.ActiveSkill.GetData(known.SkillId);
            if (known.Level == 0 || !Hurts(world, skill))
                continue;
            var (first, second, _) = MasterSkills.PowerOf(
                rules, skill, MasterData.ActiveSkillLevel.FindLevel((int)skill.Id, (int)known.Level)!);
            yield return new(
                skill, isHere && MasterSkills.IsRunning(world, known.SkillId)
                    ? 0 : MasterSkills.PriceOf(rules, known.SkillId, known.Level), first, second);
        }
    }

    /// <summary>Every set that the points pay for and to which nothing can be added.</summary>
    static IEnumerable<Known[]> Payable(Known[] skills, LargeNumber mp) =>
        from choice in Enumerable.Range(0, 1 << skills.Length)
        let set = skills.Where((_, i) => (choice >> i & 1) == 1).ToArray()
        let left = set.Aggregate(mp, (left, known) => left - known.Price)
        where left >= 0 && !skills.Except(set).Any(known => known.Price <= left)
        select set;

    /// <summary>Blaze is wasted on somebody who hardly taps.</summary>
    public static bool Helps(ReadOnlyWorld world, ActiveSkillData skill) =>
        skill.GetActiveSkillType != ActiveSkillType.Blaze
        || AdviceRunner.State.Of(world.Entities).UsualPace >= 1;

    static bool Hurts(ReadOnlyWorld world, ActiveSkillData skill) =>
        skill.GetActiveSkillType != ActiveSkillType.GoldenTouch && Helps(world, skill);
}
