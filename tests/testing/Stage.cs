using System.Runtime.ExceptionServices;
using Loomwork;
using OSTREL.Api;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace Testing;

/// <summary>Something that plays without a window, so that a picture can be taken of it.</summary>
public interface IPlayed : IDisposable
{
    Screen Screen { get; }
    void Step(int count = 1);
}

/// <summary>One feature alone, without a window: the test steps the frames and plays the server.</summary>
public abstract class Stage : IPlayed
{
    readonly SynchronizationContext? outside = SynchronizationContext.Current;
    readonly CancellationTokenSource closing = new();
    readonly Assets assets = new(Path.Combine(AppContext.BaseDirectory, "content"));
    readonly Frames frames = new();
    readonly Task loop;
    Exception? failure;

    protected Stage(Func<Node, Updater> open, float height = 2560)
    {
        var panel = new Panel { Margin = (0, 96, 0, 0), Padding = (32, 40), Gap = 24 };
        Screen = new(assets, size: new(1440, height)) { HasMotion = false, Content = panel };
        GameContext.Current = TestContext.Create();
        GameContext.Current.Set(Screen);
        MasterContent.Load();
        GameContext.Current.Set(new WebRequest(new HttpMessageInvoker(Server)));
        SynchronizationContext.SetSynchronizationContext(frames);
        frames.Unobserved += exception => failure ??= exception;
        loop = GameLoop.Run(open(panel), closing.Token);
    }

    public Screen Screen { get; }
    public FakeServer Server { get; } = new();

    public void Step(int count = 1)
    {
        for (; count > 0; count--)
        {
            frames.Step();
            Screen.Step(1 / 30f);
        }
        if (failure is not null)
            ExceptionDispatchInfo.Throw(failure);
        if (loop.IsFaulted)
            loop.GetAwaiter().GetResult();
    }

    public void SavePicture(string path)
    {
        using var picture = Screen.Picture(Skin.Deep, scale: 0.5f);
        using var file = File.Create(path);
        picture.Encode(file, SKEncodedImageFormat.Png, quality: 100);
    }

    public void Dispose()
    {
        closing.Cancel();
        SynchronizationContext.SetSynchronizationContext(outside);
        Screen.Dispose();
        assets.Dispose();
    }
}
