using Loomwork;
using OSTREL.Common;
using OSTREL.Shared;

namespace Tests;

public sealed class PopupTests : IDisposable
{
    readonly record struct PaidMessage(string What) : IMessage;
    readonly record struct AskMessage(string What) : IMessage;

    readonly SynchronizationContext? outside = SynchronizationContext.Current;
    readonly Frames frames = new();
    readonly Assets assets = new(Path.Combine(AppContext.BaseDirectory, "content"));
    readonly Screen screen;
    readonly PopUpUI ui;
    readonly List<string> paid = [];
    readonly Emitter<string> ask = new();

    public PopupTests()
    {
        screen = new(assets);
        ui = new(screen);
        GameContext.Current = new(screen);
        var updater = Updater.Batch(
            new PopupRunner(ui).GetUpdater(),
            Updater.Init(_ => Dispatch.OnEvent((Listenable<string>)ask, (what, _) => new AskMessage(what))),
            Updater.CaseOf<AskMessage>((world, message) =>
            {
                PopupRunner.OpenMessagePopup(
                    world, "Buy", message.What, "Yes " + message.What, "No " + message.What, isClose: true,
                    Dispatch.Just(_ => new PaidMessage(message.What)));
                return Command.None;
            }),
            Updater.CaseOf<PaidMessage>((_, message) =>
            {
                paid.Add(message.What);
                return Command.None;
            }));
        SynchronizationContext.SetSynchronizationContext(frames);
        frames.Forget(() => GameLoop.Run(updater, default));
        Step(3);
    }

    [Fact]
    public void Three_popups_close_by_button_background_and_escape_and_only_yes_pays()
    {
        foreach (var what in new[] { "a", "b", "c", "d" })
        {
            ask.Emit(what);
            Step(20);
        }

        screen.PressKey(Key.Escape);
        Step(20);
        screen.Point(new(20, 20), isNowDown: true);
        screen.Point(new(20, 20), isNowDown: false);
        Step(20);
        Assert.Single(screen.Windows, window => window.Find("Yes b"));
        screen.Tap("Yes b");
        Assert.Empty(paid); // not before the window has gone
        Step(20);
        screen.Tap("No a");
        Step(20);

        Assert.Equal(["b"], paid);
        Assert.Empty(screen.Windows);
    }

    [Fact]
    public void A_closing_popup_takes_no_second_answer()
    {
        ask.Emit("a");
        Step(20);
        var yes = screen.Find("Yes a")!;
        var place = yes.ToCanvas(new(40, 40));

        screen.Tap("No a");
        screen.Point(place, isNowDown: true);
        screen.Point(place, isNowDown: false);
        Step(20);

        Assert.Empty(paid);
    }

    public void Dispose()
    {
        SynchronizationContext.SetSynchronizationContext(outside);
        ui.Dispose();
        screen.Dispose();
        assets.Dispose();
    }

    void Step(int count)
    {
        for (; count > 0; count--)
        {
            frames.Step();
            screen.Step(1 / 30f);
        }
    }
}

static class WindowSearch
{
    public static bool Find(this Window window, string text) =>
        window.All().Any(node => node is Label label && label.Text == text);
}
