namespace OSTREL.InGame;

/// <summary>Wherever somebody can be taken along, the same ways are offered in the same words and order.</summary>
public sealed partial record Companions
{
    /// <param name="Icon">Of what it costs, or brings.</param>
    /// <param name="HelpsNow">The party is stronger at once.</param>
    public sealed record Way(string Words, string Icon, string Worth, bool HelpsNow);

    /// <param name="Place">Where he would stand who joins.</param>
    /// <param name="Join">Nobody has to make way.</param>
    /// <param name="Swap">The player says for whom.</param>
    public sealed record Ways(int Place, Way? Join, Way? Swap)
    {
        /// <summary>The green one makes the party stronger, and the sooner the better.</summary>
        public Way? Best => Join is { HelpsNow: true } ? Join : Swap is { HelpsNow: true } ? Swap : Join;
    }

    public Ways WaysFor(UserAdventurerData person)
    {
        var join = LampFor(person) is { } lamp ? WayTo(lamp) : null;
        return new(join is { HelpsNow: true } ? Party.Length + 1 : AtGate, join, SwapFor(person));
    }

    /// <summary>Who can't pay yet reads what it will cost. Until then he waits.</summary>
    Way WayTo(Lamp lamp)
    {
        var (isPaid, price) = (lamp.Price <= Gold, Numbers.Short((double)lamp.Price));
        return new(
            Localizer.GetString(isPaid ? "PARTY_LAMP_LIGHT" : "PARTY_LAMP_WAIT"), "gold",
            isPaid ? price : Localizer.GetStringFormat("PARTY_LAMP_NEXT", price), isPaid);
    }

    /// <summary>Nobody is advised to send his first friend home, but what that would bring counts, too.</summary>
    Way? SwapFor(UserAdventurerData person) => RoomsFor(person).MaxBy(room => room.Change.Worth) switch
    {
        null => null,
        { IsBetter: true, Change.Best: var best } =>
            new(Localizer.GetString("PARTY_SWAP"), best.Icon, best.Times, HelpsNow: RoomFor(person) is not null),
        _ => new(Localizer.GetString("PARTY_SWAP"), "swap", Localizer.GetString("PARTY_SWAP_WHO"), HelpsNow: false),
    };

    /// <summary>What the player would not guess: who waits for that lamp already, or what the newcomer is good for.</summary>
    public string RemarkOn(UserAdventurerData newcomer, Ways ways) =>
        ways.Join is not null && NextGuest.Promised is { } waiting
            ? Localizer.GetStringFormat("PARTY_LAMP_TAKEN", waiting.Name)
        : ways.Best is null && RoomsFor(newcomer) is [{ Change.Praise: { Length: > 0 } praise }, ..]
            ? Localizer.GetStringFormat("FILM_GOODFOR", praise)
        : "";
}
