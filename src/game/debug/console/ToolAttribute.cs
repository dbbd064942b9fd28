namespace OSTREL.DEBUG;

/// <summary>A window for developers, with a button in the console. It needs a constructor without arguments.</summary>
/// <param name="name">On the button.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ToolAttribute(string name) : Attribute
{
    public string Name => name;

    /// <summary>It can only be opened in the dungeon, and asks <see cref="DebugRunner.Ask"/> about it.</summary>
    public bool NeedsRun { get; init; }
}
