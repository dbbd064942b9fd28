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
        await GoOn(game);
    }

    public static async Task Return(GameDriver game)
    {
        await FindEnemy(game);
        await GoOn(game);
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
    public static async Task FindEnemy(GameDriver game)
    {
        await game.Tap("Start");
        await Arrive(game);
    }

    /// <summary>
    /// The dungeon is uncovered when party and enemy stand in it. Until his first blow a picture greets him there.
    /// </summary>
    static Task Arrive(GameDriver game) => game.WaitFor("On");

    /// <summary>Past the picture that greets him in the dungeon until his first blow.</summary>
    public static async Task GoOn(GameDriver game)
    {
        await game.Tap("On");
        await game.WaitFor("Master");
    }
}
