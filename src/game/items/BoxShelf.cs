using System.Globalization;
using static OSTREL.Database.Master.ItemBoxData;

namespace OSTREL.InGame;

/// <summary>Which boxes a list shows, and how each of them can be opened now.</summary>
public static class BoxShelf
{
    /// <summary>The mode of a box that is listed with others of its kind.</summary>
    /// <param name="openableAt">Empty until it was wound up.</param>
    /// <param name="isTown">In town there are only boxes that are opened in town.</param>
    public static ItemBoxMode GetItemBoxMode(
        string openableAt, ItemBoxData box, bool isTown = false, bool isSellMode = false)
    {
        var isOfTown = box.GetDisplayType is DisplayItemBoxType.adventurers_ashe or DisplayItemBoxType.candidate_list
            or DisplayItemBoxType.adventurer_monument;
        if (isTown != isOfTown && !isSellMode)
            return ItemBoxMode.None;
        var mode = box.IsTimed
            ? openableAt == "" ? ItemBoxMode.WaitStart
                : SecondsLeft(ReadTime(openableAt)) < 1 ? ItemBoxMode.CanOpen
                : ItemBoxMode.Timing
            : box.HaveTrap() ? ItemBoxMode.TrapKey
            : box.NeedsKey ? ItemBoxMode.KeyOnly
            : ItemBoxMode.Normal;
        return isSellMode && (!box.IsNft || mode is ItemBoxMode.WaitStart or ItemBoxMode.Timing or ItemBoxMode.CanOpen)
            ? ItemBoxMode.None
            : mode;
    }

    /// <summary>
    /// One card for all boxes that are alike, in the order in which the first of them came. After them, one by one,
    /// those that tick or were looked at. Ten thousand alike cost no more than one.
    /// </summary>
    /// <param name="fits">The boxes that this list is about.</param>
    /// <param name="seen">The ids of boxes that are no longer new.</param>
    public static ItemBoxContent[] Sort(
        IEnumerable<UserItemBox> boxes, Predicate<ItemBoxData> fits, HashSet<uint> seen, bool isSellMode = false)
    {
        var stacks = new OrderedDictionary<(uint Kind, ItemBoxMode Mode), ItemBoxContent>();
        var singles = new List<ItemBoxContent>();
        foreach (var box in boxes)
        {
            // A kind that this game does not know yet waits for the next version.
            if (!MasterData.ItemBoxData.TryGetData(box.Item_Box_Id, out var kind) || !fits(kind))
                continue;
            if (isSellMode && !box.IsUntouched)
                continue;
            var mode = GetItemBoxMode(box.Openable_At, kind, isSellMode: isSellMode);
            if (mode == ItemBoxMode.None)
                continue;
            var isNew = kind.GetLotTypeFromString() == LotType.Luck && !seen.Contains(box.Id);
            if (mode == ItemBoxMode.Timing)
                singles.Add(new(mode, kind, box.Id, ReadTime(box.Openable_At)));
            else if (box.Checked_Trap != "")
                singles.Add(new(
                    ItemBoxMode.TrapKeyHaveChecked, kind, box.Id,
                    CheckedTrapType: TrapData.StringToType(box.Checked_Trap),
                    ConfirmedTrapType: box.KnownTrap));
            else if (stacks.TryGetValue((kind.Id, mode), out var stack))
                stacks[(kind.Id, mode)] = stack with { Value = stack.Value + 1, IsNew = stack.IsNew || isNew };
            else
                stacks.Add((kind.Id, mode), new(mode, kind, box.Id, IsNew: isNew));
        }
        return [.. stacks.Values, .. singles];
    }

    /// <summary>There is at least one of the kind that the market takes.</summary>
    public static bool CanSell(ItemBoxData kind) =>
        Sort(PlayerData.UserItemBoxes.GetAll(), other => other == kind, seen: [], isSellMode: true).Length > 0;

    /// <summary>How many there are to look at in any dungeon. Those of the town wait there.</summary>
    public static int Count(Predicate<ItemBoxData>? fits = null) => PlayerData.UserItemBoxes.GetAll().Count(box =>
        MasterData.ItemBoxData.TryGetData(box.Item_Box_Id, out var kind) && (fits is null || fits(kind))
        && GetItemBoxMode(box.Openable_At, kind) != ItemBoxMode.None);

    public static int SecondsLeft(DateTime end) => (int)(end - GameTimer.Now).TotalSeconds;

    static DateTime ReadTime(string time) => DateTime.Parse(
        time, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal);
}
