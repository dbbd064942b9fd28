namespace OSTREL.Common;

/// <summary>
/// What a larger program adds to the game that it contains. Runners and scenes are found like our own.
/// </summary>
/// <param name="Begin">Runs once, as soon as the first scene is open.</param>
public sealed record Additions(IReadOnlyList<Type> Types, Action Begin);
