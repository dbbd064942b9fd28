namespace OSTREL.InGame;

/// <summary>Nobody has to leave the party's or the relics' tab to use a skill against a boss.</summary>
public sealed class FightSkillsRunner(InGameLayout layout) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.PlayerInfo;

    public Updater GetUpdater() => Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((_, _) => Show());

    Command Show()
    {
        var skills = MasterData.ActiveSkill.GetAll();
        var view = new FightSkillsUI(skills.Select(PlayerInfoUIRunner.SkillOf));
        layout.Panel.Add(view);
        return Command.Batch(
        [
            Render.OnChanged(IsDue, (isDue, _, _) => view.IsVisible = isDue),
            Render.OnChanged(world => (int)Run.Of(world).Mp.Mp, (mp, _, _) => view.ShowPoints(mp)),
            Dispatch.OnEvent(view.OnDrink, _ => new PlayerInfoUIRunner.OpenMpRecoveryUIMessage()),
            .. skills.Select((skill, place) => Bind(skill, view, place)),
        ]);
    }

    static Command Bind(ActiveSkillData skill, FightSkillsUI view, int place) => Command.Batch(
        Render.OnChanged(
            world => PlayerInfoUIRunner.SlotOf(world, skill), (look, _, _) => view.ShowSkill(place, look)),
        Dispatch.OnEvent(
            view.Slots[place].OnSkillButtonClick, _ => new PlayerInfoUIRunner.OnApplySkillMessage(skill.Id)),
        Dispatch.OnEvent(view.Slots[place].OnDrink, _ => new PlayerInfoUIRunner.OpenMpRecoveryUIMessage()));

    /// <summary>The master's own tab has them larger.</summary>
    static bool IsDue(ReadOnlyWorld world) =>
        !world.Entities.Any<PlayerInfoUIRunner.State>(static _ => true)
        && world.Entities.Any<PlayerActiveSkillState>(static skill => skill.Level > 0);
}
