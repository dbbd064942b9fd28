namespace OSTREL.InGame;

/// <summary>
/// A list of the player's adventurers, as far as its pages have been read. It knows only who stands where; what they
/// are like stands in the bank.
/// </summary>
public record struct AdventurerListStruct()
{
    /// <summary>How many adventurers are on a page, unless the server sends all at once.</summary>
    const int PageSize = 30;

    /// <summary>Ids by the number of their page, from 1.</summary>
    public Dictionary<int, uint[]> Pages = [];

    /// <summary>Who stands in some party. Known where somebody is to be given away.</summary>
    public HashSet<uint> Busy = [];

    public AdventurerListGroupUI.OpenType OpenType;

    /// <summary>The party slot that somebody is chosen for, or 0.</summary>
    public int TotalSlotOrder;

    /// <summary>Who stood there when the list was opened.</summary>
    public uint SelecedUserAdventuerId;

    public int UserAdventurerTotalPage;
    public string SortStr = "";

    /// <summary>The filter, with the tag of its version.</summary>
    public string FilterStr = "";

    /// <summary>How many places there are. As long as the last page has not come, it counts as full.</summary>
    public readonly int Count => UserAdventurerTotalPage == 0 ? 0
        : Pages.TryGetValue(UserAdventurerTotalPage, out var last)
            ? (UserAdventurerTotalPage - 1) * PageSize + last.Length
            : UserAdventurerTotalPage * PageSize;

    /// <summary>Who stands at a place, or 0 when nobody has told yet.</summary>
    public readonly uint Find(int place)
    {
        var page = PageOf(place);
        return Pages.TryGetValue(page, out var ids) && place - (page - 1) * PageSize is var index && index < ids.Length
            ? ids[index]
            : 0;
    }

    /// <summary>The first page that is missing between two places, or 0. Without any page, it is the first.</summary>
    public readonly int FindMissingPage(int from, int to)
    {
        if (Pages.Count == 0)
            return 1;
        var last = Math.Min(PageOf(to), UserAdventurerTotalPage);
        for (var page = PageOf(from); page <= last; page++)
            if (!Pages.ContainsKey(page))
                return page;
        return 0;
    }

    /// <summary>The page with this adventurer, or the first when no page that was read has him.</summary>
    public readonly int SearchPageByUserAdventurerID(uint id)
    {
        foreach (var (page, ids) in Pages)
            if (ids.Contains(id))
                return page;
        return 1;
    }

    public void Take(int page, UserAdventurerData[] adventurers, int totalPages)
    {
        Pages[page] = [.. adventurers.Select(adventurer => adventurer.Id)];
        UserAdventurerTotalPage = totalPages;
    }

    readonly int PageOf(int place) => UserAdventurerTotalPage <= 1 ? 1 : place / PageSize + 1;
}
