using OSTREL.Town;
using static OSTREL.InGame.AdventurerListGroupUI;
using Fact = OSTREL.InGame.PersonFactUI.Look;

namespace OSTREL.InGame;

/// <summary>What stands on the cards of a list. They are worked out when somebody looks at them.</summary>
/// <param name="dungeon">The one that the player is in, or 0.</param>
/// <param name="occupant">Whose place somebody shall take, or 0.</param>
/// <param name="chosen">Whom the player has picked.</param>
/// <param name="hasTrade">He has heard that people may change guilds.</param>
sealed class AdventurerCards(
    Rules rules, AdventurerListStruct list, SortType sort, uint dungeon, uint occupant, IReadOnlySet<uint> chosen,
    bool hasTrade)
{
    /// <summary>The party for which somebody is chosen; nothing for any other list.</summary>
    public Companions? Party { get; init; }

    readonly uint promised = NextGuest.Promised?.Id ?? 0;

    bool IsSale => list.OpenType == OpenType.Sell;

    /// <summary>Null as long as nobody has told who stands there.</summary>
    public AdventurerListSlotUI.Look? Find(int place)
    {
        if (!PlayerData.UserAdventurer.TryGetData(list.Find(place), out var adventurer))
            return null;
        var born = adventurer.Adventurer!;
        var member = PlayerData.UserDungeonAdventurer.GetAll()
            .FirstOrDefault(row => row.UserAdventurerId == adventurer.Id);
        var status = member is null ? StatusEffect.State.New() : new(member);
        var (first, second) = FactsOf(adventurer);
        var damage = IsSale ? rules.StrengthAbroad(adventurer) : rules.StrengthOf(adventurer);
        return new(
            adventurer.Id, born, adventurer.Name, Math.Max(adventurer.ProficiencyNum, 1),
            (double)damage, first, second,
            [.. AdventurerUtility.GetSkillsData(born).Select(skill => skill.IconName)], PartyOf(member), status,
            ReasonAgainst(adventurer, status) is { Length: > 0 } reason ? Localizer.GetString(reason) : "",
            chosen.Contains(adventurer.Id), !IsSale && IsStronger(born))
        {
            SkillWords = string.Join('\n', AdventurerUtility.GetSkillsData(born).Select(
                skill => Localizer.GetStringFormat(
                    "ADVENTURER_LIST_SKILL", Localizer.GetString(skill.Name), Localizer.GetString(skill.Effect)))),
            Kind = IsSale ? "ADVENTURER_SHEET_BASE" : AdventurerListSlotUI.Strength, IsToken = hasTrade && born.IsNft,
            Plan = adventurer.Id == promised ? "PARTY_LAMP_SIGN"
                : list.OpenType == OpenType.Farewell
                    && PlayerData.UserPartyPresets.IsExistPresetAdventurer(adventurer.Id) ? "FAREWELL_PRESET" : "",
            Way = list.OpenType == OpenType.Introduce && adventurer.IsOnMarket
                ? Localizer.GetStringFormat("INTRODUCTION_ONMARKET", adventurer.Name) : "",
        };
    }

    /// <summary>Null where a press on a card already opens the sheet.</summary>
    public SwapFunctionUI.Look? FindChoice(bool isSwapping)
    {
        PlayerData.UserAdventurer.TryGetData(occupant, out var here);
        if (list.OpenType is OpenType.Introduce or OpenType.Farewell)
            return null;
        if (PlayerData.UserAdventurer.TryGetData(chosen.FirstOrDefault(), out var next))
            return new(next.Adventurer!, next.Name, IsChosen: true, CanSwap: !IsSale && next != here, isSwapping)
            {
                Change = here is null || next == here ? null : Party?.ChangeBy(next, list.TotalSlotOrder),
            };
        return list.OpenType != OpenType.Swap || here is null ? null : new(
            here.Adventurer!, Localizer.GetStringFormat("ADVENTURER_LIST_WHOSEPLACE", here.Name), IsChosen: false,
            CanSwap: false, IsWaiting: false);
    }

    static int PartyOf(UserDungeonAdventurerData? member) =>
        member is null ? 0 : PartyPlace.Of(member.Id)?.Party ?? 0;

    string ReasonAgainst(UserAdventurerData adventurer, StatusEffect.State status) => list.OpenType switch
    {
        OpenType.Sell when adventurer.MiningPower < Recovery.Rested => "ADVENTURER_LIST_TIRED",
        OpenType.Sell when adventurer.MiningPower > Recovery.Rested => "ADVENTURER_LIST_LIVELY",
        OpenType.Sell when list.Busy.Contains(adventurer.Id) => "ADVENTURER_LIST_BUSY",
        OpenType.Sell when status.IsOn => "ADVENTURER_LIST_ILL",
        OpenType.Farewell or OpenType.Introduce when adventurer.IsOnMarket => "ADVENTURER_LIST_ONMARKET",
        OpenType.Farewell when list.Busy.Contains(adventurer.Id) => "ADVENTURER_LIST_BUSY",
        OpenType.Swap when adventurer.Id == occupant => "ADVENTURER_LIST_HERE",
        _ => "",
    };

    /// <summary>
    /// What the list is sorted by stands on the card. What else matters does so where people are sold or introduced;
    /// for a place in the party only whether somebody is tired.
    /// </summary>
    (Fact, Fact) FactsOf(UserAdventurerData adventurer)
    {
        if (list.OpenType == OpenType.Introduce)
            return (FactOf(SortType.introduction_num), FactOf(SortType.luck));
        // Who can earn no UT has other merits.
        var (first, second) = adventurer.Adventurer!.IsMaxMiningPowerZero()
            ? (SortType.trap_search, SortType.luck)
            : (SortType.alchemical_power, SortType.mining_power);
        var isChosen = sort > SortType.proficiency_num && sort != second;
        var (one, other) = (FactOf(isChosen ? sort : first), FactOf(second));
        // Only who is rested can be sold.
        if (IsSale)
            return (one, default);
        if (list.OpenType == OpenType.Farewell)
            return (isChosen ? one : default, default);
        return list.OpenType is OpenType.Normal or OpenType.Swap
            ? (isChosen ? one : default, sort == second || other.IsLow ? other : default)
            : (one, other);

        Fact FactOf(SortType type) => AdventurerFact.Of(type).On(adventurer);
    }

    bool IsStronger(AdventurerData born) => AdventurerUtility.HasDungeonEffect(dungeon, born)
        || AdventurerUtility.OverridePassiveEffectNum(dungeon, born) > 0;
}
