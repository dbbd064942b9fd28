namespace Engine;

/// <summary>
/// A finished picture, blue green red alpha, premultiplied. Left and Top say where it belongs in the view it was cut
/// from.
/// </summary>
sealed record Painting(int Left, int Top, int Width, int Height, uint[] Pixels);
