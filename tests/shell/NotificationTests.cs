using Loomwork;
using Tmds.DBus.Protocol;
using static OSTREL.Common.LocalPushNotification;

namespace Tests;

public sealed class NotificationTests
{
    [Fact]
    public void Reminders_come_when_they_are_due_in_the_window_and_on_the_desktop()
    {
        var frames = new Frames();
        using var assets = new Assets(TestContext.Content);
        using var screen = new Screen(assets);
        var clock = new ServerClock(() => frames.RealTime);
        var desktop = new Desktop();
        GameContext.Current = TestContext.Create();
        GameContext.Current.Set(screen);
        GameContext.Current.Set<TimeProvider>(clock);
        GameContext.Current.Set<DesktopNotifier>(desktop);
        clock.Set(DateTimeOffset.UnixEpoch);

        frames.Forget(() =>
        {
            foreach (var channel in Enum.GetValues<NortificationChannelId>())
                AddSchedule($"Title {(int)channel}", "Text", badgeCount: 1, elapsedTime: 10 * (int)channel, channel);
            return Task.CompletedTask;
        });
        Play(1);
        Assert.Equal(["Title 0"], desktop.Shown);
        Assert.True(screen.Shows("Title 0"));
        Play(8);
        Assert.False(screen.Shows("Title 0"));

        clock.Set(DateTimeOffset.UnixEpoch.AddSeconds(20)); // the machine has slept
        Play(1);
        Assert.Equal(["Title 1"], screen.Texts().Where(text => text.StartsWith("Title")));
        Play(5);
        Assert.Equal(["Title 2"], screen.Texts().Where(text => text.StartsWith("Title")));
        AllClear();
        Play(20);
        Assert.Equal(3, desktop.Shown.Count);

        void Play(float seconds)
        {
            for (var left = seconds * 30; left > 0; left--)
            {
                frames.Step();
                screen.Step(Frames.StepSeconds);
            }
        }
    }

    /// <summary>Most test machines have no desktop: the game must not mind.</summary>
    [Fact]
    public async Task The_desktops_own_service_gets_the_words_and_may_be_missing()
    {
        Assert.False(await DesktopNotifier.TrySend("unix:path=/nowhere", "Title", "Text"));
        if (DBusAddress.Session is not { Length: > 0 } address)
            return;
        var service = new Service();
        using var bus = new DBusConnection(address);
        await bus.ConnectAsync();
        bus.AddMethodHandler(service);
        if (!await bus.TryRequestNameAsync("org.freedesktop.Notifications", RequestNameOptions.None))
            return; // somebody's real desktop
        Assert.True(await DesktopNotifier.TrySend(address, "Title", "Text"));
        Assert.Equal(["Title", "Text"], service.Heard);
    }

    [Fact]
    public async Task What_is_not_due_when_the_game_closes_goes_to_the_session_and_comes_back_at_the_next_start()
    {
        var session = new Session();
        GameContext.Current = TestContext.Create();
        GameContext.Current.Set<SessionReminders>(session);
        GameContext.Current.Set<DesktopNotifier>(new Desktop());
        var frames = new Frames();
        frames.Forget(() =>
        {
            AddSchedule(
                "Forgotten", "Text", badgeCount: 1, elapsedTime: 60, NortificationChannelId.ITEMBOX_NOTIFICATION);
            TakeBack();
            AddSchedule("Due", "Text", badgeCount: 1, elapsedTime: 0, NortificationChannelId.ITEMBOX_NOTIFICATION);
            AddSchedule(
                "Later", "Text", badgeCount: 1, elapsedTime: 60, NortificationChannelId.MP_RESTORED_NOTIFICATION);
            return Task.CompletedTask;
        });
        frames.Step();
        frames.Step();
        await GameContext.Current.GetOrAdd<Closing>().Finish();
        Assert.Equal(["taken back", "Later"], session.Told);
    }

    sealed class Session : SessionReminders
    {
        public List<string> Told { get; } = [];

        public override Task Keep(string title, string message, TimeSpan wait, NortificationChannelId channel)
        {
            Told.Add(title);
            return Task.CompletedTask;
        }

        public override Task TakeBack()
        {
            Told.Add("taken back");
            return Task.CompletedTask;
        }
    }

    sealed class Service : IPathMethodHandler
    {
        public string[] Heard { get; private set; } = [];
        public string Path => "/org/freedesktop/Notifications";
        public bool HandlesChildPaths => false;

        public ValueTask HandleMethodAsync(MethodContext context)
        {
            var words = context.Request.GetBodyReader();
            words.ReadString();
            words.ReadUInt32();
            words.ReadString();
            Heard = [words.ReadString(), words.ReadString()];
            using var reply = context.CreateReplyWriter("u");
            reply.WriteUInt32(1);
            context.Reply(reply.CreateMessage());
            return ValueTask.CompletedTask;
        }
    }

    internal sealed class Desktop : DesktopNotifier
    {
        public List<string> Shown { get; } = [];

        public override void Show(string title, string message, NortificationChannelId channel) => Shown.Add(title);
    }
}
