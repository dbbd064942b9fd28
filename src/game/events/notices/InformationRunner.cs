namespace OSTREL.InGame;

/// <summary>
/// The notices on the guild's board: the list behind the button, and those that open by themselves when the player
/// arrives, each in a quiet moment of its own. While he plays, the badge is enough. What tells of an event waits until
/// he knows it.
/// </summary>
public sealed partial class InformationRunner(SideCommonUI side, PopUpUI popups) : IInGameRunner
{
    const int ShopTab = (int)FooterType.Shop;

    /// <param name="Notices">All that the server has told of, as the player has left them.</param>
    /// <param name="IsLoading">The list is on its way.</param>
    /// <param name="IsOpen">The player may read them.</param>
    public record struct State(NotificationData[] Notices, bool IsLoading, bool IsOpen) : IState;

    public record struct ListState : IState;
    public record struct SlotDetailState(NotificationData Notice) : IState;

    /// <summary>The player knows enough to be told news.</summary>
    /// <param name="IsArriving">Otherwise he has learned it just now, and is playing.</param>
    public readonly record struct StartupMessage(bool IsArriving) : IMessage;

    /// <summary>The notices were read, or could not be. Others begin only now.</summary>
    public readonly record struct StartedMessage(
        bool IsSuccessful, GetNotificationsResponse? Response, bool IsArriving) : IMessage;

    /// <summary>The player wants to see the board.</summary>
    public readonly record struct ActiveListMessage : IMessage;
    public readonly record struct ActivedListMessage(GetNotificationsResponse? Response) : IMessage;

    public readonly record struct ActiveSlotDetailMessage(NotificationData? Notice) : IMessage;

    /// <summary>Somebody wants to open a notice of which he knows only the number.</summary>
    public readonly record struct OpenSpecifiedNotificationMessage(uint Id) : IMessage;

    /// <summary>The player does not want to see this one again by itself, or does after all.</summary>
    public readonly record struct CheckMarkChangedMessage(NotificationData Notice, bool IsOn) : IMessage;

    public readonly record struct NotificationButtonInteractableMessage(bool interactable) : IMessage;
    public readonly record struct GoShopMessage : IMessage;

