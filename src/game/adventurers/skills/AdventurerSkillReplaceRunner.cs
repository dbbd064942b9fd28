namespace OSTREL.InGame;

/// <summary>
/// New passive skills: the player chooses a shard, pays, and sees what it holds. Whatever he draws stays with the
/// server until he has taken or left it, so it is there again when the game ends in between.
/// </summary>
public sealed partial class AdventurerSkillReplaceRunner(PopUpUI popups) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.AdventurerSkillReplace;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            PopupRunner.SpawnContent<AdventurerSkillReplaceState, AdventurerSkillReplaceUI>(
                popups, () => new AdventurerSkillReplaceUI(), BindScreen),
            PopupRunner.SpawnContent<SkillResultState, PassiveSkillResultUI>(
                popups, () => new PassiveSkillResultUI(), BindResult, _ => false))),
        Updater.CaseOf<AdventurerSkillReplaceOpenMsg>(OnAdventurerSkillReplaceOpen),
        Updater.CaseOf<SetToggleMsg>(OnSetToggle),
        Updater.CaseOf<CheckSkillReplaceOpenMsg>(OnCheckSkillReplaceOpen),
        Updater.CaseOf<CheckSkillReplaceResultMsg>(OnCheckSkillReplaceResult),
        Updater.CaseOf<PopupRunner.OnPopupPreCloseMessage>(OnPopupPreClose),
        RequestUpdater(), DrawUpdater());

    Command BindScreen(
        AdventurerSkillReplaceState _, ReadOnlyEntity entity, ReadOnlyWorld world, AdventurerSkillReplaceUI view) =>
        Command.Batch(
            Render.WithEntity<AdventurerSkillReplaceState>(entity.Id).OnChanged(
                (screen, now) => (screen, Purse.Of(now), PlayerData.UserAdventurer.GetData(screen.UserAdventurerId)),
                (known, _, now) => view.Show(SkillReplaceLooks.Of(now, known.screen, known.Item2))),
            Render.WithEntity<AdventurerSkillReplaceState>(entity.Id).OnChanged(IsDone, (isDone, _, now) =>
            {
                if (isDone)
                    PopupRunner.ClosePopupWindow<AdventurerSkillReplaceState>(now, popups);
            }),
            Dispatch.OnEvent(view.SelectToggleEvent, (item, _) => new SetToggleMsg(item)),
            Dispatch.OnEvent(view.SelectHintButtonEvent, (item, now) =>
                new InGameInventoryItemRunner.OnClickSlotItemMessage(
                    Array.Find(Purse.Of(now).Items, shard => shard.ItemId == item)!)),
            Dispatch.OnEvent(view.RemoveListenable, _ => new CheckSkillReplaceOpenMsg(IsRemove: true)),
            Dispatch.OnEvent(view.ReplaceListenable, _ => new CheckSkillReplaceOpenMsg(IsRemove: false)));

    /// <summary>The new skill has been looked at, and took the last shard.</summary>
    static bool IsDone(AdventurerSkillReplaceState screen, ReadOnlyWorld world) =>
        screen.HasDrawn && !world.Entities.Any<SkillResultState>(_ => true)
        && SkillReplaceLooks.ChosenShard(screen, Purse.Of(world)) is null;

    /// <summary>What waits for an answer comes first.</summary>
    static Command OnAdventurerSkillReplaceOpen(World world, AdventurerSkillReplaceOpenMsg message)
    {
        var waiting = RetryableTransactionManager.Instance.GetCurrentTransaction();
        if (waiting.IsRetryable)
            return Dispatch.Just(_ => new RequestRetryableTransactionDetail(waiting.Id));
        var wanted = new AdventurerSkillReplaceState(
            message.UserAdventurerId, message.PassiveSkillIndex, message.ItemId, HasDrawn: false)
        {
            IsForShard = message.ItemId > 0,
        };
        var learn = IsDecided(wanted, world)
            ? Dispatch.Just(_ => new CheckSkillReplaceOpenMsg(IsRemove: false))
            : Command.None;
        if (!world.Entities.Any<AdventurerSkillReplaceState>(_ => true))
            return Command.Batch(PopupRunner.Open(world, "CARE_NEW_SKILL", wanted), learn);
        // From a shard's own window the player has chosen somebody else to learn from it.
        world.Entities.InspectFirst<AdventurerSkillReplaceState>((ref screen) => screen = wanted);
        return learn;
    }

    /// <summary>
    /// Nothing is lost by it, there is only one shard to choose, and nobody need be told that the skill would sleep:
    /// then he learns at once.
    /// </summary>
    static bool IsDecided(AdventurerSkillReplaceState screen, ReadOnlyWorld world) =>
        SkillIn(screen.UserAdventurerId, screen.PassiveSkillIndex) is null
        && (screen.IsForShard || (SkillReplaceLooks.ShardsFor(screen, Purse.Of(world)).Owned.Length == 1
            && SkillReplaceLooks.SleepOf(screen.UserAdventurerId, screen.PassiveSkillIndex, world).Length == 0));

    static Command OnSetToggle(World world, SetToggleMsg message)
    {
        world.Entities.InspectFirst<AdventurerSkillReplaceState>((ref screen) => screen.ItemId = message.ItemId);
        return Command.None;
    }

    /// <summary>Only forgetting is asked about: nothing else is lost, and the window has named the price.</summary>
    static Command OnCheckSkillReplaceOpen(World world, CheckSkillReplaceOpenMsg message)
    {
        if (!world.Entities.First<AdventurerSkillReplaceState>().TryGet(out var screen))
            return Command.None;
        var isFree = SkillIn(screen.UserAdventurerId, screen.PassiveSkillIndex) is null;
        if (!message.IsRemove)
            return Dispatch.Just(_ => new CheckSkillReplaceResultMsg(
                isFree ? CheckSkillReplaceType.Add : CheckSkillReplaceType.Replace));
        PopupRunner.OpenMessagePopup(
            world, "",
            Localizer.GetStringFormat(
                "INGAME_AdventurerSkillReplaceUI_REMOVE",
                PlayerData.UserAdventurer.GetData(screen.UserAdventurerId).Name),
            Localizer.GetString("CARE_FORGET"), Localizer.GetString("COMMON_Common_CANCEL"), isClose: true,
            Dispatch.Just(_ => new CheckSkillReplaceResultMsg(CheckSkillReplaceType.Remove)), isFinal: true);
        return Command.None;
    }

    /// <summary>Whoever wants no other skill for the one that he has forgotten is done here.</summary>
    Command OnPopupPreClose(World world, PopupRunner.OnPopupPreCloseMessage message) =>
        message.Type != PopUpUI.CloseType.OK && world.Entities.Get<RetrySkillShardState>(message.Id).TryGet(out _)
            ? Render.Just(now => PopupRunner.ClosePopupWindow<AdventurerSkillReplaceState>(now, popups))
            : Command.None;

    static UserPassiveSkillData? SkillIn(uint adventurer, uint place) =>
        PlayerData.UserAdventurer.GetData(adventurer).Adventurer!.UserPassiveSkills
            .FirstOrDefault(skill => skill.SkillIndex == place);

    /// <summary>The adventurer as the server has him now, and everybody who shows or uses his skills.</summary>
    static Command TakeIn(
        uint adventurer, uint place, UserPassiveSkillData? skill, UserDungeonAdventurerData[] inDungeons)
    {
        var own = PlayerData.UserAdventurer.GetData(adventurer);
        PlayerData.UserAdventurer.AddOrUpdateData(inDungeons is [{ UserAdventurerData: { } current }, ..]
            ? current
            : own with { Adventurer = own.Adventurer!.WithSkill(place, skill) });
        return Command.Batch(
            Dispatch.Just<AdventurerDetailRunner.UpdateDetailMsg>(), Dispatch.Just<AdventurerListRunner.RefreshMsg>(),
            Dispatch.Just(_ => new PartyInfoUIRunner.UpdateAdventurerMessage(
                IsImmediatelyReflected: true, adventurer, ShouldUnlockAPI: false)));
    }

    /// <summary>Reads anew what has been spent.</summary>
    static Command Paid { get; } = Command.Batch(
        Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.None)),
        Dispatch.Just<InGameInventoryItemRunner.RefreshItemStateMessage>());
}
