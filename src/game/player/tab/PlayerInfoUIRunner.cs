namespace OSTREL.InGame;

/// <summary>The guild master's tab and all that he can do there: his skills, his magic points and his name.</summary>
public sealed partial class PlayerInfoUIRunner(FooterUI footer, PopUpUI popups) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.PlayerInfo;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            RenderPlayerInfoUI(), MpRecoveryPopup(), PlayerProfilePopup(), NameEditPopup())),
        SkillUpdater(), SkillLevelUpdater(), MpRecoveryUpdater(), ProfileUpdater(),
        Updater.CaseOf<OnBuyCountChangedMessage>(OnBuyCountChanged),
        Updater.CaseOf<CheckReturnToTownClickMessage>(OnCheckReturnToTownClick));

    static Command OnBuyCountChanged(World world, OnBuyCountChangedMessage message)
    {
        var before = InGameContents.DEFAULT_BUY_COUNT;
        world.Entities.InspectFirst<State>((ref tab) => (before, tab.BuyCount) = (tab.BuyCount, message.Magnification));
        return before == message.Magnification
            ? Command.None
            : Dispatch.Just(_ => new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
                BeginnerMissionData.CompletionEnum.TogglePurchaseButtonForGm));
    }

    /// <summary>Somebody has advised the player to go home. His tab shows him the way.</summary>
    static Command OnCheckReturnToTownClick(World world, CheckReturnToTownClickMessage message)
    {
        var left = world.Entities.First<FloorInfoState>().Unwrap(floor => floor.GetPrestigeRemainDetail().Count, 0);
        if (left > 0)
            return Dispatch.Just(_ => new PopupRunner.AsyncCloseMessage(message.EntityId, Command.Batch(
                Dispatch.Just(_ => new InGameFooterRunner.CheckSliderWindowLoadMessage(
                    ShouldGetState: true, IsUseButton: true, IsLockScaling: false, HalfSize: false,
                    (int)FooterType.PlayerInfo)),
                Dispatch.Just<OnRetornToTownClickMessage>())));
        PopupRunner.OpenMessagePopup(
            world, "", Localizer.GetString("INGAME_BossFailed_TIP_PRESTIGELIMITED"),
            Localizer.GetString("COMMON_Common_OK"), isClose: true);
        return Command.None;
    }
}
