using Loomwork;

namespace Tests;

public sealed class FramesTests
{
    readonly Frames frames = new();
    readonly List<string> log = [];

    [Fact]
    public void Waits_of_a_phase_resume_in_the_order_in_which_they_began()
    {
        frames.Forget(() => Repeat("first", Phase.PreUpdate));
        frames.Forget(() => Repeat("early", Phase.EarlyUpdate));
        frames.Forget(async () =>
        {
            await frames.Next(Phase.EarlyUpdate);
            await frames.Next(Phase.PreUpdate);
            log.Add("same frame");
            await frames.NextFrame(Phase.LastPreUpdate);
            log.Add("next frame");
        });

        frames.Step();
        Assert.Equal(["early", "first", "same frame"], log);
        log.Clear();
        frames.Step();
        Assert.Equal(["early", "first", "next frame"], log);
    }

    [Fact]
    public void Delays_follow_their_own_clock_and_conditions_are_asked_once_a_frame()
    {
        var asked = 0;
        frames.TimeScale = 0.5f;
        frames.Forget(() => Wait("game", frames.Delay(TimeSpan.FromSeconds(1))));
        frames.Forget(() => Wait("real", frames.RealDelay(TimeSpan.FromSeconds(1))));
        frames.Forget(() => Wait("condition", frames.WaitUntil(() => ++asked == 45)));

        var finished = new List<string>();
        for (var i = 1; i <= 60; i++)
        {
            frames.Step();
            finished.AddRange(log.Select(name => $"{name} {i}"));
            log.Clear();
        }

        Assert.Equal(["real 30", "condition 45", "game 60"], finished);
    }

    [Fact]
    public void A_cancelled_wait_ends_and_nobody_complains()
    {
        using var cancel = new CancellationTokenSource();
        frames.Unobserved += exception => log.Add(exception.Message);
        frames.Forget(async () =>
        {
            using var end = Disposable.Create(() => log.Add("given back"));
            await frames.Delay(TimeSpan.FromDays(1), cancel.Token);
        });
        frames.Step();
        cancel.Cancel();
        frames.Step();

        Assert.Equal(["given back"], log);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Work_of_other_threads_comes_back_in_a_phase_or_between_two_frames(bool isBetween)
    {
        var other = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        frames.Forget(async () =>
        {
            await other.Task;
            log.Add($"{Environment.CurrentManagedThreadId}");
        });

        await Task.Run(other.SetResult);
        Assert.Empty(log);
        if (isBetween)
            frames.CatchUp();
        else
            frames.Step();

        Assert.Equal([$"{Environment.CurrentManagedThreadId}"], log);
    }

    [Fact]
    public void A_failure_that_nobody_awaits_is_reported_and_the_frame_goes_on()
    {
        frames.Unobserved += exception => log.Add(exception.Message);
        frames.Forget(() => Wait("condition", frames.WaitUntil(() => throw new("broken condition"))));
        frames.Forget(() => throw new("broken task"));
        frames.Post(_ => throw new("broken work"), null);
        frames.Forget(() => Wait("others", frames.WaitUntil(() => true)));
        frames.Step();

        Assert.Equal(["broken task", "broken work", "broken condition", "others"], log);
    }

    async Task Repeat(string name, Phase phase)
    {
        while (true)
        {
            await frames.Next(phase);
            log.Add(name);
        }
    }

    async Task Wait(string name, Task wait)
    {
        await wait;
        log.Add(name);
    }
}
