namespace Engine;

/// <summary>Where the art lies, and where this machine keeps what it made of it.</summary>
static class ArtFolder
{
    public static string Path { get; } = System.IO.Path.Combine(AppContext.BaseDirectory, "content", "art");

    public static string Cache { get; } = System.IO.Path.Combine(
        Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { Length: > 0 } cache ? cache
        : OperatingSystem.IsLinux() ? System.IO.Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".cache")
        : Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "guild-of-six", "meshes");

    public static void Report(string problem) => Console.Error.WriteLine($"Art: {problem}");
}
