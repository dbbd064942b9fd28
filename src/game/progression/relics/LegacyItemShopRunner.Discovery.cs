namespace OSTREL.InGame;

/// <summary>A new relic: which ones may come, the search, and the moment in which one is found.</summary>
public sealed partial class LegacyItemShopRunner
{
    /// <summary>
    /// Below the window. Whoever has found one looks for the next at once, and there are fewer rows then.
    /// </summary>
    const float Foot = 700;

    Updater DiscoveryUpdater() => Updater.Batch(
        Updater.CaseOf<BuyArtifateProcess>(OnBuyArtifate),
        Updater.CaseOf<DiscoverLegacyItemMessage>(OnDiscoverLegacyItem),
        Updater.CaseOf<RequestDiscoverLegacyItemMessage>(OnRequestDiscoverLegacyItem));

    static Command OnBuyArtifate(World world, BuyArtifateProcess _)
    {
        if (world.Entities.Count<DiscoverLegacyInfoState>() == 0)
            world.CreateEntity(
                new PopupRunner.State { TitleName = Localizer.GetString("INGAME_DiscoverLegacyItemInfoUI_TITLE") },
                new DiscoverLegacyInfoState());
        return Command.None;
    }

    Command BindDiscovery(
        DiscoverLegacyInfoState state, ReadOnlyEntity entity, ReadOnlyWorld world, DiscoverLegacyItemInfoUI view)
    {
        if (popups.FindPopupWindowMap(entity.Id).TryGet(out var window))
            window.StandOn(Foot);
        var candidates = LegacyRules.FetchYetToDiscoverLegacyItems(PlayerData.UserLegacyItems.GetAll(), GroupOf(world));
        view.Show(
            [
                .. candidates.Select(relic =>
                    new DiscoverLegacyItemInfoUI.Relic(relic.Id, relic.IconName, relic.Rarity)),
            ],
            MasterData.Legacy.GetLegacyGroup(GroupOf(world)).Count() - PlayerData.UserLegacyItems.GetCount
                - candidates.Length,
            Numbers.Short((double)CalculateAP.GetDiscoverNextApCost(PlayerData.UserLegacyItems.GetCount)));
        return Command.Batch(
            Render.WithEntity<DiscoverLegacyInfoState>(entity.Id).OnChanged(
                (popup, _) => popup.IsWaiting, (isWaiting, _, _) => view.IsWaiting = isWaiting),
            Dispatch.OnEvent(view.OnDiscoverClick, _ => new DiscoverLegacyItemMessage()),
            Dispatch.OnEvent(
                view.OnLegacyItemButtonClicked, (relic, _) => new OpenLegacyItemInfoWindowMessage(relic)));
    }

    static Command OnDiscoverLegacyItem(World world, DiscoverLegacyItemMessage _)
    {
        if (world.Entities.First<DiscoverLegacyInfoState>().WithDefault(new(IsWaiting: true)).IsWaiting)
            return Command.None;
        world.Entities.InspectFirst<DiscoverLegacyInfoState>((ref popup) => popup.IsWaiting = true);
        return Dispatch.FromTask(async (now, cancel) =>
        {
            using var mask = ApiMask.On();
            // The price depends on how many there are, so it has to be the number that the server knows.
            var run = Run.Of(now).Id;
            if (!await PlayerData.UserLegacyItems.SyncFromServer(run, cancel))
                return default;
            var price = CalculateAP.GetDiscoverNextApCost(PlayerData.UserLegacyItems.GetCount);
            var result = await ApiList.GetDiscoverLegacyItem(run, price, cancel, lockRequest: true);
            return new RequestDiscoverLegacyItemMessage(
                result.IsSuccessful, (result.Response as GetLegacyItemDiscoverResponse)?.UserLegacyItem, price);
        });
    }

    Command OnRequestDiscoverLegacyItem(World world, RequestDiscoverLegacyItemMessage message)
    {
        using var unlock = WebRequest.TakeOver();

        world.Entities.InspectFirst<DiscoverLegacyInfoState>((ref popup) => popup.IsWaiting = false);
        if (message.DiscoverItemData is not { } found)
            return Command.None;
        PlayerData.UserLegacyItems.AddItemData(found);
        world.Entities.InspectFirst<PlayerState>(
            (ref player) => player.Ap = LargeNumber.Max(player.Ap - message.ApCost, 0));
        return Command.Batch(
            Changed(found.LegacyItemId),
            Render.Just(now =>
            {
                PopupRunner.ClosePopupWindow<DiscoverLegacyInfoState>(now, popups);
                Celebrate(now, MasterData.Legacy.GetData(found.LegacyItemId), found.Level);
            }));
    }

    void Celebrate(ReadOnlyWorld world, LegacyData relic, int level)
    {
        UserLegacyItemData[] before =
        [
            .. PlayerData.UserLegacyItems.GetAll().Select(
                one => one.LegacyItemId == relic.Id ? one with { Level = 0 } : one),
        ];
        var rules = Rules.Of(world);
        double ShelfOf(IReadOnlyCollection<UserLegacyItemData> relics) =>
            RelicLooks.ShelfBonusOf(rules.WithRelics(GroupOf(world), relics));
        SE.Play(SEType.LegacyGet);
        _ = screen.Open(new FindWindow(
            Localizer.GetString(relic.Name), relic.IconName, new LegacyItemDiscoverResultUI(
                Localizer.GetString(relic.Text), Scales.Of(world)?.OfRelic(relic, before, level) ?? default,
                // The figure over it would say the same.
                relic.Effect == "all_gold" ? "" : RelicLooks.EffectOf(rules, relic, level, level),
                // Beside the gain in all, the bonus of this one alone would seem more than the whole.
                Localizer.GetStringFormat(
                    "RELIC_DAMAGE_GROWS", ShelfOf(before), ShelfOf(PlayerData.UserLegacyItems.GetAll()))),
            Localizer.GetString("RELIC_TAKE"), relic.Rarity));
    }
}
