using System.Text.RegularExpressions;

namespace Tests;

/// <summary>Accidents that take the key to a guild away, or the guild itself.</summary>
public sealed partial class LostGuildTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("guild-");

    string Settings => Path.Combine(folder.FullName, "settings.json");

    [Fact]
    public async Task A_full_disk_a_wrong_letter_and_another_server_cost_nobody_his_guild()
    {
        // Nobody can write a file where a folder has its name.
        var disk = folder.CreateSubdirectory("settings.json.new");
        using (var game = await GameDriver.Start(folder.FullName))
        {
            await game.WaitFor("The key is not safe yet");
            await game.SavePicture("unsafe-key");
            await game.Tap("OK");
            await Newcomer.MeetEnemy(game);
            Assert.False(File.Exists(Settings));
            disk.Delete();
            await game.WaitUntil(() => Task.FromResult(File.Exists(Settings)), "the settings are saved");
        }

        File.WriteAllText(Settings, Key().Replace(
            File.ReadAllText(Settings), key => key.Value[..^1] + (key.Value[^1] == 'A' ? 'B' : 'A')));
        using (var game = await GameDriver.Start(folder.FullName))
        {
            await game.WaitFor("Settings mended");
            await game.SavePicture("mended-settings");
            await game.Tap("OK");
            await FindGuild(game);
            Assert.Contains("settings.json are damaged", game.Log);
        }

        using var elsewhere = new ServerProcess();
        using (var game = await GameDriver.Start(folder.FullName, "540x960", "--server", $"{elsewhere.Address}"))
            await Newcomer.MeetEnemy(game);
        using (var game = await GameDriver.Start(folder.FullName))
            await FindGuild(game);

        // What nobody can make anew lies there a third time.
        var safe = File.ReadAllText(Path.ChangeExtension(Settings, "keys.json"));
        Assert.All((string[])["GuestLogin", "PutAway"], name => Assert.Contains($"\"{name}\"", safe));
    }

    [Fact]
    public async Task Whoever_has_lost_his_guild_reads_where_it_lies_and_begins_anew()
    {
        foreach (var file in new[] { "guild.db", "guild.earlier.db" })
            File.WriteAllText(Path.Combine(folder.FullName, file), "Nobody can read this.");

        using (var game = await GameDriver.Start(folder.FullName))
        {
            await game.WaitFor("Begin a new guild");
            Assert.Contains(await game.Texts(), text => text.Contains(folder.FullName));
            await game.SavePicture("lost-guild");
            await game.Tap("Begin a new guild");
            await game.WaitFor("Start");
        }
        Assert.Equal(2, folder.GetFiles("guild.damaged*").Length);
    }

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>Whoever has no key is asked who he is.</summary>
    static async Task FindGuild(GameDriver game)
    {
        await game.Tap("Start");
        await game.WaitUntil(() => game.Shows("Tap damage"), "the guild is found");
    }

    /// <summary>Up to a letter in the middle of the guest's secret.</summary>
    [GeneratedRegex(""" "GuestLogin": "aes:(\\u....|[^\\"]){20,}?[^\\"]""")]
    private static partial Regex Key();
}
