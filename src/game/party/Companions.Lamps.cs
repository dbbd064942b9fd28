namespace OSTREL.InGame;

/// <summary>A newcomer may also get a new lamp of his own, so that nobody has to make way for him.</summary>
public sealed partial record Companions
{
    const int FirstFriends = 3;

    /// <summary>A dark lamp at the gate, under which somebody could stand without pushing anybody out.</summary>
    public sealed record Lamp(int Place, LargeNumber Price);

    /// <summary>
    /// Once a second party has begun, the next place is far away, and only counts for whoever has the gold for it.
    /// </summary>
    bool HasDarkLamp => Party.Length switch
    {
        < FirstFriends or InGameContents.MAX_PARTY_ADVENTURER_NUM => false,
        < InGameContents.MAX_PARTY_ADVENTURER_NUM => true,
        var all => MasterData.PartySlots.TryGetData((uint)all + 1, out _) && PriceOf(all + 1) <= Gold,
    };

    /// <summary>
    /// The lamp that this person could have. None when all six have just been lit, nor while somebody as rare waits for
    /// the next one. The first few belong to the friends of the first minutes.
    /// </summary>
    public Lamp? LampFor(UserAdventurerData person) =>
        HasDarkLamp && !person.IsOnMarket && !Fights(person)
        && (NextGuest.Promised is not { } waiting
            || person.Adventurer!.GetRarityIndex > waiting.Adventurer!.GetRarityIndex)
            ? new(Party.Length + 1, PriceOf(Party.Length + 1))
            : null;

    internal LargeNumber PriceOf(int place) => Rules.SlotActivationCost(
        LargeNumber.Parse(MasterData.PartySlots.GetData((uint)place).GoldCost));

    /// <summary>The party with the newcomer under a new lamp, or as it is where the gold is short.</summary>
    Companions WithLamp(UserAdventurerData newcomer, int place) => Gold < PriceOf(place) ? this : this with
    {
        Gold = Gold - PriceOf(place), Party = PartyWith(newcomer, place),
    };

    UserDungeonPartySlotData[] PartyWith(UserAdventurerData newcomer, int place) =>
    [
        .. Party,
        new()
        {
            SlotId = place, Enable = true, Level = "1",
            UserDungeonAdventurer = new() { UserAdventurerData = newcomer },
        },
    ];
}
