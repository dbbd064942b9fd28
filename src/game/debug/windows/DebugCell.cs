namespace OSTREL.DEBUG;

/// <summary>A quantity in a list.</summary>
/// <param name="Read">Its text of this moment; null while there is nothing to tell.</param>
public sealed record DebugCell(string Title, Func<string?> Read);
