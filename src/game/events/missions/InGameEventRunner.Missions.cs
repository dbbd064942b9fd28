/*
 * Opens the mission window, keeps its rows up to date and brings their rewards to the player. The
 * window is an entity with EventMissionState, one at a time, and BindMissions draws its rows from
 * that and from UserEventState. A press sends a row's number; Receive checks it and asks the
 * server, and the reply shows the gain and loads the groups again. IsRequesting holds back a
 * second request until the reply is in. Numbers and not ids travel in these messages, so the
 * window's Order decides which mission they mean.
 */
namespace OSTREL.InGame;

/// <summary>The window with missions, and how their rewards come to the player.</summary>
public sealed partial class InGameEventRunner
{
    /// <summary>
    /// The ceiling for the Ut in hand together with the Ut about to be taken. Above it Receive
    /// refuses the whole request.
    /// </summary>
    const double MostUt = float.MaxValue;
    /// <summary>
    /// A single reward of 10 Ut opens the festive window; one of 9 only flies off with a short
    /// message.
    /// </summary>
    const int ManyTokens = 10;

    /// <summary>
    /// How long LeaveWhenDone waits before it closes a finished list, so that the last row is still
    /// seen as received.
    /// </summary>
    static readonly TimeSpan LastLook = TimeSpan.FromSeconds(1.5);

    /// <summary>
    /// Explain runs while rendering and can return no command. It emits here instead, and
    /// MissionUpdater turns that into the command that opens the details.
    /// </summary>
    readonly Emitter<(EventRewardType Reward, uint Id)> onPrizeClick = new();

    Updater MissionUpdater() => Updater.Batch(
        Updater.FromCommand(Dispatch.OnEvent(
            (Listenable<(EventRewardType Reward, uint Id)>)onPrizeClick,
            (prize, _) => EventDataHelper.DetailOf(prize.Reward, prize.Id))),
        Updater.CaseOf<CreateMissionWindowMessage>(OnCreateMissionWindow),
        Updater.CaseOf<SetOutMessage>(OnSetOut),
        Updater.CaseOf<ClientRewardReceiveCheckMessage>(OnClientRewardReceiveCheck),
        Updater.CaseOf<AllReceiveEventMissionRewardMessage>(OnAllReceiveEventMissionReward),
        Updater.CaseOf<RequestedReceiveEventMissionRewardMessage>(OnRequestedReceiveEventMissionReward));

    /// <summary>The window opens with what is true now, or not at all.</summary>
    static Command PrepareMissions(EventData happening) => Dispatch.FromTask(async (world, cancel) =>
    {
        using var mask = ApiMask.On();
        // In a run the report goes first and the groups are asked for after it, so that the answer
        // can count what was reported. If the report fails, the default message goes out; it has
        // no EventData, and OnCreateMissionWindow drops it.
        if (EventLooks.IsTreasureHunt(happening) && Run.Find(world).TryGet(out _)
            && !(await RunReport.Send("OpenTreasureMission", world, cancel)).IsSuccessful)
            return default(CreateMissionWindowMessage);
        // Without a usable answer the groups are null, and the window opens with those already
        // known.
        return new CreateMissionWindowMessage(happening, await AskForGroups(cancel));
    });

