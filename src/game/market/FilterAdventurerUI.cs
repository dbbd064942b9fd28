/*
 * Turns the player's choice of adventurers into a MarketProductAdvFilter and back. The dropdowns
 * hold only a position, and the step array from which each was built gives the number behind it.
 * Initialize puts a filter into the controls, Filter builds a new one from them at each read, and
 * OnApplyButtonClicked tells the owner when to read it. The reset handed to Foot only sets the
 * controls to the default data.
 */
namespace OSTREL.InGame;

/// <summary>Which adventurers the market shows. Nothing counts before it is applied.</summary>
public sealed class FilterAdventurerUI : Column
{
    static readonly uint[] Powers = [0, 100, 250, 500, 1000, 1500], Introductions = [0, 1, 2, 3, 4, 5];

    readonly PeopleChoiceUI people = new();
    /// <summary>
    /// Runs from 1 to the highest ProficiencyNum in the data. At least the step 1 remains, since
    /// Least cuts off the first step and would throw on an empty array.
    /// </summary>
    readonly uint[] masteries =
        [.. Enumerable.Range(1, Math.Max(1, MasterData.AdventurerProficiency.Max(row => row.ProficiencyNum)))
            .Select(step => (uint)step)];
    readonly Dropdown power = Least(Powers), introduction = Least(Introductions), mastery;
    readonly Button apply = FilterChoiceUI.Apply();

    /// <summary>
    /// A field initializer cannot read masteries, so mastery is made here, before Children takes it
    /// in.
    /// </summary>
    public FilterAdventurerUI()
    {
        (Gap, Shrink, mastery) = (28, 1, Least(masteries));
        Children =
        [
            new ScrollView(
                people, Line("MARKET_LEAST_POWER", power), Line("MARKET_LEAST_INTRODUCTIONS", introduction),
                Line("MARKET_LEAST_MASTERY", mastery))
            {
                Gap = 20, Grow = 0, Shrink = 1, Margin = (-22, 0), Inset = (24, 24, 24, 32),
            },
            FilterChoiceUI.Foot(apply, () => Initialize(MarketProductAdvFilter.GetDefaultData())),
        ];
    }

    public Listenable<Unit> OnApplyButtonClicked => apply.ToListenable();

    public MarketProductAdvFilter Filter => new()
    {
        Rarity = people.Rarity, Job = people.Job, Race = people.Race, Alignemt = people.Alignment, Sex = people.Sex,
        AlchemicalPower = Powers[power.Chosen], IntroductionNum = Introductions[introduction.Chosen],
        ProficiencyNum = masteries[mastery.Chosen],
    };

    public void Initialize(MarketProductAdvFilter filter)
    {
        (people.Rarity, people.Job, people.Race) = (filter.Rarity, filter.Job, filter.Race);
        (people.Alignment, people.Sex) = (filter.Alignemt, filter.Sex);
        // With Powers, 500 gives position 3, which Filter reads back as 500; 300 is no step, so it
        // gives position 0 and reads back as 0.
        power.Chosen = PlaceOf(Powers, filter.AlchemicalPower);
        introduction.Chosen = PlaceOf(Introductions, filter.IntroductionNum);
        mastery.Chosen = PlaceOf(masteries, filter.ProficiencyNum);
    }

    /// <summary>What is no longer offered falls back to the first.</summary>
    static int PlaceOf(uint[] steps, uint value) => Math.Max(Array.IndexOf(steps, value), 0);

    /// <summary>
    /// The first step shows MARKET_ANY instead of its number, which keeps positions in line with
    /// the array. For masteries that entry stands for 1.
    /// </summary>
    static Dropdown Least(uint[] steps) => new(
        [Localizer.GetString("MARKET_ANY"), .. steps[1..].Select(step => $"{step:#,0}")])
    {
        Width = 420,
    };

    static Row Line(string label, Dropdown choice) => new()
    {
        Gap = 24, Children = [new Label(Localizer.GetString(label), TextStyle.Body) { Grow = 1, Least = 34 }, choice],
    };
}
