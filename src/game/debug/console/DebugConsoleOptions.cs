namespace OSTREL.DEBUG;

/// <summary>What the console offers. It lives as long as the program, and nothing of it is saved.</summary>
public sealed class DebugConsoleOptions
{
    public IEnumerable<DebugRow> Tools => DebugConsole.ToolRows();
}
