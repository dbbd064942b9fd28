namespace OSTREL.DEBUG;

/// <summary>
/// Makes a property or a method without arguments a row of the console.
/// </summary>
/// <param name="category">It begins with three digits, which order the categories.</param>
/// <param name="order">The place within the category.</param>
/// <param name="name">The member's own if left out.</param>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Method)]
public sealed class RowAttribute(string category, int order, string? name = null) : Attribute
{
    public string Category => category;
    public int Order => order;
    public string? Name => name;

    /// <summary>The range of a number.</summary>
    public int Least { get; init; }
    public int Most { get; init; } = int.MaxValue;

    /// <summary>What stands in a text field while it is empty.</summary>
    public string Hint { get; init; } = "";
}
