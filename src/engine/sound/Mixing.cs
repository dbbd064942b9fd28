namespace Engine;

/// <summary>How many sounds of a kind may sound together, and what gives way when there are more.</summary>
public sealed record Mixing(int Most, bool OldestStops, bool DucksMusic = false)
{
    /// <summary>The same blow twice within this time is one blow.</summary>
    public const double SameName = 0.06;

    public static readonly Mixing Interface = new(2, OldestStops: true);
    public static readonly Mixing Blows = new(4, OldestStops: false);
    public static readonly Mixing Skills = new(2, OldestStops: true);
    public static readonly Mixing Rewards = new(1, OldestStops: false, DucksMusic: true);

    /// <summary>Somebody has written when each of them sounds, so they may overlap.</summary>
    public static readonly Mixing Films = new(8, OldestStops: true, DucksMusic: true);
}
