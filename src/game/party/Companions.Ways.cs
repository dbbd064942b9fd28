using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>Wherever somebody can be taken along, the same ways are offered in the same words and order.</summary>
public sealed partial record Companions
{
    /// <summary>When the party is the better for it. Perhaps: it has its price, and the player weighs it.</summary>
    public enum Help { Never, Perhaps, Later, Now }

    /// <param name="Icon">Stands for the gold that it costs, or for what it brings.</param>
    public sealed record Way(string Words, string Icon, string Worth, Help Help);

    /// <param name="Entry">How somebody joins who takes the first way: at once, or once the next lamp is lit.</param>
    /// <param name="Join">Under a new lamp: nobody has to make way.</param>
    /// <param name="Swap">In the place of somebody whom the player chooses.</param>
    public sealed record Ways(PartyEntry Entry, Way? Join, Way? Swap)
    {
        /// <summary>The way with the green button: it makes the party stronger, and the sooner the better.</summary>
        public Way? Best => new[] { Join, Swap }.Where(way => way?.Help > Help.Perhaps).MaxBy(way => way!.Help);

        /// <summary>No way makes the party better, so the newcomer may as well stay in the house.</summary>
        public bool HelpsNobody => (Join?.Help ?? Help.Never, Swap?.Help ?? Help.Never) == (Help.Never, Help.Never);

        public bool HasAny => (Join, Swap) is not (null, null);

        /// <summary>What helps at once, or nothing.</summary>
        public Ways Clearest => Only(Best is { Help: Help.Now } best ? best : null);

        /// <summary>
        /// Always one way: what helps at once, or else what may, or what will. Where nothing does, the player can see
        /// for himself whom he could send home.
        /// </summary>
        public Ways Foremost => Clearest is { HasAny: true } clearest ? clearest
            : Only(Swap is { Help: Help.Perhaps } ? Swap : Best ?? Swap ?? Join);

        Ways Only(Way? way) => this with { Join = Join == way ? way : null, Swap = Swap == way ? way : null };
    }

    /// <summary>
    /// What the player is asked when somebody has just come. Before his first return he has little to weigh it with, so
    /// all that can wait stands on the newcomer's page alone. But of somebody rare he would wonder why there is no
    /// place, and for a great one he would rather send nobody away.
    /// </summary>
    public Ways AnswersTo(UserAdventurerData newcomer) =>
        newcomer.Adventurer!.GetRarity() switch
        {
            >= AdventurerType.Rarity.epic => WaysFor(newcomer),
            _ when TownDoors.HasEverReturned => WaysFor(newcomer),
            AdventurerType.Rarity.rare => WaysFor(newcomer).Foremost,
            _ => WaysFor(newcomer).Clearest,
        };

    public Ways WaysFor(UserAdventurerData person)
    {
        var lamp = LampFor(person);
        return new(
            lamp?.Price <= Gold ? new PartyEntry.Light(lamp.Place) : new PartyEntry.Wait(),
            lamp is null ? null : WayTo(lamp, person), SwapFor(person));
    }

    /// <summary>Where the gold is short, it tells the price, and the person waits at the gate for the lamp.</summary>
    Way WayTo(Lamp lamp, UserAdventurerData person)
    {
        var (isPaid, price) = (lamp.Price <= Gold, Numbers.Short((double)lamp.Price));
        return new(
            Localizer.GetString(isPaid ? "PARTY_LAMP_LIGHT" : "PARTY_LAMP_WAIT"), "gold",
            isPaid ? price : Localizer.GetStringFormat("PARTY_LAMP_NEXT", price),
            !IsBetterThanNext(person, lamp.Place) ? Help.Never : isPaid ? Help.Now : Help.Later);
    }

    /// <summary>Compared with the friend who comes for the next lamp anyway.</summary>
    bool IsBetterThanNext(UserAdventurerData person, int place)
    {
        var next = NextGuest.Promised ?? new() { ProficiencyNum = 1, Adventurer = NextGuest.For(place)!.Born };
        return PartyChange.Of(WorthOf(PartyWith(next, place)), WorthOf(PartyWith(person, place))).Worth > 1;
    }

    /// <summary>Nobody is advised to send his first friend home, but what that would bring counts, too.</summary>
    Way? SwapFor(UserAdventurerData person) => RoomsFor(person).MaxBy(room => room.Change.Worth) switch
    {
        null => null,
        // The guild by itself moves nobody for gold, or at the cost of UT, so that is only offered.
        { IsBetter: true, Change: var change } => new(
            Localizer.GetString("PARTY_SWAP"), change.Best.Icon, change.Best.Times,
            RoomFor(person) is null || change is { IsForGold: true } or { CostsUt: true } ? Help.Perhaps : Help.Now),
        _ => new(Localizer.GetString("PARTY_SWAP"), "swap", Localizer.GetString("PARTY_SWAP_WHO"), Help.Never),
    };

    /// <summary>
    /// What no button tells: that somebody has to wait longer, that the newcomer finds UT, or why no lamp is offered to
    /// him. It stands over all buttons, so what only one of them brings about begins with its words.
    /// </summary>
    public string RemarkOn(UserAdventurerData newcomer, Ways ways) =>
        ways.Join is { } join && NextGuest.Promised is { } waiting
            ? Localizer.GetStringFormat("PARTY_LAMP_AFTER", waiting.Name, join.Words)
        : ways is { HasAny: true, Best: null } && RoomsFor(newcomer) is [{ Change.FindsUt: true }, ..]
            ? Localizer.GetString("FILM_FINDSUT")
        : ways is { HasAny: true } && NextGuest.Promised is { } first
            ? Localizer.GetStringFormat("PARTY_LAMP_TAKEN", first.Name)
        : "";
}
