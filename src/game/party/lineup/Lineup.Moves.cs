namespace OSTREL.InGame;

// Who fights on at another place, and why that is better for all. A level alone does not tell: some places with a low
// one strike harder.
public sealed partial record Lineup
{
    /// <param name="Where">A sentence with his name and his new place.</param>
    /// <param name="Why">What he can do there; empty for whoever only makes room.</param>
    /// <param name="Asleep">A skill that has helped everybody, and can't work at the new place yet.</param>
    public sealed record Move(UserAdventurerData Person, string Where, string Why, string Asleep)
    {
        public bool OnlyMakesRoom => (Why + Asleep).Length == 0;
    }

    public IReadOnlyList<Move> MovesSince(Lineup before) =>
    [
        .. from place in Slots.Zip(before.Slots)
           let person = WhoStandsIn(place.First)
           where person != WhoStandsIn(place.Second) && before.Slots.Any(slot => WhoStandsIn(slot) == person)
           select MoveOf(PersonIn(place.First), before),
    ];

    Move MoveOf(UserAdventurerData person, Lineup before)
    {
        var (now, then) = (SlotOf(person), before.SlotOf(person));
        var asleep = before.HelpOf(person, above: LevelOf(person));
        return new(
            person, WhereTo(person.Name, now.SlotId, then.SlotId), WhyMoves(person, before),
            asleep.Effect.Length > 0
                ? Localizer.GetStringFormat("INGAME_Lineup_ASLEEP", asleep.Level, asleep.Effect)
                : "");
    }

    /// <summary>Names the party as well where it is another one, so that nobody seems lost.</summary>
    /// <param name="now">The place as it is counted through all parties.</param>
    static string WhereTo(string name, int now, int then)
    {
        var place = new PartyPlace(now);
        return place.Party == new PartyPlace(then).Party
            ? Localizer.GetStringFormat("INGAME_Lineup_MOVES", name, place.InParty)
            : Localizer.GetStringFormat("INGAME_Lineup_MOVESFAR", name, place.InParty, place.Party);
    }

    string WhyMoves(UserAdventurerData person, Lineup before)
    {
        if (HelpOf(person, above: before.LevelOf(person)).Effect is { Length: > 0 } help)
            return Better(help);
        var gain = Ratio(StrikeOf(person), before.StrikeOf(person));
        return gain >= PartyChange.LeastFelt
            ? Localizer.GetStringFormat("INGAME_Lineup_OWN", PartyChange.Times(gain))
            : "";
    }

    LargeNumber StrikeOf(UserAdventurerData person) => Pace.StrikeOfSlot(
        Rules, MasterData.PartySlots.GetData((uint)SlotOf(person).SlotId), LevelOf(person), person.Adventurer!,
        person.ProficiencyNum);

    LargeNumber LevelOf(UserAdventurerData person) => LargeNumber.Parse(SlotOf(person).Level);

    UserDungeonPartySlotData SlotOf(UserAdventurerData person) => Slots.First(slot => WhoStandsIn(slot) == person.Id);
}
