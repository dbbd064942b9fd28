using OSTREL.InGame;

namespace OSTREL.DEBUG;

/// <summary>What the tables of effects are written from: a run as it stands.</summary>
public sealed record RunValues
{
    public Rules Rules { get; init; } = new();

    /// <summary>By skill. What is not learned is left out.</summary>
    public IReadOnlyDictionary<ActiveSkillType, uint> SkillLevels { get; init; } =
        new Dictionary<ActiveSkillType, uint>();

    /// <summary>Of the last blow of the mirror blade, while it strikes.</summary>
    public LargeNumber BladeDamage { get; init; }

    /// <summary>The run on the screen.</summary>
    public static RunValues Now
    {
        get => GameContext.Current.GetOrAdd<RunValues>();
        set => GameContext.Current.Set(value);
    }

    public static RunValues Of(World world) => new()
    {
        Rules = Rules.Of(world),
        SkillLevels = world.Entities
            .ToList<PlayerActiveSkillState>()
            .Where(skill => skill.Level > 0)
            .ToDictionary(skill => (ActiveSkillType)skill.SkillId, skill => skill.Level),
        BladeDamage = world.Entities.First<InGameBattleRunner.MiirrorBladeTimerState>()
            .Unwrap(blade => blade.Damage, 0),
    };

    /// <summary>What a skill would raise at its level, before relics and the skill board add to it.</summary>
    public (LargeNumber First, LargeNumber Second) AtLevel(ActiveSkillType skill) =>
        SkillLevels.TryGetValue(skill, out var level)
        && MasterData.ActiveSkillLevel.FindLevel((int)skill, (int)level) is { } row
            ? (row.EffectParameter1, row.EffectParameter2)
            : (1, skill == ActiveSkillType.Rally ? 1 : 0);
}
