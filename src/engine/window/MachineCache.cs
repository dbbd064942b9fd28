namespace Engine;

/// <summary>
/// Things that can be made again, shared by all saved games of this machine. The start script renders the sounds there.
/// </summary>
public static class MachineCache
{
    public static string Folder { get; } = Path.Combine(
        Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { Length: > 0 } folder
            ? folder
            : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".cache"),
        "guild-of-six");
}
