using OSTREL.DEBUG;

namespace Tests;

/// <summary>The developers' formulas, typed into as into their window.</summary>
public sealed class CalculationToolsTests : IDisposable
{
    readonly ViewThread thread = new();
    readonly CalculationTools tools = new();

    public void Dispose() => thread.Dispose();

    [Theory]
    [InlineData("Enemy HP", "10", "472")]
    [InlineData("Enemy HP", "10, 0.5", "236")]
    [InlineData("Nemesis HP", "7", "1.41K")] // the wall: eight times as strong
    [InlineData("Player damage", "3, , , 2", "12")] // what is left out raises nothing
    [InlineData("Player level-up cost", "10, 5", "62")]
    [InlineData("Slot level-up cost", "100, 10, 0, 0.5", "110")]
    [InlineData("MP recovery", "38", "1 s 1 MP")]
    [InlineData("Adventurer in a slot", "10, 5, 2, 3, 2, 9", "300")] // nobody said where he stands
    [InlineData("Adventurer in a slot", "10, 5, 3, 3, 2, 1, 4", "200")] // no such alignment, but in the rear
    public void A_formula_gives_its_result(string title, string numbers, string result)
    {
        var tool = tools[title];
        foreach (var (row, number) in tool.Rows.Where(row => !row.IsReference).Zip(numbers.Split(", ")))
            row.Text = number;
        tool.Calculate();
        Assert.Equal(("", result), (tool.Error, tool.Output));
    }

    [Fact]
    public void Results_flow_on()
    {
        Assert.Equal(CommonCalculationTool.NoReference, tools["Base gold"].Rows[1].ReferenceText);

        tools["Enemies of a room"].Rows[0].Text = "2";
        tools["Relic points of a return"].Rows[0].Text = "100";
        tools["Where the next run begins"].Rows[1].Text = "60";
        tools.ALLResult();
        var gold = tools["Base gold"].OutPutValue;
        Assert.Equal("50", tools["Enemy HP"].Rows[0].Text);
        Assert.InRange((double)gold, 1, 1e9);
        Assert.Equal("Floor 2 Room 46 TotalRoom 95", tools["Where the next run begins"].Output);

        tools["All gold"].Rows[1].Text = "3";
        tools["All gold"].Calculate();
        Assert.Equal(3, (double)(tools["Base gold"].OutPutValue / gold), 1e-9);
    }

    [Fact]
    public void What_is_no_number_keeps_the_last_result()
    {
        var tool = tools["Enemy HP"];
        tool.Calculate();
        tool.Rows[0].Text = "deep";
        tool.Calculate();
        Assert.Equal(("18", "'deep' is not a number."), (tool.Output, tool.Error));
    }
}
