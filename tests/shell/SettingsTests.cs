namespace Tests;

public class SettingsTests
{
    /// <summary>The long form is a measurement: ./measure killed-settings</summary>
    [Fact]
    public void Settings_survive_a_kill_at_any_moment() => SettingsTrial.Run(kills: 4, seed: 1);

    [Theory]
    [InlineData("{\"Guest")]
    [InlineData("null")]
    public void A_broken_disk_costs_the_last_setting_and_not_the_game(string broken)
    {
        GameContext.Current = TestContext.Create();
        var folder = Directory.CreateTempSubdirectory("settings");
        var path = Path.Combine(folder.FullName, "settings.json");
        _ = new PreferencesStore(path) { ["Guest"] = "5", ["Volume"] = "3" };
        File.WriteAllText(path, broken);

        var settings = new PreferencesStore(path);
        Assert.Equal(("5", null), (settings["Guest"], settings["Volume"]));
        Assert.Equal(broken, File.ReadAllText(path + ".broken"));

        folder.Delete(recursive: true);
        settings["Volume"] = "3";
        Assert.Equal("3", settings["Volume"]);
    }

    [Fact]
    public void What_only_this_installation_may_read_waits_for_its_key_and_is_lost_with_it()
    {
        GameContext.Current = TestContext.Create();
        CryptoPrefs.SetInt("Guest", 5); // before the server has told the key
        Assert.False(Preferences.HasKey("Guest"));

        CryptoPrefs.SetKey("0123456789ab");
        CryptoPrefs.SetKey("0123456789abc"); // of no length that a key can have
        Preferences.SetString("Plain", "as it is");
        Assert.NotEqual("5", Preferences.GetString("Guest"));
        Assert.Equal((5, "as it is"), (CryptoPrefs.GetInt("Guest"), CryptoPrefs.GetString("Plain")));

        CryptoPrefs.SetKey("another key!");
        Assert.False(CryptoPrefs.HasKey("Guest")); // so that the player is offered a new guild, not a failing one
        Assert.Equal(7, CryptoPrefs.GetInt("Guest", 7));
    }
}
