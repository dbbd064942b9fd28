using System.Globalization;
using OSTREL.Localization;

namespace Tests;

public sealed class BootTests
{
    const string Open = """{"maintenances":[]}""";
    const string Status = """{"game_status":[{"crypto_key":"0123456789ab","master_version":7}]}""";
    const string Elsewhere = """{"game_status":[{"review_url":"https://review.example/"}]}""";

    static readonly Dictionary<string, string> Good = new()
    {
        ["privacy_policies/latest"] = """{"privacy_policy":{"privacy_policy_url":"p"}}""",
        ["terms/latest"] = """{"term":{"term_url":"t"}}""",
        ["maintenances/not_expired"] = Open,
        ["game_statuses"] = Status,
    };

    [Theory]
    [InlineData("", "", "privacy terms maintenances game", false)]
    [InlineData("privacy_policies/latest", "", "privacy privacy maintenances game", true)]
    [InlineData("maintenances/not_expired", "<html>", "privacy terms maintenances game", true)]
    [InlineData("game_statuses", "", "privacy terms maintenances game game", true)]
    // A server that sends us on is followed once.
    [InlineData("game_statuses", Elsewhere, "privacy terms maintenances game privacy terms maintenances game", true)]
    public void Every_question_is_asked_whatever_the_others_say(string path, string reply, string asked, bool hasFailed)
    {
        using var stage = new ApiStage();
        var boot = new BootRunner().Run(CancellationToken.None);
        var paths = new List<string>();
        for (var frame = 0; frame < 100 && !boot.IsCompleted; frame++)
        {
            stage.Frames.Step();
            if (stage.Waiting.FirstOrDefault() is not { } next)
                continue;
            paths.Add(next.Split('_', '/')[0]);
            var text = next == path ? reply : Good[next];
            stage.Server.Answer(text == "" ? 0 : 200, text);
        }

        Assert.True(boot.IsCompletedSuccessfully);
        Assert.Equal(asked, string.Join(' ', paths));
        Assert.Equal(hasFailed, GameStatus.GetIsBootApiFailed);
        // Nobody can say whether the service is open: it counts as closed.
        var isClosed = GameStatus.GetMaintenanceData.Unwrap(now => now.IsAllMaintenance, false);
        Assert.Equal(path == "maintenances/not_expired", isClosed);
        Assert.Equal(path == "game_statuses" ? 1u : 7u, GameStatus.MasterVersion);
    }

    [Fact]
    public void A_silent_server_is_not_waited_for_long()
    {
        using var stage = new ApiStage();
        var boot = new BootRunner().Run(CancellationToken.None);
        for (var frame = 0; frame < 25 * 30; frame++)
            stage.Frames.Step();
        Assert.True(boot.IsCompletedSuccessfully && GameStatus.GetIsBootApiFailed);
    }

    [Theory]
    [InlineData("", "ja-JP", "Japanese")]
    [InlineData("", "jv-ID", "English")] // Javanese begins with the same letters
    [InlineData("English", "ja-JP", "English")]
    [InlineData("Klingon", "de-AT", "English")]
    public void The_players_language_comes_before_the_systems(string stored, string system, string expected)
    {
        using var stage = new ApiStage();
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(system);
        Preferences.SetString(InGameContents.GAME_LANGUAGE_KEY, stored);
        BootRunner.InitGameLanguage();

        Assert.Equal((expected, "None"), ($"{Localizer.GetLocale()}", $"{Localizer.GetBeforeLocale()}"));
        Assert.Equal(expected, Preferences.GetString(InGameContents.GAME_LANGUAGE_KEY));
    }
}
