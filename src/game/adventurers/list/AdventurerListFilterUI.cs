namespace OSTREL.InGame;

/// <summary>By what the list is sorted, and whom it shows. Nothing counts before it is applied.</summary>
public sealed class AdventurerListFilterUI : Column
{
    readonly Dropdown sort = new([.. SortNames()]) { Grow = 1 };
    readonly TabBar order = new(
        [Localizer.GetString("ADVENTURER_LIST_ASCENDING"), Localizer.GetString("ADVENTURER_LIST_DESCENDING")],
        isOnPaper: true)
    {
        Width = 620,
    };
    readonly FilterChoiceUI[] rarity = FilterChoiceUI.Of<Rarity>("RARITY");
    readonly FilterChoiceUI[] job = FilterChoiceUI.Of<Job>("JOB");
    readonly FilterChoiceUI[] race = FilterChoiceUI.Of<Race>("RACE");
    readonly FilterChoiceUI[] alignment = FilterChoiceUI.Of<Alignment>("ALIGNMENT");
    readonly FilterChoiceUI[] sex = FilterChoiceUI.Of<Sex>("SEX");
    readonly FilterChoiceUI[] skills;
    readonly Emitter<uint> skillDetail = new();
    readonly Button apply = new(Localizer.GetString("ADVENTURER_LIST_APPLY")) { Grow = 2 };

    public AdventurerListFilterUI()
    {
        (Height, Gap) = (2056, 28);
        skills = [.. AllSkills.Select(skill => new FilterChoiceUI(skill, () => skillDetail.Emit(skill.Id)))];
        FilterChoiceUI[] people = [.. rarity, .. job, .. race, .. alignment, .. sex];
        Children =
        [
            new Row { Gap = 20, Children = [sort, order] },
            new Column
            {
                Grow = 1, Margin = (-22, 0), Ground = Skin.Well,
                Children =
                [
                    new ScrollView(
                    [
                        FilterChoiceUI.Head("ADVENTURER_LIST_PEOPLE", people), FilterChoiceUI.Wrap(rarity), FilterChoiceUI.Wrap(job), FilterChoiceUI.Wrap(race),
                        FilterChoiceUI.Wrap([.. alignment, .. sex]), FilterChoiceUI.Head("ADVENTURER_LIST_SKILLS", skills),
                        .. skills.Chunk(2).Select(pair => new Row { Gap = 16, Children = pair }),
                    ])
                    {
                        Gap = 16, Inset = (24, 24, 24, 32),
                    },
                ],
            },
            new Row
            {
                Gap = 24,
                Children =
                [
                    new Button(Localizer.GetString("ADVENTURER_LIST_RESET"), Skin.Cream)
                    {
                        Grow = 1, OnClick = SetDefault,
                    },
                    apply,
                ],
            },
        ];
    }

    public Listenable<Unit> OnApplyButtonClicked => apply.ToListenable();

    /// <summary>The player wants to know more of a skill.</summary>
    public Listenable<uint> SkillDetailButtonEvent => skillDetail;

    public SortFilterData Sort => new() { Type = (SortType)sort.Chosen, OrderBy = (OrderBy)order.Chosen };

    public AdventurerFilterData Filter => new()
    {
        Rarity = FilterChoiceUI.Chosen<Rarity>(rarity), Job = FilterChoiceUI.Chosen<Job>(job), Race = FilterChoiceUI.Chosen<Race>(race),
        Alignment = FilterChoiceUI.Chosen<Alignment>(alignment), Sex = FilterChoiceUI.Chosen<Sex>(sex),
        SkillIds = [.. AllSkills.Where((_, place) => skills[place].IsOn).Select(skill => skill.Id)],
    };

    /// <summary>The names of <see cref="SortType"/>, in its order.</summary>
    public static IEnumerable<string> SortNames() => AdventurerFact.All.Select(fact => Localizer.GetString(fact.Label));

    public void Initialize(SortFilterData sorting, AdventurerFilterData filter)
    {
        (sort.Chosen, order.Chosen) = ((int)sorting.Type, Math.Max((int)sorting.OrderBy, 0));
        FilterChoiceUI.Choose(rarity, filter.Rarity);
        FilterChoiceUI.Choose(job, filter.Job);
        FilterChoiceUI.Choose(race, filter.Race);
        FilterChoiceUI.Choose(alignment, filter.Alignment);
        FilterChoiceUI.Choose(sex, filter.Sex);
        foreach (var (place, skill) in AllSkills.Index())
            skills[place].IsOn = filter.SkillIds.Contains(skill.Id);
    }

    void SetDefault() => Initialize(SortFilterData.GetDefaultData(), AdventurerFilterData.GetDefaultData());

    static IReadOnlyList<AdventurerSkillsData> AllSkills => MasterData.AdventurerSkills.GetAll();
}
