using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

public sealed class OptionTests
{
    [Fact]
    public void The_player_signs_out_when_the_server_knows_his_run_and_not_before()
    {
        var line = new Line();
        using var stage = new PlayerStage(line);
        Preferences.SetString(InGameContents.TOKEN_KEY, "secret");
        var run = stage.Run.Look<InGameBattleRunner.State>().UserDungeonId;
        line.Answer($"users/me/dungeons/{run}/update_dungeon", 400, """{"error_code":"0102"}""");
        SignOut(stage);
        Assert.False(stage.Run.Screen.Shows("You are signed out."));

        line.Mend();
        stage.CloseMessages();
        SignOut(stage);
        Assert.True(stage.Run.Screen.Shows("You are signed out."));
        Assert.False(CryptoPrefs.HasKey(InGameContents.TOKEN_KEY)); // he may close the window now
        stage.Run.Screen.Tap("OK");
        stage.Run.Play(0.5f);
        Assert.NotNull(stage.Run.Next);
    }

    [Fact]
    public void Settings_count_at_once_and_a_new_language_begins_with_a_new_start()
    {
        using var stage = new PlayerStage();
        Open(stage, "Game settings");
        var view = stage.Run.Screen.Windows[^1].All().OfType<OptionGameSettingsUI>().Single();
        view.All().OfType<Slider>().First().OnChange!(0.32f);
        Assert.Equal(3, Preferences.GetInt(InGameContents.BGM_VOLUME_KEY));

        stage.Run.Screen.Tap("Reduce effects");
        Assert.True(stage.Run.Screen.IsCalm);

        view.All().OfType<Dropdown>().Single().OnChoose!(1);
        stage.Run.Play(0.5f);
        Assert.Equal(Locale.Japanese, Localizer.GetLocale());
        stage.Run.Screen.Tap("OK");
        stage.Run.Play(1);
        Assert.NotNull(stage.Run.Next);
    }

    /// <summary>Somebody is back on his feet half a minute after all MP has come back.</summary>
    [Theory]
    [InlineData("not a list", "MP is full", "Back on their feet")]
    [InlineData("[true,false,true,true]", "Back on their feet")]
    public void Reminders_come_for_what_the_player_wants_to_know(string kept, params string[] expected)
    {
        using var stage = new PlayerStage();
        var desktop = new NotificationTests.Desktop();
        GameContext.Current.Set<DesktopNotifier>(desktop);
        Preferences.SetString(InGameContents.LOCAL_PUSH, kept);
        stage.Learn(1, 2, 3, 4, 5);
        var full = (double)stage.Mp / stage.Run.Rules.MPRegen();
        stage.Mp = 0;
        stage.Run.Change<StatusEffect.State>((ref status) => status = status with
        {
            Id = 1,
            EndAt = GameTimer.Now.AddMinutes(full + 0.5),
        });
        stage.Run.Send(new OptionNoticeSettingsUIRunner.SetLocalNotificationMessage());
        stage.Run.Play(0.2f);

        GameContext.Current.Set<TimeProvider>(new Clock(GameTimer.Now.AddMinutes(full - 0.75)));
        stage.Run.Play(0.2f);
        Assert.Empty(desktop.Shown);
        GameContext.Current.Set<TimeProvider>(new Clock(GameTimer.Now.AddMinutes(2)));
        stage.Run.Play(0.2f);
        Assert.Equal(expected, desktop.Shown);
    }

    [Fact]
    public void A_reminder_is_switched_off_for_good()
    {
        using var stage = new PlayerStage();
        Open(stage, "Reminders");
        stage.Run.Screen.Tap("Remind of Adventurer");
        stage.Run.Play(0.3f);
        Assert.Equal("[true,true,true,false]", Preferences.GetString(InGameContents.LOCAL_PUSH));
    }

    [Fact]
    public void The_support_code_is_copied_whole_though_only_its_beginning_is_shown()
    {
        using var stage = new PlayerStage();
        var copied = "";
        stage.Run.Screen.Clipboard = (() => "", text => copied = text);
        Open(stage, "Copy");
        Assert.Equal(stage.Run.Look<UserState>().Hash, copied);
    }

    [Fact]
    public void The_help_has_all_its_entries_whatever_their_numbers()
    {
        HelpData[] lines =
        [
            new() { Id = 9, HelpType = "category", Text = "A" }, new() { Id = 2, HelpType = "title", Text = "a1" },
            new() { Id = 3, HelpType = "text", Text = "1" }, new() { Id = 4, HelpType = "text", Text = "2" },
            new() { Id = 8, HelpType = "category", Text = "B" }, new() { Id = 5, HelpType = "title", Text = "b1" },
            new() { Id = 7, HelpType = "text", Text = "3" },
        ];
        Assert.Equal(
            ["A: a1 1, 2", "B: b1 3"],
            OptionHelpSupportUI.GetHelps(lines).Select(category => $"{category.CategroyTitle}: "
                + string.Join(',', category.SubArgs.Select(entry => $"{entry.Title} {entry.Content}"))));
    }

    static void Open(PlayerStage stage, string page)
    {
        stage.Run.Screen.Tap("Menu");
        stage.Run.Screen.Tap("Options");
        stage.Run.Play(0.3f);
        stage.Run.Screen.Tap(page);
        stage.Run.Play(0.3f);
    }

    static void SignOut(PlayerStage stage)
    {
        Open(stage, "Account");
        stage.Run.Screen.Tap("Sign out");
        stage.Run.Play(0.3f);
        stage.Run.Screen.Tap("OK");
        stage.Run.Play(1);
    }
}
