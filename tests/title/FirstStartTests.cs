namespace Tests;

public class FirstStartTests
{
    [Fact]
    public async Task The_program_leads_a_newcomer_to_the_first_enemy_and_finds_him_again()
    {
        var folder = Directory.CreateTempSubdirectory("guild-").FullName;
        using (var game = await GameDriver.Start(folder))
        {
            await Newcomer.Begin(game);
            await game.SavePicture("first-enemy");
            Assert.Equal(0, await game.Close());
        }
        using (var game = await GameDriver.Start(folder))
        {
            await Newcomer.Return(game);
            Assert.True(await game.Shows("Olga"));
        }
        Directory.Delete(folder, recursive: true);
    }
}
