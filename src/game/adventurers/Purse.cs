namespace OSTREL.InGame;

/// <summary>What the player can pay for his people with.</summary>
readonly record struct Purse(LargeNumber Ut, UserItemData[] Items)
{
    public string UtText => Numbers.Token((double)Ut);

    public static Purse Of(ReadOnlyWorld world) => Of(world.Entities);

    public static Purse Of(ReadOnlyEntityCollection entities) => new(
        entities.First<UserState>().Unwrap(user => user.Ut, 0),
        entities.First<InGameInventoryItemRunner.ItemsState>().Unwrap(state => state.Items, []));

    /// <summary>The player's own row of an item, which the server wants to know, and how many he has.</summary>
    public (uint Row, int Count) Find(uint item) => Array.Find(Items, row => row.ItemId == item) is { } owned
        ? (owned.Id, (int)LargeNumberExtra.Parse(owned.Count))
        : (0, 0);
}
