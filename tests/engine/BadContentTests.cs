namespace Tests;

public sealed class BadContentTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public BadContentTests()
    {
        Directory.CreateSymbolicLink(Path.Combine(folder, "fonts"), Path.Combine(TestContext.Content, "fonts"));
        Directory.CreateDirectory(Path.Combine(folder, "icons"));
        File.WriteAllText(Path.Combine(folder, "icons", "torn.svg"), "<svg><path/></svg>");
        File.WriteAllText(Path.Combine(folder, "icons", "keys.json"), """{"Item_1": "torn"}""");
        File.WriteAllText(Path.Combine(folder, "torn.png"), "no picture");
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Bad_content_is_shown_and_reported_once()
    {
        var warnings = new List<string>();
        using var assets = new Assets(folder) { OnWarning = warnings.Add };
        var view = new Row
        {
            Children =
            [
                new Icon("unknown", 99), new Icon("Item_1", 99),
                new Picture { File = "torn.png", Width = 99, Height = 99 },
                new Picture { File = "../../etc/passwd", Width = 99, Height = 99 },
                new Label("a <b < <zap>x</> </> <icon>") { IsMarkup = true },
            ],
        };

        using var picture = Screen.Picture(assets, view, SKColors.White);

        Assert.All(
            ["\"unknown\"", "torn.svg", "torn.png is broken", "passwd is missing", "unknown tag"],
            part => Assert.Contains(warnings, warning => warning.Contains(part)));
        Assert.Equal(warnings.Distinct(), warnings);
        Assert.NotEqual(SKColors.White, picture.GetPixel(25, picture.Height / 2));
    }
}
