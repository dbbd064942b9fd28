namespace OSTREL.Database;

public enum MarketProductType { empty, adventurers, item_boxes, items }

/// <summary>What the market is searched for.</summary>
public enum FilterMode { adventurers, items, ids }
