namespace OSTREL.DEBUG;

/// <summary>Lets the server change the guild. The game hears of it by beginning anew.</summary>
static class ServerChange
{
    public static void Make(Func<CancellationToken, Task<ApiResult>> change) => Ask(change, (object _) => EnterAnew());

    /// <summary>Whoever is refused hears it from the game itself.</summary>
    public static void Ask<T>(Func<CancellationToken, Task<ApiResult>> question, Action<T> go) =>
        Frames.Current.Forget(async () =>
        {
            ApiResult answer;
            using (ApiMask.On())
                answer = await question(default);
            if (answer is { IsSuccessful: true, Response: T reply })
                go(reply);
        });

    /// <summary>What the game knows is old.</summary>
    public static void EnterAnew()
    {
        DebugConsole.Hide();
        if (DebugRunner.IsHere)
            DebugRunner.EnterAnew();
        else
            _ = SceneLoader.ReloadScene(needsFade: true);
    }
}
