namespace OSTREL.InGame;

/// <summary>What the guild master's skills are good for in a fight against a boss.</summary>
static class SkillGain
{
    /// <summary>
    /// How many times as strong they make the party, all together. Those that run are paid for; but where the boss is
    /// still to come, they will be over by then.
    /// </summary>
    /// <param name="mp">The points that can pay for the skills that do not run.</param>
    /// <param name="taps">How often the player strikes in a second.</param>
    public static double Of(ReadOnlyWorld world, LargeNumber mp, double taps = SkillScales.TapsPerSecond)
    {
        if (Scales.Of(world) is not { } scales)
            return 1;
        var (rules, used) = (Rules.Of(world), new List<(ActiveSkillType, LargeNumber, LargeNumber)>());
        var isHere = Run.Of(world).Enemy.IsBoss;
        foreach (var known in world.Entities.ToList<PlayerActiveSkillState>())
        {
            var skill = MasterData.ActiveSkill.GetData(known.SkillId);
            var price = isHere && MasterSkills.IsRunning(world, known.SkillId)
                ? 0 : MasterSkills.PriceOf(rules, known.SkillId, known.Level);
            if (known.Level == 0 || price > mp || !Hurts(world, skill))
                continue;
            var (first, second, _) = MasterSkills.PowerOf(
                rules, skill, MasterData.ActiveSkillLevel.FindLevel((int)skill.Id, (int)known.Level)!);
            used.Add((skill.GetActiveSkillType, first, second));
            mp -= price;
        }
        return scales.TimesWith(used, taps);
    }

    /// <summary>Blaze is wasted on somebody who hardly taps.</summary>
    public static bool Helps(ReadOnlyWorld world, ActiveSkillData skill) =>
        skill.GetActiveSkillType != ActiveSkillType.Blaze
        || AdviceRunner.State.Of(world.Entities).UsualPace >= 1;

    public static bool Hurts(ReadOnlyWorld world, ActiveSkillData skill) =>
        skill.GetActiveSkillType != ActiveSkillType.GoldenTouch && Helps(world, skill);
}
