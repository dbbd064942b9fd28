namespace OSTREL.InGame;

/// <summary>The guild master's skills: which he knows, what they cost and what they do.</summary>
static class MasterSkills
{
    /// <summary>0 while it is not learned.</summary>
    public static uint LevelOf(ReadOnlyEntityCollection entities, uint skillId)
    {
        var level = 0u;
        entities.ForEach<PlayerActiveSkillState>(skill => level = skill.SkillId == skillId ? skill.Level : level);
        return level;
    }

    public static PlayerInfoUIRunner.ActiveSkillState StateOf(ReadOnlyEntityCollection entities, uint skillId)
    {
        var found = default(PlayerInfoUIRunner.ActiveSkillState);
        entities.ForEach<PlayerInfoUIRunner.ActiveSkillState>(
            skill => found = skill.SkillId == skillId ? skill : found);
        return found;
    }

    public static bool IsRunning(ReadOnlyWorld world, uint skillId) => StateOf(world.Entities, skillId).IsActive;

    /// <summary>The skills that are not learned; none before the run has begun.</summary>
    public static List<ActiveSkillData> Unknown(ReadOnlyWorld world) =>
    [
        .. world.Entities.ToList<PlayerActiveSkillState>()
            .Where(skill => skill.Level == 0).Select(skill => MasterData.ActiveSkill.GetData(skill.SkillId))
            .OrderBy(skill => skill.Id),
    ];

    /// <summary>The MP that a skill costs at a level.</summary>
    public static LargeNumber PriceOf(Rules rules, uint skillId, uint level) => LargeNumber.Max(
        (MasterData.ActiveSkillLevel.FindLevel((int)skillId, (int)level)?.Mp ?? 0) - SavedMp(rules, skillId), 0);

    /// <summary>The MP that relics save.</summary>
    public static LargeNumber SavedMp(Rules rules, uint skillId) => (ActiveSkillType)skillId switch
    {
        ActiveSkillType.FatalAssault => rules.FatalAssaultReductionMp(0),
        ActiveSkillType.GoldenTouch => rules.GoldenTouchReductionMp(0),
        ActiveSkillType.Blaze => rules.BlazeReductionMp(0),
        ActiveSkillType.Rally => rules.RallyReductionMp(0),
        ActiveSkillType.MirrorBlade => rules.MirrorBladeReductionMp(0),
        _ => 0,
    };

    /// <summary>What a level does, with all that relics and the skill board add.</summary>
    public static (LargeNumber First, LargeNumber Second, LargeNumber Seconds) PowerOf(
        Rules rules, ActiveSkillData skill, ActiveSkillLevelData level)
    {
        var (first, second) = ((LargeNumber)level.EffectParameter1, (LargeNumber)level.EffectParameter2);
        LargeNumber seconds = skill.ActiveDuration;
        return skill.GetActiveSkillType switch
        {
            ActiveSkillType.FatalAssault => (
                rules.FatalAssaultEffect(first), rules.SecondoryFatalAssaultEffect(second),
                rules.FatalAssaultDuration(seconds)),
            ActiveSkillType.GoldenTouch => (rules.GoldenTouchEffect(first), 0, rules.GoldenTouchDuration(seconds)),
            ActiveSkillType.Blaze => (rules.BlazeEffect(first), 0, rules.BlazeDuration(seconds)),
            ActiveSkillType.Rally => (
                rules.RallyEffect(first), rules.SecondoryRallyEffect(second), rules.RallyDuration(seconds)),
            ActiveSkillType.MirrorBlade => (
                rules.MirrorBladeEffect(1, first), 0, rules.MirrorBladeDuration(seconds)),
            _ => default,
        };
    }

    /// <summary>What a skill is good for while it runs.</summary>
    public static Worth WorthAt(SkillScales scales, ActiveSkillData skill, long level)
    {
        var row = MasterData.ActiveSkillLevel.FindLevel((int)skill.Id, (int)Math.Min(level, skill.MaxLevel))!;
        var (first, second, _) = PowerOf(scales.Now, skill, row);
        return scales.OfActive(skill.GetActiveSkillType, first, second);
    }
}
