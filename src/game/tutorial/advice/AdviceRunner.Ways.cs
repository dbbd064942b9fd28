namespace OSTREL.InGame;

/// <summary>Where each advice leads.</summary>
public sealed partial class AdviceRunner
{
    const float PatienceWithTabs = 3;

    Command WayOf(Advice advice) => advice.Kind switch
    {
        AdviceKind.FightBoss => Dispatch.Just(_ => new InGameStageRunner.OnSwitchEnemyClickMessage(IsOn: true)),
        AdviceKind.CallFriends => Show(FooterType.PartyInfo, "CallEverybody"),
        AdviceKind.OpenSkills => Show(FooterType.PartyInfo, "RaiseEverybody", orElse: ButtonOf(advice)),
        AdviceKind.OpenPlace or AdviceKind.RaiseLevels => Show(FooterType.PartyInfo, ButtonOf(advice)),
        AdviceKind.RaiseMaster or AdviceKind.LearnSkill => Show(FooterType.PlayerInfo, ButtonOf(advice)),
        AdviceKind.LineUp => Show(FooterType.PartyInfo, "INGAME_PartyInfo_AUTO"),
        AdviceKind.Cure => Dispatch.Just<AdventurerRecoveryRunner.ClickAllStatusMsg>(),
        AdviceKind.DiscoverRelic => Show(FooterType.Artifact, "Discover"),
        AdviceKind.GoHome => Dispatch.Just<PlayerInfoUIRunner.OnRetornToTownClickMessage>(),
        AdviceKind.FurnishRoom => Dispatch.Just(_ => new InGameSkillBoardRunner.OpenMsg(ShowsPayable: true)),
        AdviceKind.OpenPresents => Dispatch.Just<InGameInboxRunner.ActiveInboxListMessage>(),
        AdviceKind.MeetNewcomers => Open(FooterType.Shop),
        AdviceKind.OpenChests => Dispatch.Just<InGameInventoryItemRunner.OpenItemBoxUIMessage>(),
        _ => Command.None,
    };

    static string ButtonOf(Advice purchase) => purchase.Kind switch
    {
        AdviceKind.RaiseMaster => PlayerStatusUI.LevelButton,
        AdviceKind.LearnSkill when purchase.Count > 0 => PlayerStatusUI.LevelButton,
        AdviceKind.LearnSkill => PlayerActiveSkillUI.LevelButton(purchase.Name),
        _ => $"Buy {purchase.Slot}",
    };

    /// <summary>
    /// How many levels one press on a slot buys. Where the player was sent it is what he was promised, whatever he buys
    /// elsewhere.
    /// </summary>
    /// <param name="usual">What he has chosen for all slots.</param>
    public static int LevelsForSlot(ReadOnlyEntityCollection entities, int slot, int usual) =>
        ChosenIn(entities) switch
        {
            var chosen when chosen.Slot != slot => usual,
            { Kind: AdviceKind.RaiseLevels } chosen => (int)chosen.Count,
            { Kind: AdviceKind.OpenSkills } => BuyCountUI.Max,
            _ => usual,
        };

    /// <summary>The same for the guild master himself.</summary>
    public static int LevelsForMaster(ReadOnlyEntityCollection entities, uint level, int usual) =>
        ChosenIn(entities) switch
        {
            { Kind: AdviceKind.RaiseMaster } => BuyCountUI.Max,
            { Kind: AdviceKind.LearnSkill } chosen when chosen.Count > level => (int)(chosen.Count - level),
            _ => usual,
        };

    /// <summary>
    /// What gold should buy, for every star and arrow. Nothing while a lesson points at somebody: the player hears one
    /// opinion.
    /// </summary>
    public static Advice BestBuy(ReadOnlyWorld world) =>
        world.Entities.Any<TutorialRunner.TaskState>(task => task is
        {
            IsCompleted: false, Data.GetCompletionEnum: TutorialData.CompletionEnum.PartySlotUnlock,
        })
            ? default
            : world.Entities.First<State>().WithDefault(default).Counsel.BestBuy;

    /// <summary>Gold does so much for the guild master himself that it is worth the way to his tab.</summary>
    public static bool LeadsToMaster(ReadOnlyWorld world) =>
        BestBuy(world).Kind is var kind and (AdviceKind.RaiseMaster or AdviceKind.LearnSkill)
        && kind == world.Entities.First<State>().WithDefault(default).Counsel.Due;

    /// <param name="button">Its name.</param>
    public static bool IsBest(ReadOnlyWorld world, string button) => ButtonOf(BestBuy(world)) == button;

    static Advice ChosenIn(ReadOnlyEntityCollection entities) =>
        entities.First<State>().WithDefault(default).Chosen;

    static Command Open(FooterType tab) => Dispatch.Just(_ => new InGameFooterRunner.CheckSliderWindowLoadMessage(
        ShouldGetState: false, IsUseButton: false, IsLockScaling: false, HalfSize: false, (int)tab));

    /// <summary>Opens the tab and shows the button there, which may lie far down in a list.</summary>
    /// <param name="orElse">The button that does it where there is no such one.</param>
    Command Show(FooterType tab, string button, string? orElse = null) => Command.Batch(
        Open(tab), Dispatch.FromLoopTask(async cancel =>
        {
            var end = Frames.Current.RealTime + TimeSpan.FromSeconds(PatienceWithTabs);
            Node? Find() => FindInPanel(button) ?? FindInPanel(orElse);
            await Frames.Current.WaitUntil(() => Find() is not null || Frames.Current.RealTime > end, cancel);
            if (Find() is not { } found)
                return new TutorialPopupRunner.ShowHintMessage(new(tab, button));
            var row = found;
            while (row.Parent is { Parent: not (null or ScrollView) })
                row = row.Parent;
            if (row.Parent?.Parent is ScrollView list)
                list.Reveal(row);
            found.Sparkle();
            _ = found.Pop();
            return new TutorialPopupRunner.ShowHintMessage(new(tab, found.Name!));
        }));

    Node? FindInPanel(string? button) => button is null ? null : layout.PanelContent.All().FirstOrDefault(node =>
        node.Name == button && node.IsVisible && node.Size.Height > 0);
}
