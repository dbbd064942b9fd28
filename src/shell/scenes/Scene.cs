using Microsoft.Extensions.DependencyInjection;

namespace OSTREL.Common;

/// <summary>A loaded scene: the root of its views, and the services that live as long as it does.</summary>
public sealed class Scene : Overlay
{
    readonly CancellationTokenSource ending = new();
    readonly ServiceProvider services;

    internal Scene(SceneDefinition definition)
    {
        Name = definition.Name;
        var collection = new ServiceCollection();
        collection.AddSingleton(this);
        collection.AddSingleton(GameContext.Current.Get<Screen>());
        collection.AddSingleton(Frames.Current);
        definition.Configure(collection);
        services = collection.BuildServiceProvider();
    }

    /// <summary>Shows a view until its loop ends, which names the next scene.</summary>
    public async Task Show<T>(Node view, Func<CancellationToken, Task<T>> run, CancellationToken cancel)
    {
        Add(view);
        ApiList.ForgetListeners(); // the scene before may have been replaced in the middle, and still ask
        var next = await run(cancel);
        ApiList.ForgetListeners(); // what is still refused must not close the way to the server for the next scene
        await SceneLoader.WaitForLoading(cancel);
        await SceneLoader.LoadScene($"{next}");
    }

    /// <summary>Ends without an error when the scene is unloaded before its presenter is done.</summary>
    internal async Task Play()
    {
        try
        {
            await services.GetRequiredService<IPresenter>().StartAsync(ending.Token);
        }
        catch (OperationCanceledException) when (ending.IsCancellationRequested)
        {
        }
    }

    internal async Task End()
    {
        try
        {
            ending.Cancel();
            // The scene's loops notice that at the start of the next frame. Their views are there until then.
            await Frames.Current.NextFrame(Phase.Update);
            await services.DisposeAsync();
        }
        catch (Exception fault)
        {
            // The scene is over all the same, and the next one waits for its place.
            Log.Error($"The scene {Name} did not end well. {fault}");
        }
        Parent?.Remove(this);
    }
}
