namespace OSTREL.Town;

/// <summary>The hall, and over it the place where the player is.</summary>
public sealed class MintContentsLayout : Overlay
{
    public MintContentsLayout() => Children = [Hall, Pages];

    public MintContentsTopUI Hall { get; } = new();

    /// <summary>Whoever shows a place adds it here.</summary>
    public Overlay Pages { get; } = new();
}
