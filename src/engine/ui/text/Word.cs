namespace Engine;

/// <summary>What stays in one line, with its width. Japanese letters are words of their own.</summary>
readonly record struct Word(string Text, SKFont? Font, float Width, string? Icon, WordLook Look)
{
    /// <summary>Vanishes at the end of a line. So does a dot that only parts two facts.</summary>
    public bool IsBlank => Icon is null && Text.AsSpan().Trim() is "" or "·";

    public bool IsBreak => Text == "\n";

    public bool LooksLike(Word other) => Font == other.Font && Look == other.Look;
}

/// <param name="IsRaised">For exponents.</param>
/// <param name="IsTied">Never begins a line.</param>
readonly record struct WordLook(
    SKColor? Colour, string? Link, bool IsBold, bool IsRaised = false, bool IsTied = false);
