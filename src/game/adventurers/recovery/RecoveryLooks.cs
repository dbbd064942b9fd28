/*
 * Turns adventurers, their ailments or tiredness, and the purse into what the recovery popups
 * show: a heading, the patients and the ways to pay. The public methods choose heading, patients
 * and a reason that closes the ways, then leave each way to ForUt, ForItem or the helpers built on
 * them. A reason passed in wins over a lack of means, and an empty reason leaves the button open.
 * Nothing is kept between calls, so a caller gets current prices by calling again with a new
 * purse. The cost in a cell is what the request later carries.
 */
using System.Globalization;
using static OSTREL.Common.RecoveryContents;

namespace OSTREL.InGame;

/// <summary>What cures and rest cost now, and the words for it.</summary>
static class RecoveryLooks
{
    /// <summary>Nobody is sold a cure who is well in so many seconds: the answer would come too late.</summary>
    const double SecondsNotWorthIt = 10;

    /// <summary>
    /// The order matters. Rest offers them all and treats the last as ItemAll, which makes the
    /// runner ask before it is used, while RestAll offers just the first two.
    /// </summary>
    static readonly uint[] Tonics = [301, 302, 303];

    /// <param name="onSale">The shop's offer for a cure; null when it has none.</param>
    public static RecoveryUI.Look Cure(
        UserDungeonAdventurerData member, StatusEffect.State status, Purse purse, ShopProductData? onSale) => new(
        Localizer.GetString("CARE_CURE"), status.Id == 0 ? [] : [PatientOf(member, status)],
        CuresFor(
            status.Id == 0 ? [] : [status], purse, onSale,
            status.GetCurrentDuration() < SecondsNotWorthIt ? Localizer.GetString("CARE_NEARLY_WELL") : ""));

    /// <inheritdoc cref="Cure"/>
    public static RecoveryUI.Look CureAll(
        IReadOnlyList<(UserDungeonAdventurerData Member, StatusEffect.State Status)> struck, Purse purse,
        ShopProductData? onSale = null) => new(
        struck.Count == 0
            ? Localizer.GetString("CARE_ALL_WELL")
            : Localizer.GetStringFormat("CARE_CURE_ALL", struck.Count),
        // With too few cures, the first of them get well.
        [
            .. struck.OrderByDescending(one => one.Status.GetCurrentDuration())
                .Select(one => PatientOf(one.Member, one.Status)),
        ],
        CuresFor(
            [.. struck.Select(one => one.Status)], purse, onSale,
            struck.Count == 0 ? Localizer.GetString("CARE_ALL_WELL") : ""));

    /// <summary>Whoever can pay for no cure reads that rest will do, and is shown the presents that wait.</summary>
    public static RecoveryUI.Look WithHelp(
        RecoveryUI.Look look, IReadOnlyList<StatusEffect.State> statuses, int presents)
    {
        // The longest ailment decides: with 8 and 25 seconds left it is 25, so help may be shown.
        // DefaultIfEmpty gives 0 for an empty list, where Max alone would throw, and the look then
        // comes back unchanged.
        var seconds = statuses.Select(status => status.GetCurrentDuration()).DefaultIfEmpty(0).Max();
        return seconds < SecondsNotWorthIt || look.Ways.Any(way => way.Reason.Length == 0)
            ? look
            : look with { Message = Localizer.GetString("CARE_CURE_REST"), Presents = presents };
    }

    /// <summary>
    /// UT fills up to Recovery.Rested and is closed from there on. A tonic is judged by RestWith
    /// instead, so its button does not depend on that reason.
    /// </summary>
    public static RecoveryUI.Look Rest(UserAdventurerData adventurer, Purse purse)
    {
        var power = adventurer.MiningPower;
        var (rested, use) = (
            power >= Recovery.Rested ? Localizer.GetString("CARE_RESTED") : "",
            Localizer.GetString("INGAME_Common_USE"));
        return new(
            Localizer.GetString("CARE_REST"),
            [new(adventurer.Adventurer!, adventurer.Name, "mining_power", Whole(power))],
            [
                ForUt(Recovery.RestPrice(power), purse, rested, rested == "" ? Step(power, Recovery.Rested) : use),
                .. Tonics.Select(id =>
                {
                    var item = MasterData.Item.GetData(id);
                    // Null means that this tonic does nothing at this power. The words then depend
                    // on whether the adventurer is below Recovery.Rested or has reached it.
                    var after = Recovery.RestWith(item, power);
                    var reason = after is not null ? ""
                        : power < Recovery.Rested ? Localizer.GetString("CARE_ONLY_RESTED")
                        : Localizer.GetString("CARE_RESTED");
                    return ForItem(
                        id, 1, purse, reason,
                        after is { } better ? Step(power, better) : use,
                        id == Tonics[^1] ? RecoveryType.ItemAll : RecoveryType.Item);
                }),
            ]);
    }

