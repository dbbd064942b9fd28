using Dapper;
using Loomwork;
using Microsoft.Extensions.DependencyInjection;
using OSTREL.Api;
using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.Localization;
using OSTREL.Shared;
using OSTREL.Story;
using OSTREL.Title;

namespace Tests;

/// <summary>
/// The program from its first scene to the door of the dungeon, without a window: the real scenes and the real server,
/// frames that the test steps, and a line between them that it can cut.
/// </summary>
sealed class TitleStage : IPlayed
{
    readonly SynchronizationContext? outside = SynchronizationContext.Current;
    readonly Assets assets = new(TestContext.Content);
    readonly string tables = Directory.CreateTempSubdirectory("tables").FullName;
    readonly ServerStage server = new();
    readonly PreferencesStore settings = new();
    readonly List<string> log = [];

    public TitleStage()
    {
        server.Mailbox.Delivered += letter => Code = letter.Code;
        if (Environment.GetEnvironmentVariable(TestContext.LanguageVariable) == "ja")
            settings[InGameContents.GAME_LANGUAGE_KEY] = $"{Locale.Japanese}";
        Screen = StartGame();
    }

    public Screen Screen { get; private set; }
    public Line Line { get; private set; } = null!;
    public List<string> Visited { get; } = [];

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

    public void Step(int count = 1)
    {
        for (; count > 0; count--)
        {
            server.Frames.Step();
            Screen.Step(Frames.StepSeconds);
        }
    }

    /// <summary>Taps as soon as nothing lies over it and it is not switched off.</summary>
    public TitleStage Tap(string nameOrText)
    {
        PlayUntil(() => CanTap(nameOrText), nameOrText);
        Screen.Tap(nameOrText);
        Step(20); // nobody is faster
        return this;
    }

    public TitleStage Type(string field, string text)
    {
        Tap(field);
        Screen.PressKey(Key.SelectAll);
        Screen.Type(text);
        return this;
    }

    /// <summary>Without a look at where the keyboard is.</summary>
    public TitleStage TypeAndEnter(string text)
    {
        Step();
        Screen.Type(text);
        Screen.PressKey(Key.Enter);
        return this;
    }

    public TitleStage WaitFor(string nameOrText)
    {
        PlayUntil(() => Screen.Shows(nameOrText), nameOrText);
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

    public int Change(string sql)
    {
        using var work = server.Database.Begin(isWriting: true).Result;
        var rows = work.Db.Execute(sql);
        work.Commit();
        return rows;
    }

    public void Dispose()
    {
        SynchronizationContext.SetSynchronizationContext(outside);
        Screen.Dispose();
        assets.Dispose();
        server.Dispose();
        Directory.Delete(tables, recursive: true);
    }

    void PlayUntil(Func<bool> isReached, string what)
    {
        for (var left = 60 * 30; !isReached(); left--)
        {
            if (left == 0)
                Assert.Fail(
                    $"{what} never comes. The screen shows: {string.Join(" | ", Screen.Texts())}\n"
                    + string.Join('\n', log));
            Step();
        }
    }

    bool CanTap(string nameOrText)
    {
        try
        {
            Screen.Locate(nameOrText);
            return !Screen.Find(nameOrText)!.IsOff;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
    }

    Screen StartGame()
    {
        var game = server.NewGame(Line = new());
        game.Set(TestContext.Create().Get<OSTREL.Localization.Texts>());
        game.Set(settings);
        game.Set(new LogWriter(echo: log.Add));
        game.Set(Screen = new(assets) { HasMotion = false });
        game.Set(new SceneList(
            [new BootLifetimeScope(), new TitleLifetimeScope(), new StoryLifetimeScope(), new Dungeon(Visited)]));
        game.Set<MasterDataSync>(new PromptSync(new(tables)));
        game.Set<Browser>(new NoBrowser());
        server.Game = GameContext.Current = game;
        SynchronizationContext.SetSynchronizationContext(server.Frames);
        server.Frames.Unobserved += Log.Error;
        server.Frames.Forget(() => SceneLoader.LoadSceneAdditive(SceneLoader.FirstScene));
        return Screen;
    }

    /// <summary>Where the way of the title ends.</summary>
    sealed class Dungeon(List<string> visited) : SceneDefinition("InGame"), IPresenter
    {
        public override void Configure(IServiceCollection services) => services.AddSingleton<IPresenter>(this);

        public async Task StartAsync(CancellationToken cancel)
        {
            await ApiList.DungeonEnter(1, cancel);
            visited.Add(Name);
        }
    }

    /// <summary>Decodes tables within the frame, not beside the game in a time that no test can step.</summary>
    sealed class PromptSync(MasterDataCache cache)
        : MasterDataSync(cache, GameStatus.GetTableMasterVersion, ApiList.GetMasterTable)
    {
        public override Task<(MasterTable Table, Action? Install)[]> ReadKept(
            (MasterTable Table, uint Version)[] wanted)
        {
            var reading = base.ReadKept(wanted);
            reading.Wait();
            return reading;
        }
    }

    sealed class NoBrowser : Browser
    {
        public override bool Open(string url) => true;
    }
}
