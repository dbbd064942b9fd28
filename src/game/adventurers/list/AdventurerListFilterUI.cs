/*
 * Shows the panel in which sort, order, people and skills are chosen. Initialize fills the
 * controls from given settings, and Sort and Filter read them back as new objects, so the controls
 * themselves hold the choice. The button at the foot puts the defaults into the controls without
 * applying them; the owner hears of a choice through OnApplyButtonClicked.
 */
namespace OSTREL.InGame;

/// <summary>By what the list is sorted, and whom it shows. Nothing counts before it is applied.</summary>
public sealed class AdventurerListFilterUI : Column
{
    /// <summary>
    /// The place chosen here is cast to SortType, so the names must keep the order of its values.
    /// </summary>
    readonly Dropdown sort = new([.. SortNames()]) { Grow = 1 };
    readonly TabBar order = new(
        [Localizer.GetString("ADVENTURER_LIST_ASCENDING"), Localizer.GetString("ADVENTURER_LIST_DESCENDING")],
        isOnPaper: true)
    {
        Width = 620,
    };
    readonly PeopleChoiceUI people = new();
    /// <summary>
    /// Runs parallel to AllSkills: the switch at a place belongs to the skill at the same place.
    /// Filter and Initialize rely on that.
    /// </summary>
    readonly FilterChoiceUI[] skills;
    readonly Emitter<uint> skillDetail = new();
    readonly Button apply = FilterChoiceUI.Apply();

    public AdventurerListFilterUI()
    {
        (Height, Gap) = (2056, 28);
        skills = [.. AllSkills.Select(skill => new FilterChoiceUI(skill, () => skillDetail.Emit(skill.Id)))];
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
                        people, FilterChoiceUI.Head("ADVENTURER_LIST_SKILLS", skills),
                        .. skills.Chunk(2).Select(pair => new Row { Gap = 16, Children = pair }),
                    ])
                    {
                        Gap = 16, Inset = (24, 24, 24, 32),
                    },
                ],
            },
            FilterChoiceUI.Foot(
                apply,
                () => Initialize(SortFilterData.GetDefaultData(), AdventurerFilterData.GetDefaultData())),
        ];
    }

    public Listenable<Unit> OnApplyButtonClicked => apply.ToListenable();

    /// <summary>The player wants to know more of a skill.</summary>
    public Listenable<uint> SkillDetailButtonEvent => skillDetail;

    /// <summary>
    /// The chosen place is the value of the enum, for the dropdown as for the two tabs.
    /// </summary>
    public SortFilterData Sort => new() { Type = (SortType)sort.Chosen, OrderBy = (OrderBy)order.Chosen };

    public AdventurerFilterData Filter => new()
    {
        Rarity = people.Rarity, Job = people.Job, Race = people.Race, Alignment = people.Alignment, Sex = people.Sex,
        SkillIds = [.. AllSkills.Where((_, place) => skills[place].IsOn).Select(skill => skill.Id)],
    };

    /// <summary>The names of <see cref="SortType"/>, in its order.</summary>
    public static IEnumerable<string> SortNames() => AdventurerFact.All.Select(fact => Localizer.GetString(fact.Label));

    /// <summary>
    /// A negative OrderBy has no tab, so Math.Max turns it into 0, the first one.
    /// </summary>
    public void Initialize(SortFilterData sorting, AdventurerFilterData filter)
    {
        (sort.Chosen, order.Chosen) = ((int)sorting.Type, Math.Max((int)sorting.OrderBy, 0));
        (people.Rarity, people.Job, people.Race) = (filter.Rarity, filter.Job, filter.Race);
        (people.Alignment, people.Sex) = (filter.Alignment, filter.Sex);
        // Sets the switches of unlisted skills to off too, so nothing is left from an earlier
        // choice.
        foreach (var (place, skill) in AllSkills.Index())
            skills[place].IsOn = filter.SkillIds.Contains(skill.Id);
    }

    static IReadOnlyList<AdventurerSkillsData> AllSkills => MasterData.AdventurerSkills.GetAll();
}
