using System.Diagnostics;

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

    [Fact]
    public void Who_can_do_without_Japanese_letters_is_asked_only_once_for_the_password_that_installs_them()
    {
        const string start = """
            fc-list() { :; }; id() { echo 1000; }; sudo() { echo "Password?" >&2; return 1; }
            export -f fc-list id sudo
            tools/ready
            """;
        var cache = Directory.CreateTempSubdirectory("ready-").FullName;
        Start();
        Assert.Equal("", Start());
        Directory.Delete(cache, recursive: true);

        string Start()
        {
            using var process = Process.Start(new ProcessStartInfo("bash", ["-c", start])
            {
                WorkingDirectory = TestContext.Root, RedirectStandardError = true,
                Environment = { ["XDG_CACHE_HOME"] = cache, ["LC_ALL"] = "C" },
            })!;
            return process.StandardError.ReadToEnd();
        }
    }

    static async Task<SKSizeI> SizeOf(GameDriver game)
    {
        using var picture = await game.Picture();
        return picture.Info.Size;
    }
}
