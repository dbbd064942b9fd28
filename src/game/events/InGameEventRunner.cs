/*
 * Keeps one UserEventState entity as the client's copy of what the server has told about read
 * marks, mission groups and beginner missions, and draws the side buttons and the guide from it.
 * The InitMessages of the run and of the town lead to Load, which answers with
 * SaveEventProgressMessage; later reloads of the groups alone come in by the same message. A press
 * on a button becomes EmitCreateWindowMessage, which picks a window by the kind of event. Closing
 * a window ends in the buttons, on the way a hint showed, or with a look at the remembered errand.
 * OnStart comes first, since the later updates change the entity it creates.
 */
using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>
/// The events of the dungeon and the town: their buttons, their missions and what the player gets for them. The server
/// counts; here is only remembered what it has told.
/// </summary>
public sealed partial class InGameEventRunner(
    EventSideButtonUI buttons, BeginnerMissionGuideUI guide, PopUpUI popups, Screen screen)
    : IInGameRunner, IMintContentsRunner
{
    public InGameOrder Order => InGameOrder.Event;
    public MintContentsOrder MintOrder => MintContentsOrder.Event;

    /// <summary>
    /// GetUserEventGroupsMessage reloads the groups only when a reward can be received or the
    /// message is marked as a daily login; otherwise no request goes out.
    /// </summary>
    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<InGameRunner.InitMessage>((_, _) => Dispatch.Just<GetReadEventDataMessage>()),
        Updater.CaseOf<MintContentsRunner.InitMessage>((_, _) => Dispatch.Just<GetReadEventDataMessage>()),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((_, _) => MissionWays.Resume()),
        Updater.CaseOf<GetReadEventDataMessage>((_, _) => Load()),
        Updater.CaseOf<SaveEventProgressMessage>(OnSaveEventProgress),
        Updater.CaseOf<GetUserEventGroupsMessage>((_, message) =>
            message.isMissionRewardReceivable || message.IsDailyLogin
                ? LoadGroups(needsUpdatePoint: false)
                : Command.None),
        Updater.CaseOf<EmitCreateWindowMessage>(OnEmitCreateWindow),
        Updater.CaseOf<SendReadEventCheckMessage>(OnSendReadEventCheck),
        Updater.CaseOf<PostedReadEventMessage>(OnPostedReadEvent),
        Updater.CaseOf<PopupRunner.OnPopupPreCloseMessage>(OnClosing),
        MissionUpdater(), BeginnerUpdater());

    Command OnStart(World world)
    {
        // IsLoaded starts false, so ShowButtons hands empty looks to the buttons and the guide
        // until the first SaveEventProgressMessage is stored.
        world.CreateEntity(new UserEventState([], [], [], IsLoaded: false, IsMarking: false));
        // Ticks divided by TicksPerSecond gives a whole number that changes once a second. Without
        // it in the key, an event that begins by the clock alone would wait for some other change
        // before its button came.
        return Command.Batch(
            // Once a second, for events that begin and end.
            Render.OnChanged(
                now => (Of(now.Entities), UserOf(now.Entities), GameTimer.Now.Ticks / TimeSpan.TicksPerSecond),
                (known, _, now) => ShowButtons(known.Item1, known.Item2, now)),
            Dispatch.OnEvent(buttons.OnEventClick, (id, _) => new EmitCreateWindowMessage(id)),
            Dispatch.OnEvent(WebRequest.Instance.GetUserEventGroupsEvent, (isReceivable, _) =>
                new GetUserEventGroupsMessage(isReceivable, IsDailyLogin: false)),
            PopupRunner.SpawnContent<EventPrtWindowState, EventPrtUI>(
                popups, () => new EventPrtUI(), BindCampaign, width: 1160),
            PopupRunner.SpawnContent<EventMissionState, EventMissionUI>(
                popups, () => new EventMissionUI(), BindMissions));
    }

    /// <summary>
    /// A missing entity reads as an empty state that is not loaded, so callers need no check of
    /// their own.
    /// </summary>
    public static UserEventState Of(ReadOnlyEntityCollection entities) =>
        entities.First<UserEventState>().Unwrap(known => known, new([], [], [], IsLoaded: false, IsMarking: false));

    static UserEventState Of(ReadOnlyWorld world) => Of(world.Entities);

    /// <summary>Who is still being taught has enough to look at.</summary>
    static (bool IsTaught, bool IsBeginnerEnd) UserOf(ReadOnlyEntityCollection entities) => (
        TutorialRunner.TutorialProgressState.Of(entities).IsCompleted,
        entities.First<UserState>().Unwrap(user => user.BeginnerMissionEnd, true));

    /// <summary>
    /// Both views are called even when nothing may be shown, with an empty list or an empty text,
    /// so that what stood there before goes away. Without a UserState the beginner missions count
    /// as ended, which keeps the guide empty.
    /// </summary>
    void ShowButtons(UserEventState known, (bool IsTaught, bool IsBeginnerEnd) user, ReadOnlyWorld world)
    {
        var isReady = known.IsLoaded && user.IsTaught;
        // The first of them comes with a word on what it is good for.
        buttons.Show(isReady && DebutRunner.Met > 0
            ? [.. DebutRunner.Known(user.IsBeginnerEnd).Select(happening => EventLooks.ButtonOf(happening, known))]
            : []);
        guide.Show(isReady && !user.IsBeginnerEnd && DebutRunner.Known(isBeginnerEnd: false).Any()
            ? GuideOf(known, world)
            : new("", HasHint: false));
    }

    /// <summary>What cannot be read counts as nothing, so that the buttons always come.</summary>
    static Command Load() => Dispatch.FromTask(async (_, cancel) =>
    {
        // The cast gives null for any other response, and each null becomes an empty array below.
        // One request without a usable answer therefore does not hold back the other two, and
        // IsLoaded is still set.
        var read = (await ApiList.GetReadEvent(cancel)).Response as GetReadEventResponse;
        var beginners = (await ApiList.GetUserBeginnerMissions(cancel)).Response as GetUserBeginnerMissionsResponse;
        // Empty arrays replace what was known, while null would keep it.
        return new SaveEventProgressMessage(
            read?.UserReadEventData ?? [], await AskForGroups(cancel) ?? [], beginners?.UserBeginnerMissions ?? [],
            NeedsUpdatePoint: false);
    });

    static Command LoadGroups(bool needsUpdatePoint) => Dispatch.FromTask(async (_, cancel) =>
    {
        var groups = await AskForGroups(cancel);
        // The sync has to end before the message goes out, because OnSaveEventProgress copies Ap
        // and SkillPoint from PlayerData.UserDungeon.
        if (needsUpdatePoint)
            await PlayerData.UserDungeon.SyncFromServer(cancel);
        // Null keeps Read and Beginners as they are. The groups are null too when the server gave
        // no usable answer, and then the old ones stay.
        return new SaveEventProgressMessage(null, groups, null, needsUpdatePoint);
    });

    /// <summary>
    /// Null means no usable answer, an empty array an answer without groups. Load treats both
    /// alike, but LoadGroups and PrepareMissions pass the null on so that the known groups survive.
    /// </summary>
    static async Task<UserEventMissionGroup[]?> AskForGroups(CancellationToken cancel) =>
        ((await ApiList.GetUserEventMissionGroups(cancel)).Response as GetUserEventMissionGroupsResponse)
        ?.UserEventMissionGroups;

    Command OnSaveEventProgress(World world, SaveEventProgressMessage message)
    {
        // Taken before the state is replaced, for TellOfLights compares the old rows with the new.
        var before = Of(world);
        if (message.Beginners is { } beginners)
            PlayerData.UserBeginnerMissions.Update(beginners);
        // IdleSince restarts only when beginner missions come along, so a reload of the groups
        // does not disturb the guide's turn. After 7 idle minutes with a patience of 3 and four
        // missions open, NextOf is at place 2, the third of them, and stays there.
        world.Entities.InspectFirst<UserEventState>((ref known) => known = known with
        {
            Read = message.Read ?? known.Read,
            Groups = message.Groups ?? known.Groups,
            Beginners = message.Beginners ?? known.Beginners,
            IdleSince = message.Beginners is null ? known.IdleSince : Frames.Current.RealTime,
            IsLoaded = true,
        });
        // On the first load the state before is empty and each finished step would look new, so
        // nothing is told then. Outside a run nothing is told either.
        if (before.IsLoaded && Run.Find(world).TryGet(out _))
            TellOfLights(before, Of(world));
        if (!message.NeedsUpdatePoint)
            return Command.None;

        // Relic points and skill points belong to the run that the party is on.
        var dungeon = Run.DungeonOf(world);
        // If PlayerData has no entry for this dungeon, the player's numbers stay as they are.
        if (PlayerData.UserDungeon.GetAll().FirstOrDefault(run => run.DungeonId == dungeon) is { } run)
            world.Entities.InspectFirst<PlayerState>((ref player) =>
                (player.Ap, player.SkillPoint) = (LargeNumberExtra.Parse(run.Ap), run.SkillPoint));
        return Command.Batch(
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.EventReward)),
            Dispatch.Just(_ => new InGameInventoryItemRunner.RefreshItemStateMessage()));
    }

    /// <summary>Who collects them for a present hears when he has enough.</summary>
    void TellOfLights(UserEventState before, UserEventState now)
    {
        // Except leaves the rows that differ from before, and of those that can be received only
        // the last is told. If steps at 10 and 20 are reached together, one message speaks of 20.
        foreach (var happening in EventLooks.Shown().Where(EventLooks.IsTreasureHunt))
            if (MissionRow.Of(happening, now).Except(MissionRow.Of(happening, before))
                .LastOrDefault(row => row.IsReceivable) is { } step)
                screen.Tell(Localizer.GetStringFormat("EVENT_LIGHTS", step.Look.Target), "treasure_point");
    }

    static Command OnEmitCreateWindow(World world, EmitCreateWindowMessage message)
    {
        if (!MasterData.EventDatas.TryGetData(message.EventId, out var happening))
            return Command.None;
        // Mission asks the server for groups before its window opens. BeginnerMission opens at
        // once and brings no groups, so the known ones stay.
        return EventLooks.KindOf(happening) switch
        {
            EventName.Ranking => Dispatch.Just(_ => new InGameEventRankingRunner.GetEventRankingMasterData(happening)),
            EventName.Mission => PrepareMissions(happening),
            EventName.BeginnerMission => Dispatch.Just(_ => new CreateMissionWindowMessage(happening)),
            EventName.Campaign => OpenCampaign(world, happening),
            _ => Command.None,
        };
    }

    /// <summary>Whoever has looked is not called again.</summary>
    static Command OnSendReadEventCheck(World world, SendReadEventCheckMessage message)
    {
        // Until the reply is in, the event is missing from Read, and IsMarking stops a second
        // post. The flag is shared by the events: a check that comes while another is on its way
        // is dropped, not queued.
        if (Of(world) is { IsMarking: true } || Of(world).Read.Any(row => row.EventId == message.EventId))
            return Command.None;
        world.Entities.InspectFirst<UserEventState>((ref known) => known.IsMarking = true);
        return Dispatch.FromTask(async (_, cancel) => new PostedReadEventMessage(
            ((await ApiList.PostReadEvent(message.EventId, cancel)).Response as ReadEventResponse)?.UserReadEventData));
    }

    static Command OnPostedReadEvent(World world, PostedReadEventMessage message)
    {
        // IsMarking falls without a usable reply too, so the next opening can try again. Read
        // grows only by a row that really came.
        world.Entities.InspectFirst<UserEventState>((ref known) => known = known with
        {
            IsMarking = false,
            Read = message.Read is null ? known.Read : [.. known.Read, message.Read],
        });
        return Command.None;
    }

    /// <summary>Whoever only closes an event goes on where he has come from. A press in it leads elsewhere.</summary>
    Command OnClosing(World world, PopupRunner.OnPopupPreCloseMessage message)
    {
        var entities = world.Entities;
        // The hint is tested first, because it is not among the event windows below and its
        // closing would otherwise only be searched for an errand.
        if (message.Type == PopUpUI.CloseType.OK
            && entities.Get<BeginnerMissionHintState>(message.Id).TryGet(out var hint))
            return GoFrom(hint, world);
        var isEvent = entities.Get<EventMissionState>(message.Id).TryGet(out _)
            || entities.Get<EventPrtWindowState>(message.Id).TryGet(out _)
            || entities.Get<InGameEventRankingRunner.RankingWindowState>(message.Id).TryGet(out _);
        // A window that is no event may end an errand. An event closed by CANCEL calls GoBack on
        // the buttons; closed any other way, as by a row's way button with OK, it leaves the lead
        // to the command that comes with the press.
        return !isEvent ? ReturnFromErrand(world)
            : message.Type == PopUpUI.CloseType.CANCEL ? Render.Just(_ => buttons.GoBack())
            : Command.None;
    }

    /// <summary>
    /// What is done in the fight or in town brings no list back: it would lie over whatever the player does by then.
    /// </summary>
    static void RememberErrand(World world, uint mission)
    {
        var job = MasterData.BeginnerMissionDatas.GetData(mission);
        var isInWindow = MissionWays.IsInWindow(job.GetCompletionEnum, world);
        // Null is written as well, so an older errand is forgotten when the new task is done
        // outside a window.
        world.Entities.InspectFirst<UserEventState>((ref known) => known.Errand = isInWindow ? job : null);
    }

    /// <summary>Who closes the last window, and has done what the list sent him for, finds his reward.</summary>
    static Command ReturnFromErrand(World world)
    {
        var known = Of(world);
        // The closing popup is still counted here: 1 means it is the last, 2 that another stays
        // open, and then the errand is kept for later.
        if (known.Errand is not { } job || world.Entities.Count<PopupRunner.State>() > 1)
            return Command.None;
        // Dropped before it is known whether the task was done, so an errand serves once. The test
        // below reads the copy taken above.
        world.Entities.InspectFirst<UserEventState>((ref state) => state.Errand = null);
        return IsCleared(known.Beginners, job)
            ? Dispatch.Just(_ => new EmitCreateWindowMessage(job.EventId))
            : Command.None;
    }

    static Command OpenCampaign(World world, EventData happening)
    {
        // The last matching row in the table counts. Last throws on none, so a campaign event
        // needs at least one row.
        var campaign = MasterData.EventPrtDatas.GetAll().Last(row => row.EventId == happening.Id);
        var value = RestCampaign.ValueOf(PlayerData.UserAdventurer.GetAll());
        // Without minutes to give, no window opens and the event is not marked as read.
        if (RestCampaign.MinutesOf(campaign, value) is not { } minutes)
            return Command.None;
        world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString(happening.Label) },
            new EventPrtWindowState(happening, value, minutes));
        return Dispatch.Just(_ => new SendReadEventCheckMessage(happening.Id));
    }

    static Command BindCampaign(
        EventPrtWindowState state, ReadOnlyEntity entity, ReadOnlyWorld world, EventPrtUI view)
    {
        // Count and Time were stored at opening and are not worked out again here.
        view.Show(new(EventLooks.TextOf(state.EventData, state.EventData.EndTime), state.Count, state.Time));
        return Command.None;
    }
}
