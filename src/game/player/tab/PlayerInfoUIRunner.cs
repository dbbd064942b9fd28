namespace OSTREL.InGame;

/// <summary>The guild master's tab and all that he can do there: his skills, his magic points and his name.</summary>
public sealed partial class PlayerInfoUIRunner(FooterUI footer, PopUpUI popups) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.PlayerInfo;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            RenderPlayerInfoUI(), MpRecoveryPopup(), PlayerProfilePopup(), NameEditPopup())),
        SkillUpdater(), MpRecoveryUpdater(), ProfileUpdater(),
        Updater.CaseOf<OnActiveSkillUpClickMessage>(OnActiveSkillUpClick),
        Updater.CaseOf<OnAllSkillsUpMessage>(OnAllSkillsUp),
        Updater.CaseOf<OnLearnClickMessage>(OnLearnClick),
        Updater.CaseOf<OnBuyCountChangedMessage>(OnBuyCountChanged));

    static Command OnBuyCountChanged(World world, OnBuyCountChangedMessage message)
    {
        var before = InGameContents.DEFAULT_BUY_COUNT;
        world.Entities.InspectFirst<State>((ref tab) => (before, tab.BuyCount) = (tab.BuyCount, message.Magnification));
        return before == message.Magnification
            ? Command.None
            : Dispatch.Just(_ => new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
                BeginnerMissionData.CompletionEnum.TogglePurchaseButtonForGm));
    }
}
