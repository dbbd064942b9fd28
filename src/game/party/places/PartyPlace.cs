namespace OSTREL.InGame;

/// <summary>One of the places of all parties.</summary>
/// <param name="Order">Counted through all parties, from 1.</param>
public readonly record struct PartyPlace(int Order)
{
    const int InEach = InGameContents.MAX_PARTY_ADVENTURER_NUM;

    /// <summary>The number of its party, from 1.</summary>
    public int Party => (Order + InEach - 1) / InEach;

    /// <summary>Counted within its party, from 1.</summary>
    public int InParty => (Order - 1) % InEach + 1;

    /// <param name="party">From 1.</param>
    public static PartyPlace FirstOf(int party) => new((party - 1) * InEach + 1);

    /// <param name="id">Of the adventurer's row in this dungeon.</param>
    /// <returns>Nothing for whoever fights in no party.</returns>
    public static PartyPlace? Of(uint id) => PlayerData.UserDungeonPartySlots.GetAll()
        .FirstOrDefault(slot => slot.UserDungeonAdventurer?.Id == id) is { } slot
        ? new PartyPlace(slot.SlotId)
        : null;
}
