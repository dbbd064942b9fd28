using OSTREL.Town;
using static OSTREL.Database.Master.BeginnerMissionData;

namespace OSTREL.InGame;

/// <summary>
/// The first things to do. Whoever sees the player do one of them says so; here the server hears of it, and the player
/// of the next.
/// </summary>
public sealed partial class InGameEventRunner
{
    /// <summary>If the player has done none of them for so long, he hears of another one.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    /// <summary>Two of these missions ask for so many levels at a press.</summary>
    const int SeveralLevels = 2;

    public record struct BeginnerMissionHintState(uint MissionId) : IState;

    /// <summary>The server has taken note.</summary>
    readonly record struct RequestedBeginnerMissionClearMessage(UserBeginnerMission[] Missions) : IMessage;

    Updater BeginnerUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Dispatch.OnEvent(guide.OnHintClick, world => new OpenBeginnerMissionHintMessage(
                NextOf(Of(world.Entities), world)?.Id ?? 0)),
            PopupRunner.SpawnContent<BeginnerMissionHintState, PicturePagesUI>(
                popups, () => new(), BindHint, width: 1160))),
        Updater.CaseOf<CompletedBeginnerMissionConditionMessage>(OnCompletedBeginnerMissionCondition),
        Updater.CaseOf<RequestedBeginnerMissionClearMessage>((world, message) =>
        {
            TakeBeginners(world, message.Missions);
            return Command.None;
        }),
        Updater.CaseOf<OpenBeginnerMissionHintMessage>(OnOpenBeginnerMissionHint));

    /// <summary>Counts the levels of one press, whether the player has chosen them or the adviser.</summary>
    public static Command CountLevels(uint bought, CompletionEnum mission) => bought < SeveralLevels
        ? Command.None
        : Dispatch.Just(_ => new CompletedBeginnerMissionConditionMessage(mission));

    /// <summary>Also what is done before the player sees the list counts in it.</summary>
    static Command OnCompletedBeginnerMissionCondition(World world, CompletedBeginnerMissionConditionMessage message)
    {
        if (MasterData.BeginnerMissionDatas.GetAll().FirstOrDefault(row => row.GetCompletionEnum == message.Completion)
            is not { } mission || IsCleared(Of(world).Beginners, mission))
            return Command.None;
        return Dispatch.FromTask(async (_, cancel) => new RequestedBeginnerMissionClearMessage(
            ((await ApiList.BeginnerMissionClear([mission.Id], cancel)).Response as BeginnerMissionClearResponse)
                ?.UserBeginnerMissions ?? []));
    }

    /// <summary>No run is there to hear of it. The next one reads it with all others.</summary>
    public static async Task CountFromTown(CompletionEnum done, CancellationToken cancel)
    {
        var known = PlayerData.UserBeginnerMissions;
        if (MasterData.BeginnerMissionDatas.GetAll().FirstOrDefault(row => row.GetCompletionEnum == done)
            is { } mission && !IsCleared([.. known], mission)
            && (await ApiList.BeginnerMissionClear([mission.Id], cancel)).Response
                is BeginnerMissionClearResponse reply)
            known.AddOrUpdateData(reply.UserBeginnerMissions);
    }

    static bool IsCleared(UserBeginnerMission[] known, BeginnerMissionData mission) =>
        known.Any(row => row.BeginnerMissionId == mission.Id && row.Cleared);

    static void TakeBeginners(World world, UserBeginnerMission[] changed)
    {
        PlayerData.UserBeginnerMissions.AddOrUpdateData(changed);
        world.Entities.InspectFirst<UserEventState>((ref known) => known = known with
        {
            Beginners = [.. PlayerData.UserBeginnerMissions], IdleSince = Frames.Current.RealTime,
        });
    }

    /// <summary>The shop waits for its door: how many lamps must burn before it opens.</summary>
    static int LampsFor(BeginnerMissionData mission, ReadOnlyWorld world) =>
        mission.GetCompletionEnum == CompletionEnum.TransitionToShop
            ? TownDoors.LampsFor(world, MintContentsRunner.ContentsType.Shop)
            : 0;

    /// <summary>The first that is left, and the others in turn while nothing is done.</summary>
    static BeginnerMissionData? NextOf(UserEventState known, ReadOnlyWorld world)
    {
        var open = MasterData.BeginnerMissionDatas.GetAll()
            .Where(row => row.GetCompletionEnum != CompletionEnum.ClearAll && !IsCleared(known.Beginners, row)
                && LampsFor(row, world) == 0)
            .OrderBy(row => row.Order).ToArray();
        return open.Length == 0
            ? null
            : open[(int)((Frames.Current.RealTime - known.IdleSince) / Patience) % open.Length];
    }

    static BeginnerMissionGuideUI.Look GuideOf(UserEventState known, ReadOnlyWorld world) =>
        NextOf(known, world) is { } next
        ? new(
            Localizer.GetStringFormat(next.Text, 0, 1),
            MasterData.BeginnerMissionImageDatas.GetByGroupId(next.ImageGroupId).Any(),
            next.RewardIcon, next.RewardNum > 0 ? $"+{next.RewardNum}" : "")
        : new(
            known.Beginners.Count(row => row.Cleared) >= MasterData.BeginnerMissionDatas.GetCount - 1
                ? Localizer.GetString("BEGINNER_MISSION_CONGRATULATION")
                : "",
            HasHint: false);

    static Command OnOpenBeginnerMissionHint(World world, OpenBeginnerMissionHintMessage message)
    {
        if (PagesOf(message.MissionId).Length > 0 && world.Entities.Count<BeginnerMissionHintState>() == 0)
            world.CreateEntity(
                new PopupRunner.State { TitleName = PagesOf(message.MissionId)[0].Title },
                new BeginnerMissionHintState(message.MissionId));
        return Command.None;
    }

    Command BindHint(BeginnerMissionHintState state, ReadOnlyEntity entity, ReadOnlyWorld world, PicturePagesUI view)
    {
        view.Show(
            popups, entity.Id, PagesOf(state.MissionId),
            answer: WayOf(state, world) is null ? null : Localizer.GetString("ADVICE_GO"));
        return Command.None;
    }

    static Command? WayOf(BeginnerMissionHintState hint, ReadOnlyWorld world) => MissionWays.Of(
        MasterData.BeginnerMissionDatas.GetData(hint.MissionId).GetCompletionEnum, TownWays.IsTown(world));

    /// <summary>
    /// Whoever has read how it is done need not look for the place. A list below it would be in his way.
    /// </summary>
    Command GoFrom(BeginnerMissionHintState hint, World world)
    {
        var way = WayOf(hint, world) ?? Command.None;
        if (!world.Entities.FirstEntity<EventMissionState>().TryGet(out var list))
            return way;
        RememberErrand(world, hint.MissionId);
        return Command.Batch(Render.Just(_ => popups.Close(list.Id, PopUpUI.CloseType.OK)), way);
    }

    static PicturePagesUI.Page[] PagesOf(uint mission) =>
        MasterData.BeginnerMissionDatas.TryGetData(mission, out var row)
            ?
            [
                .. MasterData.BeginnerMissionImageDatas.GetByGroupId(row.ImageGroupId).Select(
                    page => new PicturePagesUI.Page(
                        "beginner_mission_detail_" + page.Image, Localizer.GetString(page.Title),
                        Localizer.GetString(page.Text))),
            ]
            : [];
}
