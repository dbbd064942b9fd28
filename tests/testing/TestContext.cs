using OSTREL.Localization;
using OSTREL.Shared;

namespace Testing;

/// <summary>A running game for one test or picture: all texts, no server, nobody logged in.</summary>
static class TestContext
{
    public static string Content { get; } = Path.Combine(AppContext.BaseDirectory, "content");

    public static GameContext Create() => new(AllTexts());

    static Texts AllTexts()
    {
        var all = new Texts();
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Content, "texts"), "*.json"))
            foreach (var (label, text) in Json.ReadContent<Texts>(file))
                all.Add(label, text);
        return all;
    }
}
