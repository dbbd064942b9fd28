using OSTREL.InGame;

namespace OSTREL.Town;

/// <summary>A kind of box that a place offers, and what the player has of it.</summary>
/// <param name="Keys">That he has for it.</param>
/// <param name="News">So many want to be looked at.</param>
public sealed record TownBox(ItemBoxData Kind, IReadOnlyList<UserItemBox> Owned, int Keys, int News)
{
    /// <summary>For the window that tells all about it.</summary>
    public ItemBoxContent Content => new(
        BoxShelf.GetItemBoxMode("", Kind, isTown: true), Kind, Owned.Count > 0 ? Owned[0].Id : 0, Value: Owned.Count);
}
