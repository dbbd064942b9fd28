using OSTREL.Cache;

namespace OSTREL.InGame;

/// <summary>
/// The present box: what others have sent, and what the player has taken out of it. The server keeps it all, so after
/// every change the box is read again.
/// </summary>
public sealed class InGameInboxRunner(SideCommonUI side, PopUpUI popups) : IInGameRunner
{
    /// <summary>What was in the box when it was last read, the newest first.</summary>
    record struct State(UserPresentBoxesData[] Presents) : IState;

    /// <summary>The open list.</summary>
    record struct InboxListState : IState;

    /// <summary>The open letter.</summary>
    record struct InboxSlotDetailState(uint PresentId) : IState;

    /// <summary>Somebody may have sent something.</summary>
    public readonly record struct InitMessage : IMessage;

    /// <summary>The player wants to see his presents.</summary>
    public readonly record struct ActiveInboxListMessage : IMessage;
    readonly record struct ActiveInboxSlotDetailMessage(uint PresentId) : IMessage;

    /// <param name="Presents">Null when the server did not answer.</param>
    readonly record struct RequestedMessage(UserPresentBoxesData[]? Presents) : IMessage;

    /// <param name="PresentId">Nothing for all of them.</param>
    readonly record struct CollectMessage(uint? PresentId) : IMessage;

    /// <param name="Given">Null when the server has refused; the player has been told.</param>
    readonly record struct CollectedMessage(
        GivenResourceData[]? Given, UserPresentBoxesData[]? Presents, bool WantedAll) : IMessage;

