namespace OSTREL.InGame;

/// <summary>
/// Some mimics say what they carry before they open. Taking it is up to the player; whoever closes the window lets the
/// mimic go.
/// </summary>
public sealed partial class MimicInfoRunner(PopUpUI ui) : IInGameRunner
{
    public record struct MimicUIState(EntityId MimicEntityId, uint MimicId, uint[] SelectedSkillIds) : IState;

    public InGameOrder Order => InGameOrder.Mimic;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(_ => PopupRunner.SpawnContent<MimicUIState, MimicUI>(ui, () => new MimicUI(), Bind, width: 1040)),
        Updater.CaseOf<OpenMimicInfoMessage>(OnOpenMimicInfo));

    static Command OnOpenMimicInfo(World world, OpenMimicInfoMessage message)
    {
        if (!world.Entities.Any<MimicUIState>(_ => true))
            world.CreateEntity(
                new PopupRunner.State { TitleName = Localizer.GetString("INGAME_MimicUI_TITLE") },
                new MimicUIState(message.MimicEntityId, message.MimicId, message.SelectedSkillIds));
        return Command.None;
    }

    Command Bind(MimicUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, MimicUI view)
    {
        var (id, mimic) = (entity.Id, MasterData.MimicData.GetData(state.MimicId));
        view.SetInfo(MimicRunner.WordsOf(mimic), mimic.GetImageName());
        return Command.Batch(
            Dispatch.OnEvent(view.OnClickGetMimic, _ => new MimicOpenMessage(
                state.MimicEntityId, state.MimicId, state.SelectedSkillIds)),
            Render.OnEvent(view.OnClickGetMimic, _ => ui.Close(id, PopUpUI.CloseType.OK)));
    }
}
