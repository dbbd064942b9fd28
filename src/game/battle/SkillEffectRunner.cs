namespace OSTREL.InGame;

/// <summary>Lets the fight show which skills of the guild master are running.</summary>
public sealed class SkillEffectRunner(ISkillEffects effects) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.BattleRender;

    public Updater GetUpdater() => Updater.FromCommand(Render.OnChanged(Running, (now, before, _) =>
    {
        var changed = now ^ before.WithDefault(0);
        foreach (var skill in Enum.GetValues<ActiveSkillType>())
            if ((changed & 1 << (int)skill) != 0)
                effects.Show(skill, isRunning: (now & 1 << (int)skill) != 0);
    }));

    /// <summary>One bit for each skill.</summary>
    static int Running(ReadOnlyWorld world) => world.Entities.Fold<PlayerInfoUIRunner.ActiveSkillState, int>(
        static (running, skill) => skill.IsActive ? running | 1 << (int)skill.Type : running, 0);
}
