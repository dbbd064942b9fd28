namespace GameSound.Music;

/// <summary>Some bars of music: the chords, and for each part its bars as words.</summary>
public sealed class Section
{
    public List<string[]> Chords { get; init; } = [];
    public Dictionary<string, List<(string[] Words, double Level)>> Lines { get; init; } = [];
}