    static Command OnCreateMissionWindow(World world, CreateMissionWindowMessage message)
    {
        // The count keeps it to one window, which RowsOf and the updates of EventMissionState rely
        // on, as they take the first they find.
        if (message.EventData is not { } happening || world.Entities.Count<EventMissionState>() > 0)
            return Command.None;
        // Stored before the window is made, because OrderOf reads the groups from the state to
        // sort the rows.
        if (message.Groups is { } groups)
            world.Entities.InspectFirst<UserEventState>((ref known) => known.Groups = groups);
        // The order is settled at opening, so that rows do not change places while the player
        // takes rewards. For an event that is a plain stair OrderOf gives an empty array.
        world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString(happening.Label) },
            new EventMissionState(
                happening, IsRequesting: false, Received: null, OrderOf(happening, Of(world), world)));
        return Dispatch.Just(_ => new SendReadEventCheckMessage(happening.Id));
    }

    /// <summary>
    /// What waits to be taken, then what is left to do, and last what is no goal now. Most events are a stair of such
    /// missions, each higher than the last, and stay in their order.
    /// </summary>
    static uint[] OrderOf(EventData happening, UserEventState known, ReadOnlyWorld world) =>
        EventLooks.KindOf(happening) != EventName.BeginnerMission
        && EventLooks.GroupOf(happening)?.GetResetTypeEnum != EventMissionGroupData.ResetTypeEnum.Weekly ? [] :
        [
            .. MissionRow.Of(happening, known)
                .OrderBy(row => (
                    !row.IsReceivable, row.Look.State == EventMissionCellUI.State.Received,
                    LampsFor(row, world) > 0 || LastDays.AreTooFewFor(row, DebutRunner.IsNewcomer(world))))
                .Select(row => row.Claim),
        ];

    Command BindMissions(EventMissionState state, ReadOnlyEntity entity, ReadOnlyWorld world, EventMissionUI view)
    {
        // Shared by the handlers below: each redraw replaces it, and a press looks its number up
        // in the list that was drawn last.
        MissionRow[] rows = [];
        // Set before the first call of Show, which refreshes the rows through it.
        view.ShowRow = (row, place) => row.Show(rows[place].Look);
        return Command.Batch(
            Render.OnChanged(now => Of(now.Entities), (known, _, now) =>
            {
                // The window is read again because the state passed in is a copy from the binding
                // and may hold an older Order. It serves only when the entity is gone.
                rows = now.Entities.Get<EventMissionState>(entity.Id).WithDefault(state).RowsOf(known);
                // The new array is assigned once it is complete, so each call of WayOf compares
                // its row with the list as it came, not with one half changed.
                rows = [.. rows.Select(row => row with { Look = WayOf(row, rows, now) })];
                view.Show(HeadOf(state.EventData, known, rows));
                // Written at each redraw, though the view uses it only for its first layout. If no
                // reward waits and nothing is open, FirstOf gives 0.
                view.FirstRow = FirstOf(rows);
            }),
            Render.WithEntity<EventMissionState>(entity.Id).OnChanged(
                (window, _) => window.Received, (received, _, _) =>
                {
                    // Received is null after a festive or a refused receipt, and there is no
                    // picture when the row is scrolled out of sight. Then nothing flies and no
                    // message comes.
                    if (received is not { } row || view.RewardOf(row) is not { } picture)
                        return;
                    RewardFlight.Start(screen, picture, rows[row].Look.Icon, rows[row].Reward);
                    // Not beside the picture: a tip there would hide what was just done.
                    _ = screen.ShowToast(
                        NameOf(rows[row]), rows[row].Look.Icon, rows[row].Reward == EventRewardType.Item
                            ? EventDataHelper.TextOf(rows[row].Reward, rows[row].RewardId)
                            : "");
                }),
            InGameDungeonSwitchRunner.Lead(
                view.Way, (uint)(EventLooks.GroupOf(state.EventData)?.DungeonId ?? 0)),
            Dispatch.OnEvent(view.OnReceiveClick, (row, _) => new ClientRewardReceiveCheckMessage(row)),
            Dispatch.OnEvent(view.OnAllClick, _ => new AllReceiveEventMissionRewardMessage()),
            Render.OnEvent(view.OnGoClick, (_, _) => popups.Close(entity.Id, PopUpUI.CloseType.OK)),
            Dispatch.OnEvent(view.OnGoClick, (row, _) => new SetOutMessage(rows[row])),
            Dispatch.OnEvent(view.OnHintClick, (row, _) => new OpenBeginnerMissionHintMessage(rows[row].Claim)),
            Render.OnEvent(view.OnRewardClick, (_, row) => Explain(rows[row], view.RewardOf(row))));
    }

    void Explain(MissionRow row, Node? picture)
    {
        // A reward with details opens them. Any other gets a tip beside its picture, which needs a
        // row that can be seen.
        if (EventDataHelper.HasDetail(row.Reward))
            onPrizeClick.Emit((row.Reward, row.RewardId));
        else if (picture is not null)
            screen.ShowTooltip(
                picture, new Tooltip(NameOf(row), EventDataHelper.TextOf(row.Reward, row.RewardId)));
    }

    static string NameOf(MissionRow row) =>
        $"{EventDataHelper.NameOf(row.Reward, row.RewardId)} {row.Look.Count}";

    /// <summary>
    /// Of several steps on one way only the next leads there. To the lights there is a button above them.
    /// </summary>
    static EventMissionCellUI.Look WayOf(MissionRow row, MissionRow[] rows, ReadOnlyWorld world)
    {
        // Only an open mission is held back by the door; a reward already earned can still be
        // taken. The cases here are tried in order and the first that fits returns.
        if (row.Look.State == EventMissionCellUI.State.Open && LampsFor(row, world) is > 0 and var lamps)
            return row.Look with
            {
                Text = Localizer.GetStringFormat("EVENT_WITH_LAMPS", row.Look.Text, lamps), HasButton = false,
            };
        // With Target 1 the cell hides its gauge, since it shows one only for targets above 1.
        if (LastDays.AreTooFewFor(row, isNewcomer: DebutRunner.IsNewcomer(world)))
            // What has been counted so far will not count then.
            return row.Look with
            {
                Text = Localizer.GetStringFormat("EVENT_NEXT_WEEK", row.Look.Text), HasButton = false, Target = 1,
            };
        if (IsAboutDays(row))
            row = row with { Look = row.Look with { Text = WithDawn(row.Look.Text) } };
        // Beginner missions carry group 0 and are no stair, so each of them may show its own way.
        var isNext = row.Group == 0
            || rows.First(other => other.Group == row.Group && other.Look.State == row.Look.State) == row;
        // Rows that are done pass here too and keep their button; the cell shows a way only on
        // open rows. An open row for the lights falls through, for the button above the list leads
        // there.
        if (row.Look.State != EventMissionCellUI.State.Open || (isNext && !row.IsLight))
            return row.Look with { HasWay = MissionWays.Of(row, world) is not null };
        // An open row without a button shows neither the receive button nor the mark of what is
        // done, just its progress and its reward.
        return row.Look with { HasButton = false };
    }

    /// <summary>
    /// The group is tested first, so that no data is looked up for the group 0 of beginner
    /// missions.
    /// </summary>
    static bool IsAboutDays(MissionRow row) => row is { Group: > 0, Look.State: EventMissionCellUI.State.Open }
        && MasterData.EventMissionGroupDatas.GetData(row.Group).GetMissionTypeEnum
            == EventMissionGroupData.MissionTypeEnum.Login;

    /// <summary>For many players the guild's day begins at an odd hour. How long it lasts is clear anywhere.</summary>
    static string WithDawn(string text) => Localizer.GetStringFormat(
        "EVENT_NEW_DAY", text,
        InGameDungeonSwitchRunner.TimeText(Periods.DayOf(GameTimer.Now).AddDays(1) - GameTimer.Now));

    /// <summary>
    /// Claim is the id of a beginner mission only in group 0; elsewhere it is the id of a reward
    /// and must not be looked up in that table. Zero means that no door stands in the way.
    /// </summary>
    static int LampsFor(MissionRow row, ReadOnlyWorld world) =>
        row.Group == 0 ? LampsFor(MasterData.BeginnerMissionDatas.GetData(row.Claim), world) : 0;

    /// <summary>A reward that waits, or else the next thing to do.</summary>
    static int FirstOf(MissionRow[] rows) =>
        Array.FindIndex(rows, row => row.IsReceivable) is >= 0 and var waiting ? waiting
        : Math.Max(Array.FindIndex(rows, row => row.Look.State == EventMissionCellUI.State.Open), 0);

    static EventMissionUI.Look HeadOf(EventData happening, UserEventState known, MissionRow[] rows)
    {
        var group = EventLooks.GroupOf(happening);
        var renewed = group is null ? null : Periods.EndOf(group, GameTimer.Now);
        // The nearer of the two ends counts. New missions in 5 hours and an end in 3 days give 5
        // hours; with an end in 2 hours it is 2. Without a group the comparison with null is
        // false, and the event's own end is taken. From 366 days on, no time is shown.
        var left = (renewed < happening.EndTime ? renewed.Value : happening.EndTime) - GameTimer.Now;
        return new(
            EventLooks.TextOf(happening, happening.EndTime),
            EventLooks.IconOf(happening),
            left < TimeSpan.FromDays(366) ? InGameDungeonSwitchRunner.TimeText(left) : "",
            group?.GetResetTypeEnum switch
            {
                EventMissionGroupData.ResetTypeEnum.Daily => Localizer.GetString("EVENT_MISSION_RESET_TYPE_DAILY"),
                EventMissionGroupData.ResetTypeEnum.Weekly => Localizer.GetString("EVENT_MISSION_RESET_TYPE_WEEKLY"),
                _ => "",
            },
            EventLooks.IsTreasureHunt(happening)
                ? known.Groups.FirstOrDefault(row => row.EventMissionGroupId == group!.Id)?.Progress ?? 0
                : null,
            CanReceiveAll: rows.Count(row => row.IsReceivable) > 1, rows.Length)
        {
            // Received rows count as well, so a lantern stays lit after its reward is taken: one
            // received and two achieved give 3.
            Lit = rows.Count(row => row.Look.State != EventMissionCellUI.State.Open),
        };
    }

    static Command OnSetOut(World world, SetOutMessage message)
    {
        // RememberErrand looks the claim up among the beginner missions, so rows of other groups
        // must not reach it.
        if (message.Mission.Group == 0)
            RememberErrand(world, message.Mission.Claim);
        return MissionWays.Of(message.Mission, world) ?? Command.None;
    }

    /// <summary>
    /// Without a window there are no rows, and the handlers that ask for them do nothing.
    /// </summary>
    static MissionRow[] RowsOf(World world) => world.Entities.First<EventMissionState>()
        .Unwrap(window => window.RowsOf(Of(world)), []);

    /// <summary>
    /// The row is checked against the state of this moment, for it may have been taken since it was
    /// drawn. A number past the end gives null and is dropped.
    /// </summary>
    static Command OnClientRewardReceiveCheck(World world, ClientRewardReceiveCheckMessage message) =>
        RowsOf(world).ElementAtOrDefault(message.Order) is { IsReceivable: true }
            ? Receive(world, message.Order)
            : Command.None;

    /// <summary>
    /// The rows are numbered before they are filtered, so the numbers stay places in the whole
    /// list: rewards waiting at 0, 2 and 5 give 0, 2, 5 and not 0, 1, 2.
    /// </summary>
    static Command OnAllReceiveEventMissionReward(World world, AllReceiveEventMissionRewardMessage _) =>
        Receive(world, [.. RowsOf(world).Index().Where(row => row.Item.IsReceivable).Select(row => row.Index)]);

    static Command Receive(World world, params int[] orders)
    {
        if (orders.Length == 0 || world.Entities.First<EventMissionState>().WithDefault(default).IsRequesting)
            return Command.None;
        MissionRow[] rows = [.. orders.Select(order => RowsOf(world)[order])];
        // Summed over the whole selection before anything is sent. If the total is too much, none
        // of the rewards is asked for, not even those that would fit.
        var ut = rows.Where(row => row.Reward == EventRewardType.TokenUt).Sum(row => row.Num);
        if (world.Entities.First<UserState>().Unwrap(user => user.Ut, 0) + ut > MostUt)
        {
            PopupRunner.OpenMessagePopup(
                world, LocalLocalizer.Localize("COMMON_Common_ERROR"),
                Localizer.GetString("INGAME_PopupMessage_POSSESSANYMOREERROR"),
                Localizer.GetString("COMMON_Common_CLOSE"));
            return Command.None;
        }

        // Raised before the task is handed over, so that a second press finds it.
        world.Entities.InspectFirst<EventMissionState>((ref window) => window.IsRequesting = true);
        return Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            // The first row speaks for all, which holds as long as a window does not mix group 0
            // with others. Rows of other groups go in one request, sorted by group: claims 1 and 2
            // of group 7 and claim 4 of group 9 become 7 with [1, 2] and 9 with [4].
            var result = rows[0].Group == 0
                ? await ApiList.BeginnerMissionReceiveReward([.. rows.Select(row => row.Claim)], cancel)
                : await ApiList.PostEventMissionGroupsReceiveReward(
                    [.. rows.GroupBy(row => row.Group).Select(group => new ReceiveEventMissionRewardData
                    {
                        EventMissionGroupId = group.Key, RewardIDs = [.. group.Select(row => row.Claim)],
                    })], cancel);
            // The cast gives null for the reply about groups, so only a receipt of beginner
            // missions brings Beginners along.
            return new RequestedReceiveEventMissionRewardMessage(
                result.IsSuccessful, orders, result.Response as BeginnerMissionReceiveRewardResponse);
        });
    }

    /// <summary>Who has been refused has been told why, and sees the window as it was.</summary>
    Command OnRequestedReceiveEventMissionReward(World world, RequestedReceiveEventMissionRewardMessage message)
    {
        var rows = RowsOf(world);
        // The list may have changed with the month.
        MissionRow[] taken = [.. message.Orders.Where(order => order < rows.Length).Select(order => rows[order])];
        // A permit alone would say nothing to whoever gets his first one, chests want to be opened, and many tokens to
        // be felt.
        var isFestive = taken.Length > 1 || taken is [
            { Reward: EventRewardType.Al or EventRewardType.Box }
            or { Reward: EventRewardType.TokenUt, Num: >= ManyTokens }];
        // Set only for one plain reward that was granted, and it starts the flight in
        // BindMissions. Row 3 with 5 Ut gives 3; the same row with 10 Ut is festive and gives
        // null, as do two rows at once.
        int? single = !isFestive && message is { IsSuccessful: true, Orders: [var one] } ? one : null;
        // Released after a refusal too, for otherwise Receive would turn away each later press in
        // this window.
        world.Entities.InspectFirst<EventMissionState>((ref window) =>
            (window.IsRequesting, window.Received) = (false, single));
        if (!message.IsSuccessful)
            return LoadGroups(needsUpdatePoint: false);
        if (message.Beginners is { } reply)
        {
            // The state has to be brought up to date before OrderOf and LeaveWhenDone below read
            // it.
            TakeBeginners(world, reply.UserBeginnerMissions);
            world.Entities.InspectFirst<UserState>((ref user) => user.BeginnerMissionEnd = reply.BeginnerMissionEnd);
        }
        var celebrate = Command.None;
        // After a plain receipt the order is left alone, so the row keeps its place while its
        // picture flies off.
        if (isFestive)
        {
            celebrate = InGameInventoryItemRunner.Receive(
                [.. taken.Select(row => EventDataHelper.GainOf(row.Reward, row.RewardId, row.Num))], "EVENT_REWARDS");
            // Behind that window nobody sees the rows change places.
            var now = world.AsReadOnly();
            world.Entities.InspectFirst<EventMissionState>((ref window) =>
                window.Order = OrderOf(window.EventData, Of(now.Entities), now));
        }
        else
            SE.Play(SEType.Reward);
        // A reward may have changed the run's Ap or skill points, so this reload syncs the dungeon
        // first, unlike the one after a refusal.
        return Command.Batch(celebrate, LoadGroups(needsUpdatePoint: true), LeaveWhenDone(world));
    }

    /// <summary>Closes the list once all rewards are taken, for there is nothing left to do in it.</summary>
    Command LeaveWhenDone(World world) =>
        RowsOf(world).All(row => row.Look.State == EventMissionCellUI.State.Received)
        && world.Entities.FirstEntity<EventMissionState>().TryGet(out var window)
            ? Dispatch.Delay(LastLook, _ => new PopupRunner.AsyncCloseMessage(window.Id, Command.None))
            : Command.None;
}
