namespace OSTREL.Common;

/// <summary>
/// Keeps the player from pressing anything while the server answers. One switch for all, not a count: the first Off
/// ends it.
/// </summary>
public static class ApiMask
{
    sealed class State
    {
        public IDisposable? Cover;
    }

    static State Now => GameContext.Current.GetOrAdd<State>();

    /// <summary>Disposing the result switches it off: <c>using (ApiMask.On()) await answer;</c></summary>
    public static IDisposable On()
    {
        Now.Cover = GameContext.Current.Find<Screen>()?.Block(Now.Cover);
        return Disposable.Create(Off);
    }

    public static void Off()
    {
        Now.Cover?.Dispose();
        Now.Cover = null;
    }
}
