using Loomwork;

namespace Tests;

/// <summary>A loop without views. The test steps it and reads what it wrote down.</summary>
public sealed class LoopStage : IDisposable
{
    readonly SynchronizationContext? outside = SynchronizationContext.Current;
    readonly CancellationTokenSource closing = new();

    public LoopStage(params Updater[] updaters)
    {
        SynchronizationContext.SetSynchronizationContext(Frames);
        Frames.Unobserved += exception => Log.Add($"unobserved {exception.Message}");
        Loop = GameLoop.Run(Updater.Batch(updaters), closing.Token);
    }

    public Frames Frames { get; } = new();
    public List<string> Log { get; } = [];
    public Task<ReadOnlyWorld> Loop { get; }

    /// <summary>What is written down during a frame stands behind its number.</summary>
    public string Play(int frames)
    {
        var story = new List<string>();
        for (var frame = 1; frame <= frames; frame++)
        {
            Log.Clear();
            Frames.Step();
            if (Log.Count > 0)
                story.Add($"{frame}: {string.Join(", ", Log)}");
        }
        return string.Join("; ", story);
    }

    public void Cancel() => closing.Cancel();

    public void Dispose()
    {
        closing.Cancel();
        SynchronizationContext.SetSynchronizationContext(outside);
    }
}

public record struct CountState(int Count) : IState;
public record struct MarkState(int Mark) : IState;
public readonly record struct TextMessage(string Text) : IMessage;
public readonly record struct EndMessage(EntityId Entity) : IMessage;
