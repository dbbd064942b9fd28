namespace OSTREL.Database;

public enum SortType
{
    id,
    rarity,
    dps,
    proficiency_num,
    alchemical_power,
    introduction_num,
    mining_power,
    prestige_ut_rate,
    trap_search,
    luck,
    ap_boost,
    gold_boost,
    damage_boost,
    splish_boost,
    skill_boost,
    teleport_boost,
    MAX,
}

public enum OrderBy { none = -1, asc, desc }

/// <summary>By what a list is sorted. As text it is {"id":"asc"}.</summary>
public sealed class SortFilterData : FilterData
{
    public SortType Type { get; set; }
    public OrderBy OrderBy { get; set; }

    public static SortFilterData GetDefaultData() => new();

    public bool IsDefaultSettings() => Type == SortType.id && OrderBy == OrderBy.asc;

    /// <summary>Some orders need all adventurers at once: the server cannot sort them page by page.</summary>
    public bool IsPageableSort() => Type is not (SortType.dps or SortType.introduction_num or SortType.mining_power);

    public override string ToBase64String() => Encode($"{{\"{Type}\":\"{OrderBy}\"}}");

    /// <summary>Reads a kept text. What it does not understand becomes the default, each half on its own.</summary>
    public static SortFilterData ToFilterObject(string text)
    {
        var halves = string.Concat(Decode(text).Split('{', '}', '"')).Split(':');
        return halves is not [var type, var order] ? GetDefaultData() : new()
        {
            Type = Enum.TryParse<SortType>(type, out var knownType) ? knownType : SortType.id,
            OrderBy = Enum.TryParse<OrderBy>(order, out var knownOrder) ? knownOrder : OrderBy.asc,
        };
    }
}
