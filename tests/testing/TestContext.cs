using System.Runtime.CompilerServices;
using OSTREL.Localization;

namespace Testing;

/// <summary>A running game for one test or picture: all texts, no server, nobody logged in.</summary>
static class TestContext
{
    public static string Content { get; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The folder of the whole project, for tests that read the code.</summary>
    public static string Root { get; } = Path.GetFullPath(Path.Combine(Path.GetDirectoryName(ThisFile())!, "../.."));

    /// <summary>Set to "ja" while views are drawn in Japanese.</summary>
    public const string LanguageVariable = "VIEWS_LANGUAGE";

    static readonly SceneList Scenes = SceneParts.Scenes();

    public static GameContext Create()
    {
        var game = new GameContext(AllTexts(), Scenes);
        if (Environment.GetEnvironmentVariable(LanguageVariable) == "ja")
        {
            GameContext.Current = game;
            Localizer.SetLocale(Locale.Japanese);
        }
        return game;
    }

    static string ThisFile([CallerFilePath] string file = "") => file;

    static Texts AllTexts()
    {
        var all = new Texts();
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Content, "texts"), "*.json"))
            foreach (var (label, text) in Json.ReadContent<Texts>(file))
                all.Add(label, text);
        return all;
    }
}