    public InGameOrder Order => InGameOrder.Inbox;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<InGameRunner.InitMessage>((_, _) => Read),
        Updater.CaseOf<InitMessage>((_, _) => Read),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((_, _) =>
            CacheManager.GetOnce<object>(CacheKey.Presents) is null
                ? Command.None
                : Dispatch.Just<ActiveInboxListMessage>()), // the town has sent him here
        Updater.CaseOf<InGamePrestigeRunner.RequestedPrestigeDataMsg>((_, _) => Read),
        Updater.CaseOf<RequestedMessage>((world, message) => Take(world, message.Presents)),
        Updater.CaseOf<InGameEventRunner.GetUserEventGroupsMessage>((_, message) =>
            message.IsDailyLogin ? Read : Command.None), // a new day brings a present
        Updater.CaseOf<ActiveInboxListMessage>((world, _) => Command.Batch(
            PopupRunner.Open(world, "INGAME_InboxListUI_TITLE", new InboxListState()), Read)),
        Updater.CaseOf<ActiveInboxSlotDetailMessage>((world, message) => PopupRunner.Open(
            world, "INBOX_LETTER", new InboxSlotDetailState(message.PresentId))),
        Updater.CaseOf<CollectMessage>(OnCollect),
        Updater.CaseOf<CollectedMessage>(OnCollected));

    Command OnStart(World world)
    {
        world.CreateEntity(new State([]));
        return Command.Batch(
            Dispatch.OnEvent(side.OnInboxButtonClick, _ => new ActiveInboxListMessage()),
            Render.OnChanged(
                CountWaiting,
                (count, _, _) => side.SetInBoxReadMark(count)),
            List(), Letter());
    }

    internal static int CountWaiting(ReadOnlyWorld world) => PresentsOf(world).Count(present => !present.Received);

    static UserPresentBoxesData[] PresentsOf(ReadOnlyWorld world) =>
        world.Entities.First<State>().Unwrap(state => state.Presents, []);

    static Command Read { get; } =
        Dispatch.FromTask(async (_, cancel) => new RequestedMessage(await Ask(cancel)));

    static async Task<UserPresentBoxesData[]?> Ask(CancellationToken cancel) =>
        ((await ApiList.GetPresentBoxes(cancel)).Response as GetPresentBoxesResponse)?.UserPresentBoxesDatas;

    /// <summary>Those that wait stand before those that were opened.</summary>
    static Command Take(World world, UserPresentBoxesData[]? presents)
    {
        if (presents is not null)
            world.Entities.InspectFirst<State>((ref state) => state.Presents =
                [.. presents.OrderBy(present => present.Received).ThenByDescending(present => present.StartAt)]);
        return Command.None;
    }

    Command List() => PopupRunner.SpawnContent<InboxListState, InboxListUI>(popups, () => new(), (_, _, _, view) =>
    {
        var presents = Array.Empty<UserPresentBoxesData>();
        view.ShowSlot = (slot, place) => slot.Show(LookOf(presents[place]));
        return Command.Batch(
            Render.OnChanged(PresentsOf, (now, _, _) =>
            {
                presents = now;
                view.Show(now.Length, canCollect: now.Any(present => !present.Received));
            }),
            Dispatch.OnEvent(view.OnAllCollectClick, _ => new CollectMessage(PresentId: null)),
            Dispatch.OnEvent(view.OnTakeClick, (place, _) => new CollectMessage(presents[place].Id)),
            Dispatch.OnEvent(view.OnSlotClick, (place, _) => new ActiveInboxSlotDetailMessage(presents[place].Id)));
    });

    Command Letter() => PopupRunner.SpawnContent<InboxSlotDetailState, InboxListSlotDetailUI>(
        popups, () => new(), (state, _, first, view) =>
        {
            var shown = PresentsOf(first).First(present => present.Id == state.PresentId);
            return Command.Batch(
                Render.OnChanged(
                    world => PresentsOf(world).FirstOrDefault(present => present.Id == state.PresentId) ?? shown,
                    (present, _, _) => view.Show(LookOf(present))),
                Dispatch.OnEvent(view.OnCollectClick, _ => new CollectMessage(state.PresentId)),
                Dispatch.OnEvent(view.OnRewardClick, (place, _) =>
                    new InGameInventoryItemRunner.OpenItemsDetailPreviewUIEmitMessage(
                        shown.Rewards[place].GetRewardType(), shown.Rewards[place].ID)));
        },
        width: 1160);

    static InboxListSlotUI.Look LookOf(UserPresentBoxesData present)
    {
        var locale = Localizer.GetLocale();
        var words = new LocalizeJsonWithDataTime
        {
            Ja = present.Content.TextJa, En = present.Content.TextEn,
            TimeDatas =
            [
                .. (present.Content.TimeDatas ?? []).Select(time => new LocalizeJsonWithDataTime.TimeData
                {
                    Mode = time.Mode, At = time.At,
                }),
            ],
        };
        return new(
            locale == Locale.English ? present.Title.TextEn : present.Title.TextJa, words.ConvertTimeDatas(locale),
            ConvertDateTime.LocalTimeStringFormat(present.StartAt.ToLocalTime(), ConvertDateTime.DisplayMode.Data),
            ShopLooks.TimeUntil(present.EndAt), present.Received,
            [
                .. present.Rewards.Select(reward => new InboxListSlotUI.Reward(
                    reward.Icon, SlotLooks.RarityOf(reward.GetRewardType(), reward.ID),
                    $"×{Numbers.Short(LargeNumberExtra.Parse(reward.Num).Shown)}")),
            ]);
    }

    Command OnCollect(World world, CollectMessage message) => Dispatch.FromTask(async (_, cancel) =>
    {
        using var mask = ApiMask.On();
        var result = message.PresentId is { } id
            ? await ApiList.OpenPresentBox(
                id, cancel, Render.Just(now => PopupRunner.ClosePopupWindow<InboxSlotDetailState>(now, popups)))
            : await ApiList.OpenAllPresentBox(cancel);
        return new CollectedMessage(
            (result.Response as OpenPresentBoxResponse)?.GivenResourceDatas, await Ask(cancel),
            message.PresentId is null);
    });

    Command OnCollected(World world, CollectedMessage message)
    {
        var word = WordOf(PresentsOf(world), message.Presents ?? []);
        Take(world, message.Presents);
        if (message.Given is not { } given)
            return Command.None;
        InGameInventoryItemRunner.TakeRewards(world, given);
        if (message.WantedAll && message.Presents?.Any(present => !present.Received) == true)
            PopupRunner.OpenMessagePopup(
                world, "", Localizer.GetString("INGAME_InboxCollected_EXCEEDED"),
                Localizer.GetString("COMMON_Common_OK"));
        var isEmpty = CountWaiting(world) == 0;
        return Command.Batch(
            isEmpty
                ? Render.Just(now => PopupRunner.ClosePopupWindow<InboxListState>(now, popups))
                : Command.None,
            Dispatch.Just(_ => new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
                Database.Master.BeginnerMissionData.CompletionEnum.OpenPresentBox)),
            Dispatch.Just<InGameInventoryItemRunner.RefreshItemStateMessage>(),
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.PresentBox)),
            Render.Just(now => PopupRunner.ClosePopupWindow<InboxSlotDetailState>(now, popups)),
            InGameInventoryItemRunner.Receive(given, word));
    }

    /// <summary>
    /// Whoever takes all at once reads no letters, so an adventurer says at the gate what he has written.
    /// </summary>
    static string WordOf(UserPresentBoxesData[] before, UserPresentBoxesData[] now)
    {
        var taken = now.Where(present => present.Received).Select(present => present.Id)
            .Intersect(before.Where(present => !present.Received).Select(present => present.Id)).ToHashSet();
        return before.FirstOrDefault(present => taken.Contains(present.Id) && present.Rewards.Any(reward =>
            reward.GetRewardType() == GivenResourceData.RewardType.Adventure)) is { } letter ? LookOf(letter).Text : "";
    }
}
