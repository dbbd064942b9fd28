namespace Tests;

public class ProgramTests
{
    [Fact]
    public async Task The_window_closes_when_the_game_has_saved_and_comes_back_as_it_was()
    {
        using var first = await GameDriver.Start();
        await first.Resize(450, 700);
        await first.WaitUntil(async () => await SizeOf(first) == new SKSizeI(450, 700), "the window changed its size");
        Assert.Equal(0, await first.Close());

        using var second = await GameDriver.Start(first.Folder, size: null);
        Assert.Equal(new(450, 700), await SizeOf(second));
        Assert.Equal(0, await second.Close());
    }

    static async Task<SKSizeI> SizeOf(GameDriver game)
    {
        using var picture = await game.Picture();
        return picture.Info.Size;
    }
}
