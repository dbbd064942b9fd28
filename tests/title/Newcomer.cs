namespace Testing;

/// <summary>Plays the real program as somebody who wants to play, and never hesitates.</summary>
static class Newcomer
{
    const string Lesson = "Thirty seconds";

    /// <summary>So long the newcomer strikes before he looks whether a page has come.</summary>
    static readonly TimeSpan Blow = TimeSpan.FromSeconds(0.6);

    public static async Task Begin(GameDriver game)
    {
        await MeetEnemy(game);
        await LearnToFight(game);
    }

    /// <summary>From the title to the first enemy, in five taps and one name.</summary>
    public static async Task MeetEnemy(GameDriver game)
    {
        foreach (var tap in (string[])["Start", "Play as a guest", "GuestStart", "Next"])
            await game.Tap(tap);
        await game.WaitFor("Name");
        await game.Type("Olga");
        await game.Tap("OK");
        await Arrive(game);
    }

    /// <summary>The same for somebody who has been there before.</summary>
    public static async Task Return(GameDriver game)
    {
        await game.Tap("Start");
        await Arrive(game);
    }

    /// <summary>The dungeon is uncovered when party and enemy stand in it.</summary>
    static Task Arrive(GameDriver game) => game.WaitFor("Master");

    /// <summary>He strikes until the first boss comes, and rests to read about him.</summary>
    static async Task LearnToFight(GameDriver game)
    {
        while (!await game.Shows("Boss") && !await game.Shows(Lesson))
            await Try("Fight");
        await game.WaitFor(Lesson, TimeSpan.FromMinutes(1)); // if the first boss has fallen already, the next one does
        while (await game.Shows(Lesson))
            await Try("On");
        // Whoever closes the game before that is noted would have to read it again.
        await game.Tap("Fight");
        await game.WaitFor("Master");

        async Task Try(string what)
        {
            try
            {
                await game.Tap(what, limit: Blow);
            }
            catch (InvalidOperationException)
            {
                // A page has come in between, or gone.
            }
        }
    }
}
