namespace Testing;

/// <summary>Plays the real program as somebody who wants to play, and never hesitates.</summary>
static class Newcomer
{
    /// <summary>The game takes a second click that comes sooner for a mistake of the finger.</summary>
    static readonly TimeSpan BetweenTaps = TimeSpan.FromSeconds(0.12);

    /// <summary>From the title to the first enemy, in ten taps and one name.</summary>
    public static async Task Begin(GameDriver game)
    {
        string[] taps = ["Start", "Play as a guest", "Read", "I agree", "Read", "I agree", "GuestStart", "Next"];
        foreach (var tap in taps)
        {
            await game.Tap(tap);
            await Task.Delay(BetweenTaps);
        }
        await game.WaitFor("Name");
        await game.Type("Olga");
        await game.Tap("OK");
        await Arrive(game);
    }

    public static async Task Return(GameDriver game)
    {
        await game.Tap("Start");
        await Arrive(game);
    }

    /// <summary>The dungeon is uncovered when party and enemy stand in it.</summary>
    static async Task Arrive(GameDriver game)
    {
        // A picture greets him until he has struck his first blow.
        await game.Tap("On");
        await game.WaitFor("Master");
    }
}
