using System.Globalization;

namespace OSTREL.DEBUG;

/// <summary>Lets adventurers join the guild: of one kind, or of one collection.</summary>
[Tool("Grant adventurers")]
public sealed class GrantAdventurerDebugUI : Window
{
    readonly Dropdown rarity = Choice<AdventurerType.Rarity>("Rarity"),
        job = Choice<AdventurerType.Job>("Job"), race = Choice<AdventurerType.Race>("Race"),
        sex = Choice<AdventurerType.Sex>("Sex"), alignment = Choice<AdventurerType.Aligment>("Alignment"),
        proficiency = Choice("Proficiency", Enumerable.Range(1, 20).Select(level => $"{level}"));
    readonly TextField labelId = new() { Hint = "Number of the collection", IsVisible = false };
    readonly TextField count = new() { Hint = "1", Width = 300 };
    readonly Button grant = new("Grant") { Grow = 1 };
    readonly Row basic;

    public GrantAdventurerDebugUI() : base("Grant adventurers")
    {
        Gap = 32;
        basic = new()
        {
            Wraps = true, Gap = 24, LineGap = 20, Children = [rarity, job, race, sex, alignment, proficiency],
        };
        grant.OnClick = () => Frames.Current.Forget(Grant);
        Body =
        [
            new TabBar(["Basic", "Collection"], isOnPaper: true) { OnChoose = SwitchTab }, basic, labelId,
            new Row { Gap = 24, Children = [new Label("How many", TextStyle.Body), count, grant] },
        ];
    }

    void SwitchTab(int tab) => (basic.IsVisible, labelId.IsVisible) = (tab == 0, tab == 1);

    async Task Grant()
    {
        var number = int.TryParse(count.Text, CultureInfo.InvariantCulture, out var wanted) ? Math.Max(wanted, 1) : 1;
        var label = 0;
        if (labelId.IsVisible && !int.TryParse(labelId.Text, CultureInfo.InvariantCulture, out label))
        {
            DebugConsole.Tell("Which collection?");
            return;
        }
        using var mask = ApiMask.On();
        var result = labelId.IsVisible
            ? await ApiList.GrantAdventurer(
                new DebugAPIGrantAdventurersLabelRequest { LabelIds = [label], Num = number }, default)
            : await ApiList.GrantAdventurer(new DebugAPIGrantAdventurersRequest
            {
                Rarity = rarity.Text, Job = job.Text, Race = race.Text, Sex = sex.Text, Alignment = alignment.Text,
                ProficiencyNum = proficiency.Text, Num = number,
            }, default);
        if (result.IsSuccessful)
            DebugConsole.Tell($"{number} joined the guild.");
    }

    /// <summary>All values but the first, which stands for none.</summary>
    static Dropdown Choice<T>(string name) where T : struct, Enum => Choice(name, Enum.GetNames<T>().Skip(1));

    static Dropdown Choice(string name, IEnumerable<string> values) =>
        new([.. values], prefix: $"{name}: ") { Width = 592 };
}
