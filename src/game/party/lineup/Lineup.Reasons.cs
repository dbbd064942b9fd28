namespace OSTREL.InGame;

// Why the party is better or worse with one than with another, in one line each; empty where there is nothing to say.
// How many times as strong it gets is said once, for all together: what one skill promises would contradict that.
public sealed partial record Lineup
{
    /// <param name="exchange">One of those that have led to this party.</param>
    public string WhyComes(Exchange exchange, Benefit aim)
    {
        var (comes, goes) = (exchange.Comes, exchange.Goes);
        var help = Better(HelpOf(comes, aim, unlike: goes).Effect);
        return IsStronger(comes, goes) ? $"{Strengths(comes, goes)}\n{help}".TrimEnd()
            : help.Length > 0 ? help
            : Localizer.GetString("INGAME_Lineup_SUITS"); // what others can do makes him strong
    }

    /// <param name="goes">Who stands in this party.</param>
    public string WhyStays(UserAdventurerData comes, UserAdventurerData goes) =>
        HelpOf(goes, unlike: comes).Effect is { Length: > 0 } help
            ? Localizer.GetStringFormat("INGAME_Lineup_LOST", help)
            : IsStronger(goes, comes) ? Strengths(comes, goes)
            : "";

    /// <summary>Why somebody strong stays at home: whoever could make way for him helps everybody more.</summary>
    /// <param name="before">The party until now. Whoever leaves it is spoken of elsewhere.</param>
    public string WhyRests(Lineup before)
    {
        var strongest = People
            .Where(one => Slots.Concat(before.Slots).All(slot => WhoStandsIn(slot) != one.UserAdventurerId))
            .MaxBy(one => Rules.StrengthOf(one.UserAdventurerData!));
        if (strongest?.UserAdventurerData is not { } person)
            return "";
        var rivals =
            from slot in Slots.Index()
            where IsStronger(person, PersonIn(slot.Item))
            let gain = With(strongest, slot.Index).GainOver(this)
            orderby gain descending
            select (gain, PersonIn(slot.Item));
        // If there were more to gain, only the first friend could be in the way, who is never sent home.
        return rivals.FirstOrDefault() is (< BestParty.WorthAMove, { } rival)
            && HelpOf(rival).Effect is { Length: > 0 } help
            ? Localizer.GetStringFormat("INGAME_Lineup_RESTS", person.Name, rival.Name, help)
            : "";
    }

    /// <summary>The skill by which somebody helps the party most; none if nobody would feel it.</summary>
    /// <param name="above">Only skills that need a higher level of the place than this.</param>
    /// <param name="unlike">Only what this one cannot do.</param>
    /// <returns>What the skill does, with the level that it needs.</returns>
    (int Level, string Effect) HelpOf(
        UserAdventurerData person, Benefit aim = Benefit.Damage, LargeNumber above = default,
        UserAdventurerData? unlike = null)
    {
        var (worth, level) = (Worth, LevelOf(person));
        string[] others = unlike is null
            ? []
            : [.. SlotSkills.EffectsOf(Rules, unlike, Dungeon.Id).Select(skill => skill.Effect)];
        return (
            from skill in SlotSkills.EffectsOf(Rules, person, Dungeon.Id)
            where skill.Level > above && skill.Level <= level && !others.Contains(skill.Effect)
            let change = PartyChange.Of(Without(skill.Place, person).Worth, worth)
            let help = aim == Benefit.Gold ? change.Worth * change.Gold : change.Worth
            where help >= PartyChange.LeastFelt
            orderby help descending
            select (skill.Level, skill.Effect)).FirstOrDefault((0, ""));
    }

    static string Better(string effect) =>
        effect.Length > 0 ? Localizer.GetStringFormat("INGAME_Lineup_BETTER", effect) : "";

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

    bool IsStronger(UserAdventurerData one, UserAdventurerData other) =>
        Rules.StrengthOf(one) >= Rules.StrengthOf(other) * PartyChange.LeastFelt;

    string Strengths(UserAdventurerData comes, UserAdventurerData goes) => Localizer.GetStringFormat(
        "INGAME_Lineup_STRENGTH", Numbers.Short((double)Rules.StrengthOf(comes)),
        Numbers.Short((double)Rules.StrengthOf(goes)));
}
