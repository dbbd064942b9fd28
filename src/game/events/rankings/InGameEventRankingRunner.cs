using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>The list of an event's ranking, page by page, and what each place is worth.</summary>
public sealed partial class InGameEventRankingRunner(PopUpUI popups) : IInGameRunner, IMintContentsRunner
{
    /// <param name="Mine">The player's own place, or null while he has none.</param>
    /// <param name="Ahead">The next one to overtake, or null before his page has been seen.</param>
    /// <param name="Rows">Of the page that is shown.</param>
    public record struct RankingWindowState(
        EventData EventData, EventRankingMasterData Ranking, EventRankingUserData? Mine, EventRankingUserData? Ahead,
        EventRankingUserData[] Rows, int Page, int MaxPage, bool IsLoading) : IState;

    /// <summary>The player has pressed the button of an event with a ranking.</summary>
    public readonly record struct GetEventRankingMasterData(EventData EventData) : IMessage;

    public readonly record struct CreateRankingWindowMessage(
        EventData EventData, EventRankingMasterData Ranking, EventRankingUserData? Mine) : IMessage;

    public readonly record struct GetAnotherUserRankDataMessage(int Page) : IMessage;

    /// <param name="Reply">Null when the server did not answer.</param>
    readonly record struct CreateRankingCellMessage(int Page, GetEventRankingResultResponse? Reply) : IMessage;

    public InGameOrder Order => InGameOrder.EventRanking;
    public MintContentsOrder MintOrder => MintContentsOrder.EventRanking;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<RankingWindowState, EventRankingUI>(
            popups, () => new EventRankingUI(), BindRanking)),
        Updater.CaseOf<GetEventRankingMasterData>(OnGetEventRankingMasterData),
        Updater.CaseOf<CreateRankingWindowMessage>(OnCreateRankingWindow),
        Updater.CaseOf<GetAnotherUserRankDataMessage>(OnGetAnotherUserRankData),
        Updater.CaseOf<CreateRankingCellMessage>(OnCreateRankingCell),
        RewardUpdater());

    static Command OnGetEventRankingMasterData(World world, GetEventRankingMasterData message)
    {
        if (MasterData.EventRankingDatas.GetAll().FirstOrDefault(row => row.EventId == message.EventData.Id)
            is not { } ranking)
            return Command.None;
        return Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            var mine = (await ApiList.GetEventRankingNyResult(cancel, ranking.Id)).Response;
            return new CreateRankingWindowMessage(
                message.EventData, ranking, (mine as GetEventRankingMyResultResponse)?.EventRankingUserData);
        });
    }

    static Command OnCreateRankingWindow(World world, CreateRankingWindowMessage message)
    {
        if (world.Entities.Count<RankingWindowState>() > 0)
            return Command.None;
        world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString(message.EventData.Label) },
            new RankingWindowState(
                message.EventData, message.Ranking, message.Mine, Ahead: null, Rows: [], Page: 1, MaxPage: 0,
                IsLoading: false));
        return Command.Batch(
            Dispatch.Just(_ => new GetAnotherUserRankDataMessage(1)),
            Dispatch.Just(_ => new InGameEventRunner.SendReadEventCheckMessage(message.EventData.Id)));
    }

    /// <summary>One page after the other, so that no late answer mixes into another list.</summary>
    static Command OnGetAnotherUserRankData(World world, GetAnotherUserRankDataMessage message)
    {
        if (!world.Entities.First<RankingWindowState>().TryGet(out var window) || window.IsLoading)
            return Command.None;
        world.Entities.InspectFirst<RankingWindowState>((ref state) => state.IsLoading = true);
        return Dispatch.FromTask(async (_, cancel) => new CreateRankingCellMessage(
            message.Page,
            (await ApiList.GetEventRankingResult(cancel, message.Page, window.Ranking.Id)).Response
                as GetEventRankingResultResponse));
    }

    /// <summary>
    /// Without an answer the last page stays, and its arrows work. The first one only tells how long a page is: the
    /// player wants to see his neighbours. The next one to overtake may stand at the end of the page before his own.
    /// </summary>
    static Command OnCreateRankingCell(World world, CreateRankingCellMessage message)
    {
        var next = message.Page;
        world.Entities.InspectFirst<RankingWindowState>((ref window) =>
        {
            window.IsLoading = false;
            if (message.Reply is not { EventRankingUserData: { Length: > 0 } rows } reply)
                return;
            var rankAhead = (int)(window.Mine?.Rank ?? 0) - 1;
            var ahead = Array.Find(rows, row => row.Rank == rankAhead);
            if (window.Ahead is null && ahead is not null && ahead == rows[^1])
                next++;
            else if (window.MaxPage == 0 && ahead is null)
                next = Math.Max(rankAhead - 1, 0) / rows.Length + 1;
            (window.Rows, window.Page, window.MaxPage) = (rows, message.Page, reply.MaxPage);
            window.Ahead = ahead ?? window.Ahead;
        });
        return next != message.Page ? Dispatch.Just(_ => new GetAnotherUserRankDataMessage(next)) : Command.None;
    }

    static Command BindRanking(
        RankingWindowState state, ReadOnlyEntity entity, ReadOnlyWorld world, EventRankingUI view) => Command.Batch(
        Render.WithEntity<RankingWindowState>(entity.Id).OnChanged(
            (window, _) => window, (window, _, _) => view.Show(LookOf(window))),
        InGameDungeonSwitchRunner.Lead(view.Way, state.Ranking.DungeonId),
        Dispatch.OnEvent(view.OnPageClick, (page, _) => new GetAnotherUserRankDataMessage(page)),
        Dispatch.OnEvent(view.OnRewardClick, _ => new CreateRankingRewardWindowMessage(
            state.Ranking, state.Mine?.Rank ?? 0)));

    static EventRankingUI.Look LookOf(RankingWindowState window) => new(
        EventLooks.TextOf(window.EventData, window.Ranking.AggregateEndTime),
        window.Mine is { } mine ? RowOf(mine, isMine: true) : null,
        window is { Mine: { } own, Ahead: { } ahead }
            ? Localizer.GetStringFormat("EVENT_RANKING_NEXT", ahead.UserName, RoomsTo(own, ahead))
            : "",
        [.. window.Rows.Select(row => RowOf(row, row.UserId == window.Mine?.UserId))],
        window.Page, window.MaxPage, window.Rows is [var first, ..] ? TimeOf(first.UpdatedAt) : "", window.IsLoading,
        window.Ranking.IsRewardView);

    /// <summary>How many rooms are missing to overtake. Of two in one room, whoever came first stands above.</summary>
    static int RoomsTo(EventRankingUserData own, EventRankingUserData ahead) =>
        (ahead.ProgressFloor - own.ProgressFloor) * FloorInfoData.RoomsPerFloor
        + ahead.ProgressRoom - own.ProgressRoom + 1;

    static EventRankingCellUI.Look RowOf(EventRankingUserData row, bool isMine) => new(
        (int)row.Rank, row.UserName,
        Localizer.GetStringFormat("INGAME_Common_RANKINGREACHFLOOR", row.ProgressFloor, row.ProgressRoom),
        TimeOf(row.ProgressReachTime), isMine);

    static string TimeOf(DateTime time) =>
        ConvertDateTime.LocalTimeStringFormat(time.ToLocalTime(), ConvertDateTime.DisplayMode.All);
}
