namespace OSTREL.InGame;

// Why the party is better or worse with one than with another, each in one line. Perhaps nothing is to be said.
public sealed partial record Lineup
{
    /// <param name="exchange">It has led to this party.</param>
    public string WhyComes(Exchange exchange, Benefit aim)
    {
        var help = HelpOf(exchange.Comes, aim);
        if (IsStronger(exchange.Comes, exchange.Goes))
            return $"{Strengths(exchange.Comes, exchange.Goes)}\n{help}".TrimEnd();
        return help.Length > 0 ? help : ChangeSince(exchange.Otherwise).Praise; // what others can do suits him
    }

    /// <param name="goes">Stands here.</param>
    public string WhyStays(UserAdventurerData comes, UserAdventurerData goes) =>
        HelpOf(goes) is { Length: > 0 } help ? Localizer.GetStringFormat("INGAME_Lineup_LOST", help)
        : IsStronger(goes, comes) ? Strengths(comes, goes)
        : "";

    /// <summary>Why somebody strong stays at home: with him, others could not help as they do.</summary>
    /// <param name="before">Whoever leaves that party is spoken of already.</param>
    public string WhyRests(Lineup before)
    {
        var strongest = People
            .Where(one => Slots.Concat(before.Slots).All(slot => WhoStandsIn(slot) != one.UserAdventurerId))
            .MaxBy(one => Rules.StrengthOf(one.UserAdventurerData!));
        if (strongest?.UserAdventurerData is not { } person || !Slots.Any(slot => IsStronger(person, PersonIn(slot))))
            return "";
        var gain = Slots.Index().Max(slot => With(strongest, slot.Index).GainOver(this));
        return gain < BestParty.WorthAMove // otherwise only a friend who belongs there is in his way
            ? Localizer.GetStringFormat("INGAME_Lineup_RESTS", person.Name)
            : "";
    }

    /// <summary>Who has moved to a place that is too low for what he has done for everybody.</summary>
    public string AsleepSince(Lineup before) => string.Join('\n',
        from moved in MovedSince(before)
        let help = before.HelpOf(moved, above: LevelOf(moved))
        where help.Length > 0
        select Localizer.GetStringFormat("INGAME_Lineup_ASLEEP", moved.Name, help));

    /// <summary>The skill by which somebody helps everybody most. Nobody would feel the others.</summary>
    /// <param name="above">It needs a higher place than this.</param>
    string HelpOf(UserAdventurerData person, Benefit aim = Benefit.Damage, LargeNumber above = default)
    {
        var (worth, level) = (Worth, LevelOf(person));
        return (
            from skill in SlotSkills.EffectsOf(Rules, person, Dungeon.Id)
            where skill.Level > above && skill.Level <= level
            let change = PartyChange.Of(Without(skill.Place, person).Worth, worth)
            let help = aim == Benefit.Gold ? change.Worth * change.Gold : change.Worth
            where help >= 1 + AutoPartyRunner.Noticeable
            orderby help descending
            select skill.Words).FirstOrDefault("");
    }

    Lineup Without(uint skill, UserAdventurerData person) => this with
    {
        Slots =
        [
            .. Slots.Select(slot => WhoStandsIn(slot) != person.Id ? slot : slot with
            {
                UserDungeonAdventurer = slot.UserDungeonAdventurer! with
                {
                    UserAdventurerData = person with { Adventurer = person.Adventurer!.WithSkill(skill, null) },
                },
            }),
        ],
    };

    LargeNumber LevelOf(UserAdventurerData person) =>
        LargeNumber.Parse(Slots.First(slot => WhoStandsIn(slot) == person.Id).Level);

    bool IsStronger(UserAdventurerData one, UserAdventurerData other) =>
        Rules.StrengthOf(one) >= Rules.StrengthOf(other) * (1 + AutoPartyRunner.Noticeable);

    string Strengths(UserAdventurerData comes, UserAdventurerData goes) => Localizer.GetStringFormat(
        "INGAME_Lineup_STRENGTH", Numbers.Short((double)Rules.StrengthOf(comes)),
        Numbers.Short((double)Rules.StrengthOf(goes)));
}
