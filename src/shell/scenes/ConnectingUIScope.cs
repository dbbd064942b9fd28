namespace OSTREL.Common;

/// <summary>Shows that the game waits for the server until the last of these is disposed.</summary>
public sealed class ConnectingUIScope : IDisposable
{
    readonly IDisposable end = Disposable.Create(() =>
    {
        if (--ScreenManager.Now.ConnectingScopes == 0)
            ScreenManager.ConnectingPanelClose();
    });

    ConnectingUIScope()
    {
        ScreenManager.Now.ConnectingScopes++;
        ScreenManager.ConnectingPanelOpen();
    }

    public static ConnectingUIScope Create() => new();

    public void Dispose() => end.Dispose();
}
