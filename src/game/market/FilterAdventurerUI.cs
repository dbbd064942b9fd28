namespace OSTREL.InGame;

/// <summary>Which adventurers the market shows. Nothing counts before it is applied.</summary>
public sealed class FilterAdventurerUI : Column
{
    static readonly uint[] powers = [0, 100, 250, 500, 1000, 1500], introductions = [0, 1, 2, 3, 4, 5];

    readonly FilterChoiceUI[] rarity = FilterChoiceUI.Of<Rarity>("RARITY");
    readonly FilterChoiceUI[] job = FilterChoiceUI.Of<Job>("JOB");
    readonly FilterChoiceUI[] race = FilterChoiceUI.Of<Race>("RACE");
    readonly FilterChoiceUI[] alignment = FilterChoiceUI.Of<Alignment>("ALIGNMENT");
    readonly FilterChoiceUI[] sex = FilterChoiceUI.Of<Sex>("SEX");
    readonly uint[] masteries =
        [.. Enumerable.Range(1, Math.Max(1, MasterData.AdventurerProficiency.Max(row => row.ProficiencyNum)))
            .Select(step => (uint)step)];
    readonly Dropdown power = Least(powers), introduction = Least(introductions), mastery;
    readonly Button apply = new(Localizer.GetString("ADVENTURER_LIST_APPLY")) { Grow = 2 };

    public FilterAdventurerUI()
    {
        (Gap, Shrink, mastery) = (28, 1, Least(masteries));
        FilterChoiceUI[] people = [.. rarity, .. job, .. race, .. alignment, .. sex];
        Children =
        [
            new ScrollView(
                FilterChoiceUI.Head("ADVENTURER_LIST_PEOPLE", people), FilterChoiceUI.Wrap(rarity),
                FilterChoiceUI.Wrap(job), FilterChoiceUI.Wrap(race), FilterChoiceUI.Wrap([.. alignment, .. sex]),
                Line("MARKET_LEAST_POWER", power), Line("MARKET_LEAST_INTRODUCTIONS", introduction),
                Line("MARKET_LEAST_MASTERY", mastery))
            {
                Gap = 20, Grow = 0, Shrink = 1, Margin = (-22, 0), Inset = (24, 24, 24, 32),
            },
            new Row
            {
                Gap = 24,
                Children =
                [
                    new Button(Localizer.GetString("ADVENTURER_LIST_RESET"), Skin.Cream)
                    {
                        Grow = 1, OnClick = () => Initialize(MarketProductAdvFilter.GetDefaultData()),
                    },
                    apply,
                ],
            },
        ];
    }

    public Listenable<Unit> OnApplyButtonClicked => apply.ToListenable();

    public MarketProductAdvFilter Filter => new()
    {
        Rarity = FilterChoiceUI.Chosen<Rarity>(rarity), Job = FilterChoiceUI.Chosen<Job>(job),
        Race = FilterChoiceUI.Chosen<Race>(race), Alignemt = FilterChoiceUI.Chosen<Alignment>(alignment),
        Sex = FilterChoiceUI.Chosen<Sex>(sex), AlchemicalPower = powers[power.Chosen],
        IntroductionNum = introductions[introduction.Chosen], ProficiencyNum = masteries[mastery.Chosen],
    };

    public void Initialize(MarketProductAdvFilter filter)
    {
        FilterChoiceUI.Choose(rarity, filter.Rarity);
        FilterChoiceUI.Choose(job, filter.Job);
        FilterChoiceUI.Choose(race, filter.Race);
        FilterChoiceUI.Choose(alignment, filter.Alignemt);
        FilterChoiceUI.Choose(sex, filter.Sex);
        power.Chosen = PlaceOf(powers, filter.AlchemicalPower);
        introduction.Chosen = PlaceOf(introductions, filter.IntroductionNum);
        mastery.Chosen = PlaceOf(masteries, filter.ProficiencyNum);
    }

    /// <summary>What is no longer offered falls back to the first.</summary>
    static int PlaceOf(uint[] steps, uint value) => Math.Max(Array.IndexOf(steps, value), 0);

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
