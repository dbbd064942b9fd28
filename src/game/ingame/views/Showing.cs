namespace OSTREL.InGame;

public static class Showing
{
    /// <summary>Waits for a picture or goes on without it: no fight depends on what can be seen of it.</summary>
    public static async Task OrWithout(this Task showing)
    {
        try
        {
            await showing;
        }
        catch (Exception fault) when (fault is not OperationCanceledException)
        {
            Log.Error($"Something cannot be shown. {fault}");
        }
    }

    /// <summary>The same for a picture that fails before it has begun.</summary>
    public static Task OrWithout(Func<Task> show)
    {
        async Task Begin() => await show();
        return Begin().OrWithout();
    }
}
