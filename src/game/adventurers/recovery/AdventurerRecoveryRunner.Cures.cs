namespace OSTREL.InGame;

/// <summary>Conditions that end early.</summary>
public sealed partial class AdventurerRecoveryRunner
{
    Updater CureUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            PopupRunner.SpawnContent<AdventurerStatusState, RecoveryUI>(popups, () => new RecoveryUI(), BindCure),
            PopupRunner.SpawnContent<AllStatusState, RecoveryUI>(popups, () => new RecoveryUI(), BindAllCures))),
        Updater.CaseOf<ClickAdventurerStatusMsg>(OnClickAdventurerStatus),
        Updater.CaseOf<RequestAdventurerRecoveryMsg>(OnRequestAdventurerRecovery),
        Updater.CaseOf<RequestedAdventurerRecoveryMsg>(OnRequestedAdventurerRecovery),
        Updater.CaseOf<CloseMsg>((_, _) => Render.Just(
            now => PopupRunner.ClosePopupWindow<AdventurerStatusState>(now, popups))),
        Updater.CaseOf<ClickAllStatusMsg>(OnClickAllStatus),
        Updater.CaseOf<RequestAllAdventurerRecoveryMsg>(OnRequestAllAdventurerRecovery),
        Updater.CaseOf<RequestedAllAdventurerRecoveryMsg>(OnRequestedAllAdventurerRecovery));

    static Command OnClickAdventurerStatus(World world, ClickAdventurerStatusMsg message)
    {
        if (PlayerData.UserDungeonAdventurer.TryGetData(message.UserDungeonAdventurerId, out _))
            Open(world, "INGAME_AdventurerStateRecoveryUI_TITLE", new AdventurerStatusState(
                message.UserDungeonAdventurerId));
        return Command.None;
    }

    static Command OnClickAllStatus(World world, ClickAllStatusMsg _)
    {
        Open(world, "INGAME_AllStatusRecoveryUI_TITLE", new AllStatusState());
        return ReadParty(OpenType.AllStatus);
    }

    static Command BindCure(
        AdventurerStatusState state, ReadOnlyEntity entity, ReadOnlyWorld world, RecoveryUI view)
    {
        var member = PlayerData.UserDungeonAdventurer.GetData(state.UserDungeonAdventurerId);
        return Command.Batch(
            Show(view, now => RecoveryLooks.Cure(member, InGameBattleRunner.StatusOf(now, member), Purse.Of(now))),
            Dispatch.OnChangedIf(
                now => InGameBattleRunner.StatusOf(now, member).GetCurrentDuration() < 1,
                (isOver, _, _) => isOver ? new CloseMsg() : Maybe<CloseMsg>.Nothing),
            Dispatch.OnEvent(view.OnPay, (way, _) => new RequestAdventurerRecoveryMsg(member.Id, way.Type, way.Cost)));
    }

    Command BindAllCures(AllStatusState state, ReadOnlyEntity entity, ReadOnlyWorld world, RecoveryUI view)
    {
        var id = entity.Id;
        return Command.Batch(
            Show(view, now => RecoveryLooks.CureAll(Struck(now), Purse.Of(now))),
            Render.OnEvent(view.OnPay, (_, _) => popups.Close(id, PopUpUI.CloseType.OK)),
            Dispatch.OnEvent(view.OnPay, (way, _) => new RequestAllAdventurerRecoveryMsg(way.Type, way.Cost)));
    }

    /// <summary>Everybody in the party who cannot fight, and why.</summary>
    static (UserDungeonAdventurerData, StatusEffect.State Status)[] Struck(ReadOnlyWorld world) =>
    [
        .. Members.Select(member => (member, Status: InGameBattleRunner.StatusOf(world, member)))
            .Where(one => one.Status.IsOn),
    ];

    static Command OnRequestAdventurerRecovery(World world, RequestAdventurerRecoveryMsg message) =>
        Dispatch.FromTask(async (now, cancel) =>
        {
            using var mask = ApiMask.On();
            var result = await ApiList.RecoverAdventurer(
                InGameStageRunner.UserDungeonId(now), message.UserDungeonAdventurerId, message.Type, message.Cost,
                cancel);
            return new RequestedAdventurerRecoveryMsg(
                (result.Response as RecoverAdventurerResponse)?.UserDungeonAdventurerData, message.Type);
        });

    /// <summary>With the condition the reason for both popups has gone.</summary>
    static Command OnRequestedAdventurerRecovery(World world, RequestedAdventurerRecoveryMsg message) => Command.Batch(
        message.UserDungeonAdventurerData is { } healthy ? Cured(world, [healthy], message.Type) : Command.None,
        Dispatch.Just<AdventurerDetailRunner.CloseMsg>(), Dispatch.Just<CloseMsg>());

    static Command OnRequestAllAdventurerRecovery(World world, RequestAllAdventurerRecoveryMsg message) =>
        Dispatch.FromTask(async (now, cancel) =>
        {
            using var mask = ApiMask.On();
            var result = await ApiList.RecoverPartyAdventurer(
                InGameStageRunner.UserDungeonId(now), message.Type, message.Cost, cancel);
            return new RequestedAllAdventurerRecoveryMsg(
                result.Response as RecoverPartyAdventurerResponse, message.Type);
        });

    static Command OnRequestedAllAdventurerRecovery(World world, RequestedAllAdventurerRecoveryMsg message) =>
        message.Respose is { } reply ? Cured(world, reply.UserDungeonAdventurerData, message.Type) : Command.None;

    static Command Cured(World world, UserDungeonAdventurerData[] healthy, RecoveryContents.RecoveryType type)
    {
        SE.Play(SEType.LevelUpSuccess);
        PlayerData.UserDungeonAdventurer.AddOrUpdateData(healthy);
        InGameBattleRunner.ClearStatusEffect(world, [.. healthy.Select(member => member.Id)]);
        return Command.Batch(Paid(type), Dispatch.Just<OptionNoticeSettingsUIRunner.SetLocalNotificationMessage>());
    }
}
