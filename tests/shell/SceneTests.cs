using Loomwork;
using Microsoft.Extensions.DependencyInjection;

namespace Tests;

public sealed class SceneTests : IDisposable
{
    readonly SynchronizationContext? outside = SynchronizationContext.Current;
    readonly Assets assets = new(TestContext.Content);
    readonly Frames frames = new();
    readonly Screen screen;
    readonly List<string> log = [];

    public SceneTests() => screen = new(assets);

    void Start()
    {
        GameContext.Current = TestContext.Create();
        GameContext.Current.Set(screen);
        GameContext.Current.Set(new SceneList(
        [
            new Place("Boot", log, _ => { }), new Place("Title", log, _ => { }),
            new Place("Broken", log, _ => throw new("broken")),
        ]));
        SynchronizationContext.SetSynchronizationContext(frames);
        frames.Unobserved += exception => log.Add($"unobserved {exception.Message}");
        SceneLoader.LoadSceneAdditive("Boot");
        Play(1);
        Assert.Equal(["Boot starts"], log);
        log.Clear();
    }

    public void Dispose()
    {
        SynchronizationContext.SetSynchronizationContext(outside);
        screen.Dispose();
        assets.Dispose();
    }

    void Play(double seconds)
    {
        for (var i = 0; i < seconds * 30; i++)
        {
            frames.Step();
            screen.Step(Frames.StepSeconds);
        }
    }

    [Fact]
    public void A_scene_gives_way_to_the_next_behind_a_curtain()
    {
        Start();
        var load = SceneLoader.LoadScene("Title");
        Assert.True(SceneLoader.LoadScene("Broken").IsCompleted); // dropped
        Play(0.3);
        Assert.Empty(log);
        Assert.Throws<InvalidOperationException>(() => screen.Tap("Boot"));
        Play(0.4);
        Assert.Equal(["Title starts", "Boot ends"], log);
        Play(0.6);

        Assert.True(load.IsCompletedSuccessfully);
        Assert.False(SceneLoader.IsLoading);
        screen.Tap("Title");

        SceneLoader.ReloadScene(needsFade: false);
        Play(0.2);
        SceneLoader.LoadPreviousScene();
        Play(1.2);
        Assert.Equal(
            ["Title starts", "Boot ends", "Title starts", "Title ends", "Boot starts", "Title ends"], log);
    }

    [Fact]
    public void A_failed_scene_says_so_and_leads_back_to_the_start()
    {
        Start();
        SceneLoader.LoadScene("Broken");
        ScreenManager.SetFadePanel(true);
        ApiMask.On();
        Play(2);
        screen.Tap("OK");
        log.Clear();
        Play(2);

        Assert.Equal(["Boot starts", "Broken ends"], log);
        screen.Tap("Boot");
    }

    /// <summary>The wallet leads back to the start while the town below it still asks.</summary>
    [Fact]
    public void What_a_scene_has_asked_is_nothing_to_the_one_that_takes_its_place()
    {
        Start();
        var server = new FakeServer();
        GameContext.Current.Set(new WebRequest(new HttpMessageInvoker(server)));
        GameContext.Current.Set(new SceneList([new Place("Town", log, Ask), new Place("Title", log, Ask)]));
        foreach (var place in new[] { "Town", "Title" })
        {
            SceneLoader.LoadScene(place);
            Play(1.2);
        }
        log.Clear();
        foreach (var _ in server.Calls.ToList())
        {
            server.Answer(401, """{"error_code":"9001"}""");
            Play(0.1);
            log.Add("answered");
        }
        Assert.Equal(["answered", "Title is told", "answered"], log);

        void Ask(Scene scene) => frames.Forget(() => scene.Show(new Overlay(), async cancel =>
        {
            ApiList.OnErrorEvent.Listen(_ => log.Add($"{scene.Name} is told"));
            await ApiList.GetUser(cancel);
            await frames.Delay(TimeSpan.FromDays(1), cancel);
            return "";
        }, default));
    }

    [Fact]
    public void Only_a_curtain_that_stays_closed_for_long_shows_a_picture()
    {
        Start();
        ScreenManager.LongWait = () => new Label("The gate", TextStyle.Body);
        foreach (var (seconds, isSeen) in new[] { (0.3, false), (1, true) })
        {
            _ = ScreenManager.FadePanelOpen();
            Play(seconds);
            Assert.Equal(isSeen, screen.Shows("The gate"));
            _ = ScreenManager.FadePanelClose();
            Play(0.5);
            Assert.False(screen.Shows("The gate"));
        }
    }

    [Fact]
    public void The_input_mask_also_covers_a_window_that_came_after_it()
    {
        Start();
        using var first = ApiMask.On();
        var button = new Button("Pay twice") { OnClick = () => { } };
        screen.Open(new Window { Body = [button] });
        Play(0.5);
        screen.Tap("Pay twice");
        using (ApiMask.On())
        {
            Play(0.1);
            Assert.Throws<InvalidOperationException>(() => screen.Tap("Pay twice"));
        }
        screen.Tap("Pay twice");
    }

    [Fact]
    public void A_scene_that_is_not_there_leaves_the_old_one_usable()
    {
        Start();
        frames.Forget(() => SceneLoader.LoadScene("Nowhere"));
        Play(2);
        Assert.Equal(["unobserved No scene is called Nowhere, only Boot, Broken, Title."], log);
        screen.Tap("Boot");
    }

    [Fact]
    public void The_last_scope_lifts_the_curtain()
    {
        Start();
        var scopes = new List<FadeUIScope>();
        void Cover() => frames.Forget(async () => scopes.Add(await FadeUIScope.Create()));

        Cover();
        Play(0.5);
        Cover();
        using (ConnectingUIScope.Create())
            scopes[0].Dispose();
        scopes[0].Dispose();
        Play(1);
        Assert.False(ScreenManager.IsLoaded());

        scopes[1].Dispose();
        Play(0.2);
        Cover(); // while it still opens
        Play(0.3);
        Assert.Throws<InvalidOperationException>(() => screen.Tap("Boot"));
        Play(0.2);

        scopes[2].Dispose();
        Play(1);
        Assert.True(ScreenManager.IsLoaded());
        screen.Tap("Boot");
    }

    sealed class Place(string name, List<string> log, Action<Scene> play) : SceneDefinition(name)
    {
        public override void Configure(IServiceCollection services) =>
            services.AddSingleton<IPresenter>(all => new Presenter(all.GetRequiredService<Scene>(), log, play));
    }

    sealed class Presenter(Scene scene, List<string> log, Action<Scene> play) : IPresenter, IDisposable
    {
        public async Task StartAsync(CancellationToken cancel)
        {
            log.Add($"{scene.Name} starts");
            scene.Add(new Button(scene.Name) { Self = Align.Center, OnClick = () => { } });
            play(scene);
            await Frames.Current.Delay(TimeSpan.FromDays(1), cancel);
        }

        public void Dispose() => log.Add($"{scene.Name} ends");
    }
}
