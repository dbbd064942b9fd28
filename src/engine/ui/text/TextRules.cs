namespace Engine;

/// <summary>How a text may behave when the room gets scarce.</summary>
/// <param name="Lines">More than this many lines end in an ellipsis.</param>
/// <param name="Least">Down to this size the text shrinks before it breaks or gets cut.</param>
/// <param name="IsEven">All lines get about the same length, which looks best in the middle of a window.</param>
/// <param name="ShrinksFirst">It shrinks to stay in one line before it takes the others.</param>
/// <param name="IsPrice">What stands behind the point is small, as the cents on a price tag.</param>
/// <param name="IsTyped">The player sees the letters that he types, whatever his language makes of a number.</param>
public readonly record struct TextRules(
    int Lines = 1, float Least = 0, bool IsMarkup = false, bool ShrinksFirst = false, bool IsEven = false,
    bool IsPrice = false, bool IsTyped = false);
