using Loomwork;
using OSTREL.Title;

namespace Tests;

public sealed class GateTests : IDisposable
{
    readonly SynchronizationContext? outside = SynchronizationContext.Current;

    public void Dispose() => SynchronizationContext.SetSynchronizationContext(outside);

    /// <summary>He breathes so far behind the others that in the first second he has not begun yet.</summary>
    [Fact]
    public void Whoever_stands_far_left_is_there_from_the_first_frame_on()
    {
        GameContext.Current = TestContext.Create();
        SynchronizationContext.SetSynchronizationContext(new Frames());
        using var assets = new Assets(TestContext.Content);
        using var screen = new Screen(assets) { Content = new GateGuest(1, GatePlace.Left) };
        screen.Step(0.02f);
        screen.Content = null; // while he is still being painted
    }
}
