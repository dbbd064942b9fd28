using Loomwork;
using OSTREL.Localization;

namespace Tests;

/// <summary>A game that is nothing but its way to the server, which the test plays.</summary>
sealed class ApiStage : IDisposable
{
    readonly SynchronizationContext? outside = SynchronizationContext.Current;

    public ApiStage()
    {
        GameContext.Current = new(new Texts(), new WebRequest(new HttpMessageInvoker(Server)));
        GameContext.Current.Set<TimeProvider>(new ServerClock(() => Frames.RealTime));
        SynchronizationContext.SetSynchronizationContext(Frames);
        ApiList.OnErrorEvent.Listen(Messages.Add);
    }

    public Frames Frames { get; } = new();
    public FakeServer Server { get; } = new();
    public List<(ApiList.ErrorHandleData Message, string Command)> Messages { get; } = [];

    /// <summary>The paths of the requests that have arrived.</summary>
    public IEnumerable<string> Waiting => Server.Calls.Select(call => call.Path);

    public void Answer(int status, string json, params (string, string)[] headers)
    {
        Server.Answer(status, json, headers);
        Frames.Step();
        Frames.Step();
    }

    public static ApiResult Ended(Task<ApiResult> call)
    {
        Assert.True(call.IsCompleted);
        return call.GetAwaiter().GetResult();
    }

    public void Dispose() => SynchronizationContext.SetSynchronizationContext(outside);
}
