namespace OSTREL.InGame;

/// <summary>The window tells the run that the player leaves, or that the machine has slept.</summary>
public sealed class InGameApplication : IDisposable
{
    readonly Emitter<Unit> updateDungeon = new();
    readonly Emitter<Unit> reEnter = new();
    readonly IDisposable listening;

    public InGameApplication() => listening = Disposable.Batch(
        GameContext.Current.GetOrAdd<Closing>().Before(OnAppQuit),
        GameContext.Current.GetOrAdd<Waking>().OnWoken.Listen(OnAppWoken));

    /// <summary>The run must be reported now: there may be no later.</summary>
    public Listenable<Unit> UpdateDungeonEvent => updateDungeon;

    /// <summary>The world has gone on without the run, which must be entered anew.</summary>
    public Listenable<Unit> ReEnterEvent => reEnter;

    /// <summary>There is no run to report: not yet, or none that counts any more.</summary>
    public bool IsUpdateDungeonLocked { get; set; } = true;

    /// <summary>The last report that the event has led to.</summary>
    public Task Report { get; set; } = Task.CompletedTask;

    /// <summary>The window waits for the result before it closes.</summary>
    public Task OnAppQuit()
    {
        if (!IsUpdateDungeonLocked)
            updateDungeon.Emit();
        return Report;
    }

    /// <summary>
    /// The scene begins again with what the server knows. What the game knows is worth nothing any more.
    /// </summary>
    public void EnterAnew()
    {
        IsUpdateDungeonLocked = true;
        reEnter.Emit();
    }

    public void Dispose() => listening.Dispose();

    /// <summary>A report now would say that the player was here all the time, and cost him what he is owed.</summary>
    void OnAppWoken()
    {
        if (!IsUpdateDungeonLocked)
            EnterAnew();
    }
}
