namespace OSTREL.Api;

/// <summary>What a player puts up for sale. Listings that come back name the same things differently.</summary>
public enum ProductType { user_item, user_item_box, user_adventurer }
