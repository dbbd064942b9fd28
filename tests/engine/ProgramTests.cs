using Testing;

namespace Tests;

public class ProgramTests
{
    [Fact]
    public async Task The_game_starts_and_closes_when_it_has_saved()
    {
        using var game = await GameDriver.Start();
        await game.SavePicture("start");

        Assert.Equal(0, await game.Close());
        Assert.True(File.Exists(Path.Combine(game.Folder, "window.json")));
    }
}
