using Engine;
using Loomwork;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Localization;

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
    readonly FilterChoiceUI[] rarity = Choices<Rarity>("RARITY");
    readonly FilterChoiceUI[] job = Choices<Job>("JOB");
    readonly FilterChoiceUI[] race = Choices<Race>("RACE");
    readonly FilterChoiceUI[] alignment = Choices<Alignment>("ALIGNMENT");
    readonly FilterChoiceUI[] sex = Choices<Sex>("SEX");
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
                        Head("ADVENTURER_LIST_PEOPLE", people), Wrapped(rarity), Wrapped(job), Wrapped(race),
                        Wrapped([.. alignment, .. sex]), Head("ADVENTURER_LIST_SKILLS", skills),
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
        Rarity = Chosen<Rarity>(rarity), Job = Chosen<Job>(job), Race = Chosen<Race>(race),
        Alignment = Chosen<Alignment>(alignment), Sex = Chosen<Sex>(sex),
        SkillIds = [.. AllSkills.Where((_, place) => skills[place].IsOn).Select(skill => skill.Id)],
    };

    /// <summary>The names of <see cref="SortType"/>, in its order.</summary>
    public static IEnumerable<string> SortNames() => AdventurerFact.All.Select(fact => Localizer.GetString(fact.Label));

    public void Initialize(SortFilterData sorting, AdventurerFilterData filter)
    {
        (sort.Chosen, order.Chosen) = ((int)sorting.Type, Math.Max((int)sorting.OrderBy, 0));
        Choose(rarity, filter.Rarity);
        Choose(job, filter.Job);
        Choose(race, filter.Race);
        Choose(alignment, filter.Alignment);
        Choose(sex, filter.Sex);
        foreach (var (place, skill) in AllSkills.Index())
            skills[place].IsOn = filter.SkillIds.Contains(skill.Id);
    }

    void SetDefault() => Initialize(SortFilterData.GetDefaultData(), AdventurerFilterData.GetDefaultData());

    static IReadOnlyList<AdventurerSkillsData> AllSkills => MasterData.AdventurerSkills.GetAll();

    static FilterChoiceUI[] Choices<T>(string kind) where T : struct, Enum =>
    [
        .. Enum.GetValues<T>().Select(value => new FilterChoiceUI(
            $"{value}_Icon", Localizer.GetString($"{kind}_{value}"))),
    ];

    static T[] Chosen<T>(FilterChoiceUI[] choices) where T : struct, Enum =>
        [.. Enum.GetValues<T>().Where((_, place) => choices[place].IsOn)];

    static void Choose<T>(FilterChoiceUI[] choices, T[] chosen) where T : struct, Enum
    {
        foreach (var (place, value) in Enum.GetValues<T>().Index())
            choices[place].IsOn = chosen.Contains(value);
    }

    static Row Wrapped(FilterChoiceUI[] choices) => new() { Wraps = true, Gap = 12, LineGap = 12, Children = choices };

    static Row Head(string label, FilterChoiceUI[] choices)
    {
        Button All(string words, bool isOn) => new(Localizer.GetString(words), Skin.Cream, size: ButtonSize.Small)
        {
            MinWidth = 170,
            OnClick = () =>
            {
                foreach (var choice in choices)
                    choice.IsOn = isOn;
            },
        };
        return new()
        {
            Gap = 16, Margin = (0, 12, 0, 0),
            Children =
            [
                new Label(Localizer.GetString(label), TextStyle.Head) { Grow = 1 },
                All("ADVENTURER_LIST_ALL", true), All("ADVENTURER_LIST_NONE", false),
            ],
        };
    }
}
