namespace GameSound.Music;

/// <summary>One player: an instrument and its place in the mix.</summary>
public sealed class Part(string name, string instrument)
{
    public string Name { get; } = name;
    public string Instrument { get; } = instrument;
    public double Level { get; set; }
    public double Pan { get; set; }
    public double Room { get; set; } = 0.2;
    public double Chorus { get; set; }
    public double Echo { get; set; }
    public string Low { get; set; } = "c4";
    public double Strum { get; set; }

    /// <summary>
    /// Seconds that a note outlasts its written length: below 0 for clear playing, above for a smooth bed.
    /// </summary>
    public double Overlap { get; set; } = -0.03;
}
