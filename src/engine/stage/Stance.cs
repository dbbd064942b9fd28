namespace Engine;

/// <summary>How a figure has to stand so that all of it can be seen.</summary>
/// <param name="Size">How much of its size it keeps.</param>
/// <param name="Aside">How far to the left it stands, in units of the room.</param>
/// <param name="AsideOnEasel">The same while it is painted, in its full size.</param>
/// <param name="Height">From its feet to the top of its picture, in units of the room.</param>
sealed record Stance(float Size, float Aside, float AsideOnEasel, float Height);

/// <summary>Above the high panel and above the low one.</summary>
sealed record Stances(Stance High, Stance Low);
