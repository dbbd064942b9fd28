namespace Testing;

/// <summary>Plays the real program as somebody who wants to play, and never hesitates.</summary>
static class Newcomer
{
    /// <summary>The game takes a second click that comes sooner for a mistake of the finger.</summary>
    static readonly TimeSpan BetweenTaps = TimeSpan.FromSeconds(0.12);

    /// <summary>A second page that is opened sooner counts as such a mistake too.</summary>
    static readonly TimeSpan AfterReading = TimeSpan.FromSeconds(0.6);

    public static async Task Begin(GameDriver game)
    {
        await MeetEnemy(game);
        await LearnToFight(game);
    }

    /// <summary>From the title to the first enemy, in five taps and one name.</summary>
    public static async Task MeetEnemy(GameDriver game)
    {
        string[] taps = ["Start", "Play as a guest", "GuestStart", "Next"];
        foreach (var tap in taps)
        {
            await game.Tap(tap);
            await Task.Delay(tap == "Read" ? AfterReading : BetweenTaps);
        }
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

    /// <summary>He strikes until the first boss comes, and reads about him.</summary>
    static async Task LearnToFight(GameDriver game)
    {
        while (!await game.Shows("Next"))
            try
            {
                await game.Tap("Fight", limit: AfterReading);
                await Task.Delay(BetweenTaps);
            }
            catch (InvalidOperationException)
            {
                // The page has come in between, and lies over the fight.
            }
        for (var page = 0; page < 3; page++)
        {
            await Task.Delay(AfterReading);
            await game.Tap("On");
        }
        await game.WaitFor("Master");
    }
}
