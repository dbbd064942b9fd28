using Loomwork;
using OSTREL.Common;
using OSTREL.Shared;

namespace OSTREL.InGame;

/// <summary>What the window tells the run: the player leaves, or the machine sleeps.</summary>
public sealed class InGameApplication : IDisposable
{
    const int DefaultVolume = 10;

    readonly Emitter<Unit> updateDungeon = new();
    readonly IDisposable closing;

    public InGameApplication() => closing = GameContext.Current.GetOrAdd<Closing>().Before(OnAppQuit);

    /// <summary>The run must be reported now: there may be no later.</summary>
    public Listenable<Unit> UpdateDungeonEvent => updateDungeon;

    /// <summary>There is no run to report: not yet, or none that counts any more.</summary>
    public bool IsUpdateDungeonLocked { get; set; } = true;

    /// <summary>The last report that the event has led to.</summary>
    public Task Report { get; set; } = Task.CompletedTask;

    public void OnAppPause()
    {
        SE.VolumeSet(0);
        Bgm.VolumeSet(0);
        Save();
    }

    public void OnAppResume()
    {
        Bgm.VolumeSet(Preferences.GetInt(InGameContents.BGM_VOLUME_KEY, DefaultVolume));
        SE.VolumeSet(Preferences.GetInt(InGameContents.SE_VOLUME_KEY, DefaultVolume));
    }

    /// <summary>The window waits for the result before it closes.</summary>
    public Task OnAppQuit()
    {
        Save();
        return Report;
    }

    public void Dispose() => closing.Dispose();

    void Save()
    {
        if (!IsUpdateDungeonLocked)
            updateDungeon.Emit();
    }
}
