namespace OSTREL.InGame;

/// <summary>
/// The relics of a dungeon: finds new ones, raises their levels and lets them go. Relic points belong to the server, so
/// it decides, and nothing changes here before it has. What the player owns is read where it is kept; the tab remembers
/// only that it waits.
/// </summary>
public sealed partial class LegacyItemShopRunner(FooterUI footer, PopUpUI popups, Screen screen) : IInGameRunner
{
    static readonly TimeSpan Glance = TimeSpan.FromSeconds(0.7);

    public InGameOrder Order => InGameOrder.LegacyItemShop;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Spawner<State>.Spawn(Spawnable.FromTemplate(() => new LegacyItemShopUI(), footer.Window), BindShop),
            PopupRunner.SpawnContent<DiscoverLegacyInfoState, DiscoverLegacyItemInfoUI>(
                popups, () => new DiscoverLegacyItemInfoUI(), BindDiscovery),
            PopupRunner.SpawnContent<LegacyItemInfoDisplayState, LegacyItemDetailUI>(
                popups, () => new LegacyItemDetailUI(), BindDetail, width: 1160),
            ShowNews())),
        Updater.CaseOf<LegacyItemLevelUp>(OnLegacyItemLevelUp),
        Updater.CaseOf<LegacyItemLevelUppedMessage>(OnLegacyItemLevelUpped),
        DiscoveryUpdater(), DetailUpdater());

    /// <summary>
    /// A relic that waits to be found is news until it is. Points that only last for a level are no more than a hint,
    /// and may be saved by whoever has seen them.
    /// </summary>
    Command ShowNews()
    {
        LargeNumber seen = 0;
        return Render.OnChanged(
            world => (
                Points: Run.Find(world).Unwrap(run => run.Player.Ap, 0), PlayerData.UserLegacyItems.GetCount,
                IsOpen: world.Entities.Any<State>(_ => true),
                TutorialRunner.TutorialProgressState.Of(world).IsUnlockLegacyShop),
            (known, _, world) =>
            {
                if (known.IsOpen || known.Points < seen)
                    seen = known.Points;
                footer.SetRelicNotificationIcon(
                    canFind: known.IsUnlockLegacyShop && RelicLooks.HeadOf(
                        Rules.Of(world), GroupOf(world), known.Points).Discovery == Offer.Payable,
                    canRaise: known.IsUnlockLegacyShop && known.Points > seen && PlayerData.UserLegacyItems.GetAll()
                        .Any(relic => RelicLooks.OfferOf(relic, known.Points).Offer == Offer.Payable));
            });
    }

    static Command BindShop(State state, ReadOnlyEntity entity, ReadOnlyWorld world, LegacyItemShopUI view)
    {
        var (rules, scales, points) = (Rules.Of(world), Scales.Of(world), (LargeNumber)0);
        var (owned, isBlocking, series) = (-1, false, default(Series));
        void Show(ReadOnlyWorld now)
        {
            (rules, scales) = (Rules.Of(now), Scales.Of(now));
            view.Show(RelicLooks.HeadOf(rules, GroupOf(now), points));
        }

        view.ShowRow = (row, place) =>
        {
            var item = PlayerData.UserLegacyItems.GetAll()[place];
            row.Show(RelicLooks.RowOf(rules, scales, item, points));
            row.IsWaiting = isBlocking;
            var isDearer = series.IsDearer && series.Item == item.Id;
            row.ShowFresh(isDearer && !series.IsWarned, isDearer && series.IsWarned);
        };
        return Command.Batch(
            Render.OnChanged(WhatCounts, (_, _, now) =>
            {
                points = Run.Of(now).Player.Ap;
                Show(now);
                // Whoever raises one has his finger on a row, and it stays there.
                if (owned != PlayerData.UserLegacyItems.GetCount)
                    view.Reveal(RelicLooks.BestBuy(rules, scales, points));
                owned = PlayerData.UserLegacyItems.GetCount;
            }),
            Render.WithEntity<State>(entity.Id).OnChanged(
                (tab, _) => (
                    tab.IsBlocking, Frames.Current.RealTime < tab.Series.Until ? tab.Series : default),
                (tab, _, now) =>
                {
                    (isBlocking, series) = tab;
                    Show(now);
                }),
            Render.OnEvent(view.BuyCount.OnBuyCountChanged, (now, count) =>
            {
                Preferences.SetInt(InGameContents.BUYCOUNT_LEGACYITEMSHOP_KEY, count);
                Show(now);
            }),
            Dispatch.OnEvent(view.OnCostClick, _ => new BuyArtifateProcess()),
            Dispatch.OnEvent(view.OnLevelUpClick, (place, _) =>
                new LegacyItemLevelUp(PlayerData.UserLegacyItems.GetAll()[place].Id)),
            Dispatch.OnEvent(view.OnInfoClick, (place, _) =>
                new OpenLegacyItemInfoWindowMessage(PlayerData.UserLegacyItems.GetAll()[place].LegacyItemId)));
    }

    /// <summary>All on which the tab depends. Its sums are made only when one of them has changed.</summary>
    static object WhatCounts(ReadOnlyWorld world)
    {
        var (count, levels) = (0, 0L);
        foreach (var item in PlayerData.UserLegacyItems.GetAll())
            (count, levels) = (count + 1, levels + item.Level);
        return (
            count, levels, Run.Of(world).Player.Ap,
            world.Entities.First<InGamePartyRunner.LogicUpdateState>().WithDefault(default).IsUpdate);
    }

    /// <summary>Each press counts, also those that come faster than the server answers.</summary>
    static Command OnLegacyItemLevelUp(World world, LegacyItemLevelUp message)
    {
        var (tab, now) = (world.Entities.First<State>().WithDefault(default), Frames.Current.RealTime);
        var isSame = tab.Series.Item == message.UserItemID;
        if (tab.IsBlocking && !isSame)
            return Command.None;
        var series = isSame && (tab.IsBlocking || now < tab.Series.Until) ? tab.Series : new(message.UserItemID);
        var earlier = series.Count == RelicLooks.BuyCount ? series.Waiting : 0;
        series = series with { Count = RelicLooks.BuyCount, Waiting = earlier + 1, Until = now + Glance };
        return tab.IsBlocking ? Remember(world, series) : RaiseNext(world, series);
    }

    static Command Remember(World world, Series series, bool isBlocking = true)
    {
        world.Entities.InspectFirst<State>((ref tab) => (tab.IsBlocking, tab.Series) = (isBlocking, series));
        return Command.None;
    }

    /// <summary>
    /// Buys for one of the presses that wait. When the price has jumped, none of them has been made for the new one.
    /// </summary>
    static Command RaiseNext(World world, Series series)
    {
        if (series is { Waiting: > 0, IsDearer: true, IsWarned: false })
            series = series with { Waiting = 0, IsWarned = true };
        if (series.Waiting == 0 || series.Count != RelicLooks.BuyCount
            || !PlayerData.UserLegacyItems.TryGetData(series.Item, out var item))
            return Remember(world, series, isBlocking: false);
        var (offer, levels, _) = RelicLooks.OfferOf(item, Run.Of(world).Player.Ap);
        if (offer != Offer.Payable)
            return Remember(world, default, isBlocking: false);

        Remember(world, series with { Waiting = series.Waiting - 1 });
        return Dispatch.FromTask(async (now, cancel) =>
        {
            var result = await ApiList.PlayerLegacyLevelUp(
                Run.Of(now).Id, item.Id, item.Level + levels, cancel, lockRequest: true);
            return new LegacyItemLevelUppedMessage(
                result.IsSuccessful, result.Response as LegacyItemLevelUpMultipleResponse);
        });
    }

    static Command OnLegacyItemLevelUpped(World world, LegacyItemLevelUppedMessage message)
    {
        // The purchase has locked the way to the server, so that nobody reports a world without it.
        using var unlock = WebRequest.TakeOver();

        var series = world.Entities.First<State>().WithDefault(default).Series;
        Remember(world, default, isBlocking: false);
        if (message.LegacyItemLevelUpMultipleResponse is not { UserDungeonLegacyItems: [{ } bought, ..] } reply)
            return Command.None;
        var paid = PriceOf(world, bought.Id);
        PlayerData.UserLegacyItems.UpdateLevel(
            new() { Id = bought.Id, LegacyItemId = bought.LegacyItemId, Level = bought.Level });
        world.Entities.InspectFirst<PlayerState>((ref player) => player.Ap = LargeNumber.Parse(reply.CurrentAp));
        return Command.Batch(Changed(bought.LegacyItemId), RaiseNext(world, series with
        {
            Until = Frames.Current.RealTime + Glance,
            IsDearer = series.IsDearer || HasJumped(paid, PriceOf(world, bought.Id), Run.Of(world).Player.Ap),
        }));
    }

    /// <summary>Nobody takes back a quick press for a few points, but perhaps one that takes most of them.</summary>
    static bool HasJumped(LargeNumber paid, LargeNumber price, LargeNumber left) =>
        price >= 2 * paid && price * 2 > left;

    /// <summary>The price of what the relic's button offers now.</summary>
    static LargeNumber PriceOf(World world, uint item) => PlayerData.UserLegacyItems.TryGetData(item, out var relic)
        ? RelicLooks.OfferOf(relic, Run.Of(world).Player.Ap).Price
        : 0;

    static Command Changed(uint relic) =>
        Dispatch.Just(_ => new InGamePartyRunner.UpdateLegacyItemEffectMessage(IsSuccessful: true, relic));

    /// <summary>The relics that this dungeon holds.</summary>
    static uint GroupOf(ReadOnlyWorld world) => MasterData.Dungeon
        .GetData(Run.Of(world).DungeonId)
        .DungeonDetailData.LegacyItemGroupId;
}
