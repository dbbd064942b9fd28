using System.Net;
using System.Net.Sockets;

namespace Tests;

/// <summary>The real program, from its start to the title.</summary>
public class OpeningTests
{
    [Fact]
    public async Task A_second_game_with_the_same_guild_says_so_and_ends()
    {
        using var first = await GameDriver.Start();
        using var second = await GameDriver.Start(first.Folder);
        await second.WaitFor("Already open");
        await second.Tap("Close");
        Assert.Equal(0, await second.WaitForEnd());
        Assert.Equal(0, await first.Close());
    }

    /// <summary>Nobody can write a file where a folder has its name.</summary>
    [Fact]
    public async Task Who_cannot_write_into_his_folder_is_told_and_goes_on_when_he_can()
    {
        var folder = Directory.CreateTempSubdirectory("guild-");
        var (locked, saved) = (folder.CreateSubdirectory("lock"), folder.CreateSubdirectory("guild.db"));
        folder.CreateSubdirectory("log.txt");
        using (var first = await GameDriver.Start(folder.FullName))
        {
            await first.WaitFor("No place to write");
            await first.Tap("Close");
            Assert.Equal(0, await first.WaitForEnd());
        }

        locked.Delete();
        using (var second = await GameDriver.Start(folder.FullName))
        {
            await second.WaitFor("No place to write");
            saved.Delete();
            await second.WaitFor("Start");
        }
        folder.Delete(recursive: true);
    }

    [Theory]
    [InlineData("nowhere")]
    [InlineData("guild.example:8080")]
    [InlineData("ftp://guild.example")]
    public void What_is_no_address_is_refused_before_anything_opens(string address) =>
        Assert.Throws<ArgumentException>(() => StartOptions.Parse(["--server", address]));

    [Fact]
    public async Task A_server_that_talks_nonsense_or_has_gone_leads_to_a_message_and_another_attempt()
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        _ = Task.Run(() => TalkNonsense(server));
        using var game = await GameDriver.Start(null, "540x960", "--server", $"http://{server.LocalEndpoint}");

        await game.Tap("Start");
        await game.WaitFor("Try again");
        server.Stop();
        await game.Tap("Try again");
        await game.Tap("Start");
        await game.WaitFor("Try again");
    }

    static async Task TalkNonsense(TcpListener server)
    {
        while (true)
        {
            using var client = await server.AcceptTcpClientAsync();
            await client.GetStream().ReadAtLeastAsync(new byte[10_000], 1);
            await client.GetStream().WriteAsync("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n<html>Hello!"u8.ToArray());
        }
    }
}
