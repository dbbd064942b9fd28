namespace OSTREL.InGame;

/// <summary>What relics cost, what they do, and the words for it.</summary>
static class RelicLooks
{
    /// <summary>How many levels the player wants with one press.</summary>
    public static int BuyCount =>
        Preferences.GetInt(InGameContents.BUYCOUNT_LEGACYITEMSHOP_KEY, InGameContents.DEFAULT_BUY_COUNT);

    /// <summary>What a press on the relic's button buys: as many levels as chosen, or as the points last for.</summary>
    public static (Offer Offer, int Levels, LargeNumber Price) OfferOf(UserLegacyItemData item, LargeNumber points)
    {
        var relic = MasterData.Legacy.GetData(item.LegacyItemId);
        if (relic.MaxLevel > 0 && item.Level >= relic.MaxLevel)
            return (Offer.Maximum, 0, 0);
        var wanted = BuyCount;
        if (relic.MaxLevel > 0 && (wanted == BuyCountUI.Max || wanted > relic.MaxLevel - item.Level))
            wanted = relic.MaxLevel - item.Level;
        var (price, levels) = CalculateAP.GetAPMultipleUpgradeCost(
            relic.CostCoef, relic.CostExpo, item.Level, wanted, points);
        return levels > 0
            ? (Offer.Payable, levels, price)
            : (Offer.TooDear, 1, CalculateAP.GetAPUpgradeCost(relic.CostCoef, relic.CostExpo, item.Level));
    }

    public static LegacyItemShopUI.Look HeadOf(Rules rules, uint group, LargeNumber points)
    {
        var relics = MasterData.Legacy.GetLegacyGroup(group).ToList();
        var owned = PlayerData.UserLegacyItems.GetCount;
        var price = CalculateAP.GetDiscoverNextApCost(owned);
        return new(
            (double)points, owned, relics.Count, ShelfBonusOf(rules),
            owned >= relics.Count ? Offer.Maximum : points >= price ? Offer.Payable : Offer.TooDear, (double)price,
            Adviser.With(relics: 1, rules) - 1);
    }

    /// <summary>What all relics together add to all damage, as a share.</summary>
    public static double ShelfBonusOf(Rules rules) => (double)(rules.AllLegacyItemDamage(1) - 1);

    public static LegacyItemUI.Look RowOf(
        Rules rules, SkillScales? scales, UserLegacyItemData item, LargeNumber points)
    {
        var relic = MasterData.Legacy.GetData(item.LegacyItemId);
        var (offer, levels, price) = OfferOf(item, points);
        return new(
            Localizer.GetString(relic.Name), relic.IconName, relic.Rarity, item.Level, relic.MaxLevel,
            item.Level * (double)relic.LegacyDmgBouns,
            EffectOf(rules, relic, item.Level, item.Level + levels), offer,
            levels, (double)price,
            offer == Offer.Maximum
                ? default
                : scales?.OfRelic(relic, PlayerData.UserLegacyItems.GetAll(), levels) ?? default);
    }

    /// <summary>The place of the relic that makes most of a point; the first where the points buy nothing.</summary>
    public static int BestBuy(Rules rules, SkillScales? scales, LargeNumber points) => PlayerData.UserLegacyItems
        .GetAll().Select((item, place) => (Look: RowOf(rules, scales, item, points), Place: place))
        .Where(row => row.Look.Offer == Offer.Payable)
        .OrderByDescending(row => row.Look.Gain.Share / row.Look.Price).FirstOrDefault().Place;

    /// <summary>
    /// "Boss gold ×2.5", and where it grows "→ ×2.6". What the party adds to it stands on its page: it changes with the
    /// party, and the player would think that his relic has shrunk.
    /// </summary>
    public static string EffectOf(Rules rules, LegacyData relic, int level, int next)
    {
        var (now, then) = (ValueOf(rules, relic, level), ValueOf(rules, relic, next));
        return $"{Localizer.GetString(relic.Effect)} <b>{now}</>" + (then == now ? "" : $" <good>→ {then}</>");
    }

    public static string WithParty(Rules rules, LegacyData relic, int level) =>
        TextOf(relic, rules.LegacyEffect(relic, level) * PartyFactorOf(rules, relic));

    static string ValueOf(Rules rules, LegacyData relic, int level) =>
        TextOf(relic, rules.LegacyEffect(relic, level));

    static string TextOf(LegacyData relic, LargeNumber value) =>
        EffectText.Of(SkillEffect.ConvertTypeFormString(relic.Effect), value, isLegacyItem: true);

    /// <summary>Trained adventurers strengthen some relics as long as they fight.</summary>
    public static LargeNumber PartyFactorOf(Rules rules, LegacyData relic) =>
        rules.Boosts.FactorOf(SkillEffect.ConvertTypeFormString(relic.Effect), isTeleportBoost: true);
}
