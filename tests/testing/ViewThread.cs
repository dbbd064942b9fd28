using Loomwork;

namespace Testing;

/// <summary>Lets a test play the game's thread, for views that wait for frames. Take it with <c>using</c>.</summary>
sealed class ViewThread : IDisposable
{
    readonly SynchronizationContext? outside = SynchronizationContext.Current;

    public ViewThread()
    {
        GameContext.Current = TestContext.Create();
        MasterContent.Load();
        SynchronizationContext.SetSynchronizationContext(new Frames());
    }

    public void Dispose() => SynchronizationContext.SetSynchronizationContext(outside);
}
