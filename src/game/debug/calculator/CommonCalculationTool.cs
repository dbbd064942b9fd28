using OSTREL.Localization;

namespace OSTREL.DEBUG;

/// <summary>One formula: what goes in, and what has come out.</summary>
public sealed class CommonCalculationTool(
    string title, IReadOnlyList<CalculationToolData> rows, Func<LargeNumber> formula)
{
    /// <summary>What stands in place of a result that nobody has asked for yet.</summary>
    public static string NoOutput => Say("Result", "結果");

    public static string NoReference => Say("No result yet", "結果が出力されていません");

    public string Title => title;
    public IReadOnlyList<CalculationToolData> Rows => rows;

    /// <summary>Formulas that depend on this one and follow it at once.</summary>
    public List<CommonCalculationTool> Next { get; } = [];

    /// <summary>Without a button it only follows others.</summary>
    public bool HasButton { get; init; } = true;

    /// <summary>Whether it is worked out with all the others.</summary>
    public bool IsInAll { get; init; } = true;

    public Func<LargeNumber, string> Write { get; init; } = value => LargeNumberExtra.ScientificNotation(value, 0);

    public string Output { get; private set; } = NoOutput;
    public LargeNumber OutPutValue { get; private set; }

    /// <summary>Why there is no new result. The old one stays.</summary>
    public string Error { get; private set; } = "";

    public static string Say(string english, string japanese) =>
        Localizer.GetLocale() == Locale.Japanese ? japanese : english;

    public void Calculate()
    {
        try
        {
            var result = formula();
            (Output, OutPutValue, Error) = (Write(result), result, "");
        }
        // The game's formulas know only rooms and levels that exist, but here anything may be typed.
        catch (Exception fault)
        {
            Error = fault.Message;
            return;
        }
        foreach (var tool in Next)
            tool.Calculate();
    }
}
