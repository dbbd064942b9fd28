using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using OSTREL.Localization;

namespace Tests;

/// <summary>What the player reads: every label has its text, in both languages, with the same values in it.</summary>
public partial class TextsTests
{
    /// <summary>Of two texts with one label the game would only ever say the second.</summary>
    static readonly JsonLoadSettings NothingTwice = new()
    {
        DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error,
    };

    static readonly Dictionary<string, Dictionary<string, string>> Texts = Directory
        .EnumerateFiles(Path.Combine(TestContext.Content, "texts"))
        .SelectMany(file => JObject.Parse(File.ReadAllText(file), NothingTwice).ToObject<Texts>()!)
        .ToDictionary(); // a label that stands in two files stops here

    [Fact]
    public void Both_languages_say_the_same() => Assert.All(Texts, text =>
    {
        Assert.Equal(["en", "ja"], text.Value.Keys);
        Assert.Equal(Values(text.Value["en"]), Values(text.Value["ja"]));
    });

    [Fact]
    public void Every_label_in_the_code_has_a_text()
    {
        var code = Directory
            .EnumerateFiles(Path.Combine(TestContext.Root, "src"), "*.cs", SearchOption.AllDirectories)
            .Where(file => !file.Contains("/obj/") && !file.Contains("/bin/"));
        Assert.Empty(
            from file in code
            from Match label in Label().Matches(File.ReadAllText(file))
            where !Texts.ContainsKey(label.Groups["label"].Value)
            select $"{Path.GetFileName(file)}: {label.Groups["label"]}");
    }

    [Fact]
    public void Every_label_in_the_tables_has_a_text()
    {
        string[] spoken = ["common_adventurers", "mimics", "nft_collections"]; // names, shown as they stand
        string[] columns = ["name", "text", "title", "headline", "campaign_label"];
        Assert.Empty(
            from file in Directory.EnumerateFiles(Path.Combine(TestContext.Content, "master"))
            where !spoken.Contains(Path.GetFileNameWithoutExtension(file))
            from row in JArray.Parse(File.ReadAllText(file))
            from column in columns
            where (string?)row[column] is { Length: > 0 } label && !Texts.ContainsKey(label)
            select $"{Path.GetFileName(file)}: {row}");
    }

    [Fact]
    public void A_text_needs_no_further_line_in_the_width_that_it_asked_for()
    {
        using var assets = new Assets(TestContext.Content);
        var rules = new TextRules(Lines: 40, IsEven: true);
        Assert.Empty(
            from text in Texts.Values.SelectMany(text => text.Values)
            let wanted = SizeIn(1148, text)
            where SizeIn(wanted.Width, text) != wanted
            select text);

        SKSize SizeIn(float width, string text)
        {
            using var block = TextBlock.Set(assets.Fonts, text, TextStyle.Strong, width, rules);
            return block.Size;
        }
    }

    static IEnumerable<string> Values(string text) =>
        Value().Matches(text).Select(value => value.Value).Distinct().Order();

    [GeneratedRegex(@"\{\d+")]
    private static partial Regex Value();

    /// <summary>A whole label handed to a localizer, or any text that begins like the labels of a screen.</summary>
    [GeneratedRegex(
        """
        (?:GetString|GetStringFormat|Localize|GetLocalizeFormat)\("(?<label>\w+)"
        |"(?<label>(?:COMMON|TITLE|TITILE|PHASE|INGAME|IMGAME|ERORR|ERROR|WALLET|WALLLET|MINTCONTENTS)_\w*[A-Za-z0-9])"
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Label();
}
