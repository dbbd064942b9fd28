namespace OSTREL.DEBUG;

/// <summary>
/// The game's formulas with numbers of one's own. Whatever raises a result is typed in; what the guild owns does not
/// count.
/// </summary>
public sealed partial class CalculationTools
{
    public readonly record struct Group(string Name, IReadOnlyList<CommonCalculationTool> Tools);

    public Group[] Groups { get; } =
        [new("Enemies", Enemies()), new("Player", Player()), new("Slots", Slots()), new("Return", Return())];

    public CommonCalculationTool this[string title] =>
        Groups.SelectMany(group => group.Tools).Single(tool => tool.Title == title);

    public void ALLResult()
    {
        foreach (var tool in Groups.SelectMany(group => group.Tools).Where(tool => tool.IsInAll))
            tool.Calculate();
    }

    /// <summary>The formulas for somebody who owns nothing.</summary>
    static Rules Plain => new();

    static CalculationToolData Factor(string label) => new(label, usual: 1);

    static LargeNumber Product(params ReadOnlySpan<CalculationToolData> factors)
    {
        LargeNumber product = 1;
        foreach (var factor in factors)
            product *= factor.OrOne;
        return product;
    }

    static LargeNumber Setting(string label) =>
        LargeNumberExtra.FromDecimal(MasterData.GameFloatSetting.GetDataByLabel(label));
}
