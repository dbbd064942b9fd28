namespace OSTREL.Common;

/// <summary>Keeps the screen black until the last of these is disposed.</summary>
public sealed class FadeUIScope : IDisposable
{
    readonly IDisposable end = Disposable.Create(() =>
    {
        if (--ScreenManager.Now.FadeScopes == 0)
            Frames.Current.Forget(ScreenManager.FadePanelClose);
    });

    FadeUIScope() => ScreenManager.Now.FadeScopes++;

    /// <summary><c>using var fade = await FadeUIScope.Create();</c></summary>
    public static async Task<FadeUIScope> Create()
    {
        var scope = new FadeUIScope();
        await ScreenManager.FadePanelOpen();
        return scope;
    }

    public void Dispose() => end.Dispose();
}