    /// <summary>
    /// An empty list closes all ways, and the reason for it serves as the heading too. The UT
    /// prices are summed first and rounded once in ForUt: three of 1.004 make 3.01, not 3.
    /// </summary>
    public static RecoveryUI.Look RestAll(IReadOnlyList<UserAdventurerData> tired, Purse purse)
    {
        var reason = tired.Count == 0 ? Localizer.GetString("CARE_ALL_RESTED") : "";
        var use = Localizer.GetString("INGAME_Common_USE");
        return new(
            tired.Count == 0
                ? reason
                : Localizer.GetStringFormat("INGAME_AllMiningPowerRecoveryUI_MESSAGE", tired.Count),
            [
                .. tired.Select(one => new PatientUI.Look(
                    one.Adventurer!, one.Name, "mining_power", $"{Whole(one.MiningPower)}/{Recovery.Rested}")),
            ],
            [
                ForUt(tired.Sum(one => Recovery.RestPrice(one.MiningPower)), purse, reason, use),
                .. Tonics[..2].Select(id => TonicsFor(tired, id, purse, reason)),
            ]);
    }

    /// <summary>
    /// Pairs by position, so both arrays need the same adventurers in the same order. Zip drops
    /// whatever the longer one has beyond the other.
    /// </summary>
    public static IReadOnlyList<PatientUI.Look> ResultOf(UserAdventurerData[] before, UserAdventurerData[] after) =>
    [
        .. before.Zip(after).Select(one => new PatientUI.Look(
            one.Second.Adventurer!, one.Second.Name, "mining_power",
            Step(one.First.MiningPower, one.Second.MiningPower))),
    ];

    /// <summary>UT costs more with every minute, so the cure that costs the same for everybody comes first.</summary>
    static IReadOnlyList<RecoveryCellUI.Look> CuresFor(
        IReadOnlyList<StatusEffect.State> statuses, Purse purse, ShopProductData? onSale, string reason)
    {
        // The shop stands alone when no cure is owned and buying for all is cheaper. For three
        // struck, an offer of 2 each beats a UT price of 7, but not one of 6, as equal is not
        // less. A single owned cure is enough to keep the shop out.
        var (owned, all) = (purse.Find(Recovery.CureItem).Count, statuses.Count);
        var price = statuses.Sum(Recovery.CurePrice);
        // Nobody pays more for the same.
        if (owned == 0 && onSale is not null && all * PriceOf(onSale) < price)
            return [FromShop(onSale, all, purse, reason)];
        // With 2 cures for 3 struck, the button asks for 2 items and says 2 of 3. With none it
        // asks for all 3, and ForItem closes it as too few.
        return
        [
            ForParty(Recovery.CureItem, all, Math.Min(owned, all), all, purse, reason, "CARE_CURE_SOME"),
            ForUt(price, purse, reason, Localizer.GetString("INGAME_Common_USE")),
        ];
    }

    static double PriceOf(ShopProductData product) => (double)LargeNumberExtra.Parse(ShopRules.PriceOf(product));

    /// <summary>
    /// Icon, name and owned count come from the item cell, the rest is replaced. The reason has to
    /// be worked out anew from UT, because ForItem would close the cell for the very lack that the
    /// purchase makes good. The cost becomes a CureOrder, by which Pay knows that it must buy
    /// first.
    /// </summary>
    static RecoveryCellUI.Look FromShop(ShopProductData onSale, int count, Purse purse, string reason)
    {
        var price = count * PriceOf(onSale);
        return ForItem(onSale.RewardId, count, purse, reason, Localizer.GetString("CARE_BUY")) with
        {
            Cost = new AdventurerRecoveryRunner.CureOrder(onSale.Id, count), Currency = "token_ut", Price = Two(price),
            Reason = reason.Length > 0 || purse.Ut >= price
                ? reason
                : Localizer.GetString("INGAME_PopupMessage_UTMISSINGERROR"),
        };
    }

