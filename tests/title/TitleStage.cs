using Loomwork;
using Microsoft.Extensions.DependencyInjection;
using OSTREL.Localization;
using OSTREL.Story;
using OSTREL.Title;

namespace Tests;

/// <summary>
/// The program from its first scene to the door of the dungeon, without a window: the real scenes and the real server,
/// frames that the test steps, and a line between them that it can cut.
/// </summary>
sealed class TitleStage : ScreenStage<TitleStage>, IPlayed
{
    readonly SynchronizationContext? outside = SynchronizationContext.Current;
    readonly Assets assets = new(TestContext.Content);
    readonly string tables = Directory.CreateTempSubdirectory("tables").FullName;
    readonly ServerStage server = new();
    readonly PreferencesStore settings = new();

    public TitleStage()
    {
        server.Mailbox.Delivered += letter => Code = letter.Code;
        if (Environment.GetEnvironmentVariable(TestContext.LanguageVariable) == "ja")
            settings[InGameContents.GAME_LANGUAGE_KEY] = $"{Locale.Japanese}";
        Screen = StartGame();
    }

    public Line Line { get; private set; } = null!;
    public List<string> Visited { get; } = [];

    protected override Frames Frames => server.Frames;

    /// <summary>Of the last letter.</summary>
    public string Code { get; private set; } = "";

    /// <summary>Closes the program and opens it again, with what it has saved.</summary>
    public TitleStage Restart()
    {
        Screen.Dispose();
        Visited.Clear();
        Screen = StartGame();
        return this;
    }

    /// <summary>Forgets what the options' own button does.</summary>
    public TitleStage SignOut()
    {
        settings[InGameContents.TOKEN_KEY] = null;
        return this;
    }

    /// <summary>Plays until a scene has been reached.</summary>
    public void Reach(string scene) => PlayUntil(() => Visited.LastOrDefault() == scene, scene);

    /// <summary>Taps whatever the screen offers until the dungeon is reached, like somebody in a hurry.</summary>
    /// <param name="onMessage">Called before a message is closed.</param>
    public void PlayAsGuest(Action? onMessage = null)
    {
        string[] offers =
        [
            "OK", "CloseNotice", "Read", "I agree", "Confirm", "GuestStart", "Play as a guest", "Start", "Next", "Name",
        ];
        for (var taps = 0; Visited.LastOrDefault() != "InGame"; taps++)
        {
            Assert.True(taps < 40, $"It goes round in circles: {string.Join(" | ", Screen.Texts())}");
            PlayUntil(() => Visited.LastOrDefault() == "InGame" || offers.Any(CanTap), "Something to tap");
            if (offers.FirstOrDefault(CanTap) is not { } offer)
                return;
            if (offer == "Name")
            {
                Type("Name", "Olga").Tap("OK");
                continue;
            }
            if (offer is "OK" or "CloseNotice")
                onMessage?.Invoke();
            Tap(offer);
        }
    }

    public int Change(string sql) => server.Write(sql);

    public void Dispose()
    {
        SynchronizationContext.SetSynchronizationContext(outside);
        Screen.Dispose();
        assets.Dispose();
        server.Dispose();
        Directory.Delete(tables, recursive: true);
    }

    Screen StartGame()
    {
        var game = server.NewGame(Line = new());
        game.Set(TestContext.Create().Get<OSTREL.Localization.Texts>());
        game.Set(settings);
        game.Set(new LogWriter(echo: Log.Add));
        game.Set(Screen = new(assets) { HasMotion = false });
        game.Set(new SceneList(
        [
            new BootLifetimeScope(), new TitleLifetimeScope(), new StoryLifetimeScope(), new Place("InGame", Visited),
            new Place("MintContents", Visited),
        ]));
        game.Set<MasterDataSync>(new PromptSync(new(tables)));
        game.Set<Browser>(new NoBrowser());
        server.Game = GameContext.Current = game;
        SynchronizationContext.SetSynchronizationContext(server.Frames);
        server.Frames.Unobserved += OSTREL.Common.Log.Error;
        server.Frames.Forget(() => SceneLoader.LoadSceneAdditive(SceneLoader.FirstScene));
        return Screen;
    }

    /// <summary>Where a way of the title ends.</summary>
    sealed class Place(string name, List<string> visited) : SceneDefinition(name), IPresenter
    {
        public override void Configure(IServiceCollection services) => services.AddSingleton<IPresenter>(this);

        public async Task StartAsync(CancellationToken cancel)
        {
            await ApiList.DungeonEnter(1, cancel);
            visited.Add(Name);
        }
    }

    sealed class NoBrowser : Browser
    {
        public override bool Open(string url) => true;
    }
}
