namespace Engine;

/// <summary>Where the art lies, and where this machine keeps what it made of it.</summary>
static class ArtFolder
{
    public static string Path { get; } = System.IO.Path.Combine(AppContext.BaseDirectory, "content", "art");

    public static string Cache { get; } = System.IO.Path.Combine(MachineCache.Folder, "meshes");

    public static void Report(string problem) => Console.Error.WriteLine($"Art: {problem}");
}