    /// <summary>
    /// Shares out twice: what the player owns shows who would gain, and an unlimited stock shows
    /// how many items all would need. If powers of 40 and 55 become 70 and 55, one of two is
    /// helped, and the button says so.
    /// </summary>
    static RecoveryCellUI.Look TonicsFor(
        IReadOnlyList<UserAdventurerData> tired, uint id, Purse purse, string reason)
    {
        var item = MasterData.Item.GetData(id);
        var powers = Recovery.Share(item, tired, purse.Find(id).Count).Powers;
        var helped = tired.Zip(powers).Count(one => one.Second > one.First.MiningPower);
        return ForParty(
            id, Recovery.Share(item, tired, int.MaxValue).Used, helped, tired.Count, purse, reason,
            "CARE_REST_SOME") with { Name = $"{Localizer.GetString(item.Name)} +{item.EffectParam1}" };
    }

    /// <summary>Too few of an item help as many as they last for, and the button says how many.</summary>
    /// <param name="needed">So many items would do for all.</param>
    static RecoveryCellUI.Look ForParty(
        uint id, int needed, int helped, int all, Purse purse, string reason, string some) => ForItem(
        id, helped == 0 ? needed : Math.Min(purse.Find(id).Count, needed), purse, reason,
        helped > 0 && helped < all
            ? Localizer.GetStringFormat(some, helped, all)
            : Localizer.GetString("INGAME_Common_USE"));

    /// <summary>
    /// Hours are counted in total, so 26 hours read 26:00:00 and not 02:00:00. The status must have
    /// a real id, which is why Cure leaves out a member whose status id is 0.
    /// </summary>
    static PatientUI.Look PatientOf(UserDungeonAdventurerData member, StatusEffect.State status)
    {
        var (owner, left) = (member.UserAdventurerData!, status.GetCurrentDurationTimeSpan());
        return new(
            owner.Adventurer!, owner.Name, MasterData.AdventurerStatuses.GetData(status.Id).IconName,
            $"{(int)left.TotalHours:00}:{left.Minutes:00}:{left.Seconds:00}")
        {
            Ailment = Wounds.TextOf(member.Id, status),
        };
    }

    static RecoveryCellUI.Look ForUt(double price, Purse purse, string reason, string text)
    {
        // Rounded before anything else, so that the cost sent, the price shown and the test
        // against the purse use the same amount: 12.346 becomes 12.35, and 12.34 UT are too few.
        price = Math.Round(price, 2);
        return new(
            RecoveryType.Ut, price, "token_ut", Localizer.GetString("INGAME_Common_UT"), purse.UtText,
            Two(price), text, reason.Length > 0 || purse.Ut >= price
                ? reason
                : Localizer.GetString("INGAME_PopupMessage_UTMISSINGERROR"));
    }

    /// <summary>
    /// A given reason stays as it is. Otherwise the player needs enough items and at least one, so
    /// a need of 0 does not open the button for somebody who owns none.
    /// </summary>
    static RecoveryCellUI.Look ForItem(
        uint id, int needed, Purse purse, string reason, string text, RecoveryType type = RecoveryType.Item)
    {
        var (item, (row, count)) = (MasterData.Item.GetData(id), purse.Find(id));
        return new(
            type, row, item.IconName, Localizer.GetString(item.Name), $"{count}", $"{needed}", text,
            reason.Length > 0 || count >= needed && count > 0 ? reason : Localizer.GetString("CARE_TOO_FEW"));
    }

    static string Step(float before, float after) =>
        Localizer.GetStringFormat("INGAME_AdventurerMiningPowerRecoveryUI_HEALTEXT", Whole(before), Whole(after));

    /// <summary>
    /// Rounds down, so that power just short of a mark does not read as if it had reached it: 99.9
    /// reads 99.
    /// </summary>
    static string Whole(float power) => Math.Floor(power).ToString(CultureInfo.InvariantCulture);
    /// <summary>
    /// At most two decimals, without trailing zeros, and the same separators in all languages:
    /// 1234.5 reads 1,234.5 and 3 reads 3.
    /// </summary>
    static string Two(double amount) => amount.ToString("#,0.##", CultureInfo.InvariantCulture);
}
