using System.Globalization;

namespace OSTREL.DEBUG;

/// <summary>One number that goes into a formula: typed, or taken over from somewhere else.</summary>
/// <param name="usual">What an empty field counts as: 1 where it is a factor.</param>
public sealed class CalculationToolData(string label, int usual = 0)
{
    (CalculationToolData Choice, string?[] Labels, string Advice)? condition;

    public string Text { get; set; } = "";

    /// <summary>What stands in the empty field.</summary>
    public string Hint { get; init; } = $"{usual}";

    /// <summary>A formula whose result stands here.</summary>
    public CommonCalculationTool? ReferenceTool { get; init; }

    /// <summary>A field whose number stands here too.</summary>
    public CalculationToolData? ReferenceData { get; init; }

    public bool IsReference => ReferenceTool is not null || ReferenceData is not null;

    /// <summary>Closed until the choice that it depends on has been made.</summary>
    public bool IsOpen => condition is not { } needed || ChoiceOf(needed) is not null;

    public string Label => condition is { } needed ? ChoiceOf(needed) ?? needed.Advice : label;

    public LargeNumber Value =>
        ReferenceTool?.OutPutValue ?? ReferenceData?.Value
        ?? (IsOpen && Text.Trim() is { Length: > 0 } text ? LargeNumberExtra.Parse(text) : usual);

    /// <summary>As a factor, where 0 means that nothing is set.</summary>
    public LargeNumber OrOne => LargeNumberExtra.Get(Value, 1);

    /// <summary>What stands in a field that cannot be typed into.</summary>
    public string ReferenceText =>
        (ReferenceTool?.Output ?? ReferenceData!.Text) is { Length: > 0 } text && text != CommonCalculationTool.NoOutput
            ? text
            : CommonCalculationTool.NoReference;

    public CalculationToolData Mirror() => new(label, usual) { ReferenceData = this };

    /// <summary>A factor that depends on the choice made here.</summary>
    /// <param name="advice">Its label until then.</param>
    /// <param name="labels">Its labels for 0, 1 and so on. Without one it stays closed.</param>
    public CalculationToolData Then(string advice, params string?[] labels) =>
        new("", usual: 1) { condition = (this, labels, advice) };

    public void Write(LargeNumber value) => Text = ((double)value).ToString(CultureInfo.InvariantCulture);

    /// <summary>For formulas that count in whole numbers.</summary>
    public int Whole => checked((int)(double)LargeNumber.Truncate(Value));

    static string? ChoiceOf((CalculationToolData Choice, string?[] Labels, string Advice) needed) =>
        int.TryParse(needed.Choice.Text, CultureInfo.InvariantCulture, out var choice)
        && choice >= 0 && choice < needed.Labels.Length ? needed.Labels[choice] : null;
}
