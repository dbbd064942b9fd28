namespace OSTREL.DEBUG;

/// <summary>A quantity in a list.</summary>
/// <param name="Read">Its text of this moment; null while there is nothing to tell.</param>
/// <param name="IsOn">Whether it counts in the game, where that can be changed.</param>
public sealed record DebugCell(
    string Title, Func<string?> Read, Func<bool>? IsOn = null, Action<bool>? Turn = null);