    public InGameOrder Order => InGameOrder.Information;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<StartupMessage>(OnStartup),
        Updater.CaseOf<StartedMessage>(OnStarted),
        Updater.CaseOf<ActiveListMessage>(OnActiveList),
        Updater.CaseOf<ActivedListMessage>(OnActivedList),
        Updater.CaseOf<ActiveSlotDetailMessage>(OnActiveSlotDetail),
        Updater.CaseOf<OpenSpecifiedNotificationMessage>((_, message) => Read(message.Id)),
        Updater.CaseOf<CheckMarkChangedMessage>((_, message) =>
        {
            NoticeMarks.SetSilent(message.Notice, message.IsOn);
            return Command.None;
        }),
        Updater.CaseOf<NotificationButtonInteractableMessage>((_, message) =>
            Render.Just(_ => side.SetNotificationButtonInteractable(message.interactable))),
        Updater.CaseOf<GoShopMessage>(OnGoShop));

    Command OnStart(World world)
    {
        world.CreateEntity(new State([], IsLoading: false, IsOpen: false));
        return Command.Batch(
            Dispatch.OnEvent(side.OnNotificationButtonClick, _ => new ActiveListMessage()),
            Render.OnChanged(now => (Board: Of(now.Entities), DebutRunner.Met), (known, _, now) =>
            {
                if (known.Board.IsOpen)
                    side.SetNotificationReadMark(Told(known.Board.Notices, now).Count(notice => !notice.IsRead));
            }),
            PopupRunner.SpawnContent<ListState, InformationListUI>(popups, () => new InformationListUI(), BindList),
            PopupRunner.SpawnContent<SlotDetailState, InformationSlotDetailUI>(
                popups, () => new InformationSlotDetailUI(), BindDetail, width: 1200));
    }

    static State Of(ReadOnlyEntityCollection entities) =>
        entities.First<State>().Unwrap(state => state, new([], IsLoading: false, IsOpen: false));

    static State Of(ReadOnlyWorld world) => Of(world.Entities);

    static Command OnStartup(World world, StartupMessage message)
    {
        world.Entities.InspectFirst<State>((ref state) => state.IsOpen = true);
        return Dispatch.FromTask(async (_, cancel) =>
        {
            var reply = (await ApiList.GetNotifications(cancel)).Response as GetNotificationsResponse;
            return new StartedMessage(reply is not null, reply, message.IsArriving);
        });
    }

    static Command OnStarted(World world, StartedMessage message)
    {
        if (message.Response is not { } reply)
            return Command.None;
        // Whoever has only changed the dungeon has read them a moment ago.
        var isArriving = message.IsArriving
            && !world.Entities.First<StartState>().Unwrap(start => start.IsDisableAutoNotification(), false);
        world.Entities.InspectFirst<State>((ref state) => state.Notices = reply.Notifications);
        // Whoever is here already need not be sent here, now or later.
        var here = Run.DungeonOf(world);
        foreach (var notice in reply.Notifications.Where(notice => here > 0 && NoticeLooks.DungeonOf(notice) == here))
            NoticeMarks.SetSeen(notice);
        return isArriving
            ? Open(Told(reply.Notifications, world))
            : Command.None;
    }

    /// <summary>What tells of an event can only be read when there is a way to it.</summary>
    internal static IEnumerable<NotificationData> Told(NotificationData[] notices, ReadOnlyWorld world) =>
        notices.Where(notice =>
            NoticeLooks.EventOf(notice) is var happening && (happening == 0 || DebutRunner.HasMet(world, happening)));

    /// <summary>The player may read all that is new without going back to the list.</summary>
    static NotificationData? NextAfter(NotificationData read, ReadOnlyWorld world) =>
        Told(Of(world.Entities).Notices, world).Where(notice => !notice.IsRead && notice.Id != read.Id)
            .MaxBy(notice => notice.StartAt);

    /// <summary>Opens notices by themselves that the player has not closed for good, or read since then.</summary>
    static Command Open(IEnumerable<NotificationData> notices) => Command.Batch(
        notices.Where(NoticeMarks.OpensByItself).Select(notice => ReadingRunner.WhenQuiet(
            $"Notice {notice.Id}", Dispatch.Just(_ =>
                new ActiveSlotDetailMessage(NoticeMarks.OpensByItself(notice) ? notice : null)))));

    static Command OnActiveList(World world, ActiveListMessage _)
    {
        if (Of(world).IsLoading || world.Entities.Count<ListState>() > 0)
            return Command.None;
        world.Entities.InspectFirst<State>((ref state) => state.IsLoading = true);
        return Command.Batch(
            Dispatch.FromTask(async (_, cancel) => new ActivedListMessage(
                (await ApiList.GetNotifications(cancel)).Response as GetNotificationsResponse)),
            CountNews);
    }

    /// <summary>Also a notice that has opened by itself is news that the player has heard.</summary>
    static Command CountNews => Dispatch.Just(_ => new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
        BeginnerMissionData.CompletionEnum.TransitionToInformation));

    static Command OnActivedList(World world, ActivedListMessage message)
    {
        world.Entities.InspectFirst<State>((ref state) =>
            (state.IsLoading, state.Notices) = (false, message.Response?.Notifications ?? state.Notices));
        if (message.Response is not null)
            world.CreateEntity(
                new PopupRunner.State { TitleName = Localizer.GetString("INGAME_InformationListUI_TITLE") },
                new ListState());
        return Command.None;
    }

    static Command OnActiveSlotDetail(World world, ActiveSlotDetailMessage message)
    {
        if (message.Notice is null || world.Entities.Count<SlotDetailState>() > 0)
            return Command.None;
        world.CreateEntity(new PopupRunner.State { TitleName = "" }, new SlotDetailState(message.Notice));
        world.Entities.InspectFirst<State>((ref state) => state.Notices =
        [
            .. state.Notices.Select(notice => notice.Id == message.Notice.Id ? notice with { IsRead = true } : notice),
        ]);
        NoticeMarks.SetSeen(message.Notice);
        // By this question the server marks the notice as read.
        return message.Notice.IsRead
            ? CountNews
            : Command.Batch(
                CountNews, Command.FromTask(cancel => ApiList.SpecifiedNotifications(message.Notice.Id, cancel)));
    }

    static Command Read(uint id) => Dispatch.FromTask(async (_, cancel) =>
        (await ApiList.SpecifiedNotifications(id, cancel)).Response is SpecifiedNotificationResponse reply
            ? new ActiveSlotDetailMessage(reply.Notification)
            : default(ActiveSlotDetailMessage));

    Command OnGoShop(World world, GoShopMessage _) => Command.Batch(
        Render.Just(now =>
        {
            PopupRunner.ClosePopupWindow<SlotDetailState>(now, popups);
            PopupRunner.ClosePopupWindow<ListState>(now, popups);
        }),
        Dispatch.Just(_ => new InGameFooterRunner.CheckSliderWindowLoadMessage(
            ShouldGetState: false, IsUseButton: true, IsLockScaling: false, HalfSize: false, ShopTab)));

    static Command BindList(ListState state, ReadOnlyEntity entity, ReadOnlyWorld world, InformationListUI view)
    {
        NotificationData[] sorted = [];
        view.ShowRow = (row, place) => row.Show(NoticeLooks.RowOf(sorted[place]));
        return Command.Batch(
            Render.OnChanged(now => (Of(now.Entities).Notices, DebutRunner.Met), (known, _, now) =>
            {
                sorted = [.. Told(known.Notices, now).OrderBy(notice => notice.StartAt).Reverse()];
                view.Show(sorted.Length);
            }),
            Dispatch.OnEvent(view.OnRowClick, (place, _) => new ActiveSlotDetailMessage(sorted[place])));
    }

    static Command BindDetail(
        SlotDetailState state, ReadOnlyEntity entity, ReadOnlyWorld world, InformationSlotDetailUI view)
    {
        view.Show(NoticeLooks.LetterOf(state.Notice));
        return Command.Batch(
            InGameDungeonSwitchRunner.Lead(view.Way, NoticeLooks.DungeonOf(state.Notice)),
            Dispatch.OnEvent(view.OnCheckMarkSwitched, (isOn, _) => new CheckMarkChangedMessage(state.Notice, isOn)),
            Render.OnChanged(
                now => NextAfter(state.Notice, now) is not null, (hasNext, _, _) => view.HasNext = hasNext),
            Dispatch.OnEvent(view.OnNext, now =>
            {
                var next = NextAfter(state.Notice, now);
                return new PopupRunner.AsyncCloseMessage(
                    entity.Id, Dispatch.Just(_ => new ActiveSlotDetailMessage(next)));
            }),
            Dispatch.OnEvent(view.OnShopClick, _ => new GoShopMessage()));
    }
}
