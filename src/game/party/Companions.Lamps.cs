namespace OSTREL.InGame;

/// <summary>Whoever comes may also stand under a lamp of his own, and nobody has to make way for him.</summary>
public sealed partial record Companions
{
    const int FirstFriends = 3;

    /// <summary>A dark lamp at the gate, under which somebody could stand without pushing anybody out.</summary>
    public sealed record Lamp(int Place, LargeNumber Price);

    bool HasDarkLamp => Party.Length is >= FirstFriends and < InGameContents.MAX_PARTY_ADVENTURER_NUM;

    /// <summary>
    /// Nothing once all six are lit, nor while somebody waits for the next one, unless a rarer one comes. The first few
    /// belong to the friends of the first minutes.
    /// </summary>
    public Lamp? LampFor(UserAdventurerData person) =>
        HasDarkLamp && !person.IsOnMarket && !Fights(person)
        && (NextGuest.Promised is not { } waiting
            || person.Adventurer!.GetRarityIndex > waiting.Adventurer!.GetRarityIndex)
            ? new(Party.Length + 1, PriceOf(Party.Length + 1))
            : null;

    internal LargeNumber PriceOf(int place) => Rules.SlotActivationCost(
        LargeNumber.Parse(MasterData.PartySlots.GetData((uint)place).GoldCost));

    /// <summary>The party as it will be, unless he only waits.</summary>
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
