using OSTREL.Common;

namespace Tests;

public sealed class DealtDamageTests : IDisposable
{
    readonly ViewThread thread = new();
    readonly Assets assets = new(TestContext.Content);
    readonly Screen screen;

    public DealtDamageTests() => screen = new(assets);

    public void Dispose()
    {
        screen.Dispose();
        assets.Dispose();
        thread.Dispose();
    }

    /// <summary>Whoever gets up again makes the party no stronger than it was.</summary>
    [Theory]
    [InlineData(100, "", 390, "", true)]
    [InlineData(100, "", 110, "", false)]
    [InlineData(100, "1 down", 390, "", false)]
    [InlineData(0, "", 390, "", false)] // the first look
    public void A_leap_is_told_for_a_moment(double before, string down, double after, string stillDown, bool isTold)
    {
        var view = new DealtDamageUI("Party", "damage") { Praise = times => $"×{times:0.#}" };
        screen.Content = view;
        screen.Step(0);
        view.Show(new(before, down));
        view.Expect();
        view.Show(new(after / 10, stillDown)); // somebody is on his way
        view.Show(new(after, stillDown));
        screen.Step(0.3f);
        screen.Step(0.3f);
        Assert.Equal(isTold, screen.Shows("×3.9"));
        Assert.False(isTold && screen.Shows("Party"));
        screen.Step(3);
        Assert.True(screen.Shows("Party"));
    }
}
