namespace Tests;

public sealed class SettingsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("settings").FullName;

    /// <summary>The long form is a measurement: ./measure killed-settings</summary>
    [Fact]
    public void Settings_survive_a_kill_at_any_moment() => SettingsTrial.Run(kills: 4, seed: 1);

    [Theory]
    [InlineData("5", "6")] // one wrong letter in a file that still reads well
    [InlineData("\"Guest\"", "\"Gue")]
    [InlineData("*", "null")]
    public void A_broken_disk_costs_no_setting(string right, string wrong)
    {
        GameContext.Current = TestContext.Create();
        var path = Path.Combine(folder, "settings.json");
        _ = new PreferencesStore(path) { ["Guest"] = "5", ["Volume"] = "3" };
        var broken = right == "*" ? wrong : File.ReadAllText(path).Replace(right, wrong);
        File.WriteAllText(path, broken);

        var settings = new PreferencesStore(path);
        Assert.Equal(("5", "3"), (settings["Guest"], settings["Volume"]));
        Assert.Equal((SettingsDamage.Mended, SettingsDamage.None), (settings.TakeNews(), settings.TakeNews()));
        (settings["Volume"], settings["Language"]) = ("4", "Japanese");
        Assert.Equal(broken, File.ReadAllText(Path.Combine(folder, "settings.damaged.json")));
        settings = new(path);
        Assert.Equal(("5", "4", SettingsDamage.None), (settings["Guest"], settings["Volume"], settings.TakeNews()));
    }

    [Fact]
    public void Two_broken_files_make_a_whole_one()
    {
        GameContext.Current = TestContext.Create();
        var path = Path.Combine(folder, "settings.json");
        _ = new PreferencesStore(path) { ["Guest"] = "5", ["Volume"] = "3", ["Language"] = "Japanese" };
        var whole = File.ReadAllText(path);
        File.WriteAllText(path, whole.Replace("\"Guest\"", "\0\0\0"));
        File.WriteAllText(Path.Combine(folder, "settings.earlier.json"), whole[..whole.IndexOf("Volume")]);

        var settings = new PreferencesStore(path);
        Assert.Equal(("5", "3", "Japanese"), (settings["Guest"], settings["Volume"], settings["Language"]));
        Assert.Equal(SettingsDamage.Mended, settings.TakeNews());
        settings["Volume"] = "4";
        Assert.Equal(SettingsDamage.None, new PreferencesStore(path).TakeNews());

        // What is broken in both is gone, and nobody says that all is well.
        foreach (var file in Directory.GetFiles(folder, "settings*.json").Where(file => !file.Contains("damaged")))
            File.WriteAllText(file, File.ReadAllText(file).Replace("\"Guest\"", "\0\0\0"));
        settings = new(path);
        Assert.Equal((null, "4", SettingsDamage.Lost), (settings["Guest"], settings["Volume"], settings.TakeNews()));
    }

    [Fact]
    public void The_way_to_a_guild_outlasts_all_other_settings_and_goes_with_its_owner()
    {
        GameContext.Current = TestContext.Create();
        var path = Path.Combine(folder, "settings.json");
        PreferencesStore Open() => new(path, "Guest");
        _ = new PreferencesStore(path, "Guest") { ["Guest"] = "2", ["Volume"] = "3" };
        Open()["Guest"] = "5"; // he has begun anew
        File.WriteAllText(path, "\0\0\0");
        // Reads well, and would lock the guild.
        File.WriteAllText(Path.Combine(folder, "settings.earlier.json"), "\"Guest\": \"6\"");

        var settings = Open();
        Assert.Equal(("5", null), (settings["Guest"], settings["Volume"]));
        settings["Volume"] = "4";
        Assert.Equal(("5", SettingsDamage.None), (Open()["Guest"], Open().TakeNews()));

        settings.Clear(except: "Volume");
        Assert.DoesNotContain(Directory.GetFiles(folder), file =>
            file.Contains("damaged") || File.ReadAllText(file).Contains("Guest"));
    }

    [Fact]
    public void What_a_full_disk_does_not_take_is_written_later()
    {
        GameContext.Current = TestContext.Create();
        var path = Path.Combine(folder, "settings.json");
        var disk = Directory.CreateDirectory(path + ".new");
        var settings = new PreferencesStore(path) { ["Guest"] = "5" };
        Assert.False(settings.Save());
        disk.Delete();
        Assert.True(settings.Save());
        Assert.Equal("5", new PreferencesStore(path)["Guest"]);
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

    [Fact]
    public void Each_server_finds_its_own_guest()
    {
        GameContext.Current = TestContext.Create();
        Assert.Equal("", GuestOf("my own server"));
        Found("my guild");
        Assert.Equal("", GuestOf("another's one"));
        Found("a guild elsewhere");
        Assert.Equal("my guild", GuestOf("my own server"));
        Assert.Equal("a guild elsewhere", GuestOf("another's one"));

        // A copy of its saved game is older than the guild, and then the right one is back.
        GuestContents.PutKeyAway();
        GuestContents.FindKey();
        Assert.False(GuestContents.IsGuestCache());
        Found("the next guild");
        GameContext.Current = new(GameContext.Current.Get<PreferencesStore>());
        Assert.Equal("the next guild", GuestOf("another's one"));
        GuestContents.PutKeyAway();
        Assert.Equal("a guild elsewhere", GuestContents.GetCryptoPrefs().UserHash);

        static string GuestOf(string server)
        {
            CryptoPrefs.SetKey(server[..12]);
            GuestContents.FindKey();
            return GuestContents.GetCryptoPrefs().UserHash;
        }

        static void Found(string guild) =>
            GuestContents.SetCryptoPrefs(new() { Data = new() { UserId = 1, UserHash = guild } });
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
