namespace Tests;

public sealed class LostGuildTests
{
    [Fact]
    public async Task Whoever_has_lost_his_guild_reads_why_and_begins_anew()
    {
        var folder = Directory.CreateTempSubdirectory("guild-").FullName;
        foreach (var file in new[] { "guild.db", "guild.earlier.db" })
            File.WriteAllText(Path.Combine(folder, file), "Nobody can read this.");

        using (var game = await GameDriver.Start(folder))
        {
            await game.WaitFor("Begin a new guild");
            await game.SavePicture("lost-guild");
            await game.Tap("Begin a new guild");
            await game.WaitFor("Start");
        }
        Assert.Equal(2, Directory.GetFiles(folder, "guild.damaged*").Length);
        Directory.Delete(folder, recursive: true);
    }
}
