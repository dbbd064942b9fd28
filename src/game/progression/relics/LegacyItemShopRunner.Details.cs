namespace OSTREL.InGame;

/// <summary>One relic closely, and the way to let it go.</summary>
public sealed partial class LegacyItemShopRunner
{
    Updater DetailUpdater() => Updater.Batch(
        Updater.CaseOf<OpenLegacyItemInfoWindowMessage>(OnOpenLegacyItemInfoWindow),
        Updater.CaseOf<CheckDisassemblyPopupMessage>(OnCheckDisassemblyPopup),
        Updater.CaseOf<RequestDisassemblyMessage>(OnRequestDisassembly),
        Updater.CaseOf<LegacyItemDisassemblyMessage>(OnLegacyItemDisassembly));

    static float Price => MasterData.GameFloatSetting.GetDataByLabel("LEGACY_DISASSEMBLY_COST");

    static string PointsBack(UserLegacyItemData item) =>
        Numbers.Short((double)item.GetPointsBack(PlayerData.UserLegacyItems.GetCount));

    static Command OnOpenLegacyItemInfoWindow(World world, OpenLegacyItemInfoWindowMessage message)
    {
        world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString("INGAME_LegacyItemInfoDisplayUI_TITLE") },
            new LegacyItemInfoDisplayState(message.MasterItemID));
        return Command.None;
    }

    static Command BindDetail(
        LegacyItemInfoDisplayState state, ReadOnlyEntity entity, ReadOnlyWorld world, LegacyItemDetailUI view)
    {
        var relic = MasterData.Legacy.GetData(state.MasterItemID);
        return Command.Batch(
            Render.OnChanged(
                now => (
                    PlayerData.UserLegacyItems.GetUserLegacyItemData(relic.Id),
                    Run.Of(now).Player.Ap,
                    now.Entities.First<UserState>().Unwrap(user => user.Ut, 0)),
                (known, _, now) => view.Show(DetailOf(Rules.Of(now), relic, known.Item1, known.Item2, known.Item3) with
                {
                    Later = LaterSkill.Explain(SkillEffect.ConvertTypeFormString(relic.Effect), now),
                    Shelf = known.Item1 is null ? 0 : RelicLooks.ShelfBonusOf(Rules.Of(now)),
                    Gain = known.Item1 is null || known.Item1.Level >= relic.MaxLevel && relic.MaxLevel > 0
                        ? default
                        : Scales.Of(now)?.OfRelic(relic, PlayerData.UserLegacyItems.GetAll(), 1) ?? default,
                })),
            Dispatch.OnEvent(view.OnDismantleClick, _ => new CheckDisassemblyPopupMessage(relic.Id)));
    }

    static LegacyItemDetailUI.Look DetailOf(
        Rules rules, LegacyData relic, UserLegacyItemData? item, LargeNumber points, LargeNumber ut)
    {
        // A relic that nobody has found yet is shown as it will begin.
        var level = item?.Level ?? 1;
        var next = item is null || (relic.MaxLevel > 0 && level >= relic.MaxLevel) ? level : level + 1;
        return new(
            Localizer.GetString(relic.Name), relic.IconName, relic.Rarity,
            relic.MaxLevel > 0 ? $"{level}/{relic.MaxLevel}" : $"{level}",
            RelicLooks.EffectOf(rules, relic, level, next), (double)(RelicLooks.PartyFactorOf(rules, relic) - 1),
            RelicLooks.WithParty(rules, relic, level),
            Localizer.GetString(relic.Text), level * (double)relic.LegacyDmgBouns, next * (double)relic.LegacyDmgBouns,
            item is null ? null : new LegacyItemDetailUI.Farewell(
                (double)ShareOf(item, points), relic.IsSalvage, PointsBack(item), $"{Price}",
                ut >= Price));
    }

    /// <summary>The part of all points ever had in this dungeon that went into this relic.</summary>
    static LargeNumber ShareOf(UserLegacyItemData item, LargeNumber points)
    {
        var all = PlayerData.UserLegacyItems.GetAll();
        var spent = all.Aggregate(points, (sum, other) => sum + other.CalculateTotalCostAp(other.Level));
        var found = Enumerable.Range(1, all.Count).Aggregate(
            (LargeNumber)0, (sum, count) => sum + CalculateAP.GetDiscoverApCost(count, CalculateAP.SteepFrom));
        return item.CalculateTotalCostAp(item.Level) / (spent + found);
    }

    static Command OnCheckDisassemblyPopup(World world, CheckDisassemblyPopupMessage message)
    {
        if (PlayerData.UserLegacyItems.GetUserLegacyItemData(message.MasterItemID) is not { } item)
            return Command.None;
        var name = Localizer.GetString(MasterData.Legacy.GetData(message.MasterItemID).Name);
        PopupRunner.OpenMessagePopup(
            world, "", Localizer.GetStringFormat(
                "INGAME_LegacyItemDisassemblyUI_CHECK", name, PointsBack(item), $"{Price}"),
            Localizer.GetString("COMMON_Common_OK"), Localizer.GetString("COMMON_Common_CANCEL"), isClose: true,
            OkCommand: Dispatch.Just(_ => new RequestDisassemblyMessage(message.MasterItemID)));
        return Command.None;
    }

    static Command OnRequestDisassembly(World world, RequestDisassemblyMessage message)
    {
        if (PlayerData.UserLegacyItems.GetUserLegacyItemData(message.MasterItemID) is not { } item)
            return Command.None;
        return Dispatch.FromTask(async (now, cancel) =>
        {
            var price = Price;
            using var mask = ApiMask.On();
            var result = await ApiList.PlayerLegacyDisassembly(
                Run.Of(now).Id, item.Id, price, cancel, lockRequest: true);
            return new LegacyItemDisassemblyMessage(
                result.IsSuccessful, message.MasterItemID,
                LargeNumberExtra.Parse((result.Response as LegacyItemDisassemblyResponse)?.EarnedAp), price);
        });
    }

    /// <summary>The relic is the player's until the server has taken it.</summary>
    Command OnLegacyItemDisassembly(World world, LegacyItemDisassemblyMessage message)
    {
        using var unlock = WebRequest.TakeOver();

        var item = PlayerData.UserLegacyItems.GetUserLegacyItemData(message.MasterItemID);
        if (!message.IsSuccessful || item is null)
            return Command.None;
        PlayerData.UserLegacyItems.RemoveItemData(item.Id);
        world.Entities.InspectFirst<PlayerState>((ref player) => player.Ap += message.GivenAp);
        world.Entities.InspectFirst<UserState>((ref user) => user.Ut = LargeNumber.Max(user.Ut - message.UTCost, 0));
        return Command.Batch(
            Changed(message.MasterItemID),
            Render.Just(now => PopupRunner.ClosePopupWindow<LegacyItemInfoDisplayState>(now, popups)));
    }
}
