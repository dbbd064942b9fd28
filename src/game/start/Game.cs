using System.Globalization;
using OSTREL.Title;

namespace OSTREL.Common;

/// <summary>The whole game in its window: puts the parts together and hands over to the first scene.</summary>
public static class Game
{
    /// <summary>After so long without a press the game is quieter, for whoever works beside it.</summary>
    const double SecondsUntilMurmur = 300;

    /// <summary>The settings that hold the keys to guilds and wallets.</summary>
    static readonly string[] Irreplaceable =
        [GuestContents.GuestLoginKey, .. DRUSK.Wallet.Settings, Keepsakes.PutAwayKey];

    public static void Play(StartOptions options, Additions? additions = null)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");
        var content = Path.Combine(AppContext.BaseDirectory, "content");
        using var folder = DataFolder.Take(options, content);
        if (folder is null)
            return;

        using var log = new LogWriter(Path.Combine(options.Data, "log.txt"), Console.Error.WriteLine);
        var frames = new Frames();
        var game = GameContext.Current = new(log, frames, ApiSettings.Read());
        // The log is open by now, for the settings may have something to say.
        var settings = game.Set(new PreferencesStore(options.SettingsFile, Irreplaceable));
        if (additions is not null)
            game.Set(additions);
        game.Set(SceneParts.Scenes());
        frames.Unobserved += Log.Error;
        SynchronizationContext.SetSynchronizationContext(frames);
        // The server starts while the window opens.
        StartServer(options);

        using var assets = new Assets(content) { OnWarning = Log.Warning };
        assets.Fonts.Myriads = SpokenNumber.Myriads;
        // The texts load meanwhile, too. Nobody is kept waiting: the window's loop begins later.
        var texts = Task.Run(() => Texts.Load(Path.Combine(content, "texts")));
        using var window = new GameWindow(assets, GameStatus.GameName, options.Size, InData("window.json"));
        game.Set(texts.GetAwaiter().GetResult());
        game.Set(window);
        game.Set(window.Screen);
        using var sound = options.IsMute
            ? SoundPlayer.Silent
            : SoundPlayer.Open(content, MachineCache.Folder, Log.Warning);
        game.Set(sound);
        SavedOptions.Apply();
        ScreenManager.LongWait = () => new GateCurtain();
        WebRequest.Start(game, frames);
        game.Set(new MasterDataSync(
            new(InData("tables")), GameStatus.GetTableMasterVersion, ApiList.GetMasterTable));

        if (options.Driver is { } socketFile)
            window.Listen(socketFile);
        Connect(window, frames, sound);
        frames.Forget(async () =>
        {
            await SceneLoader.LoadSceneAdditive(SceneLoader.FirstScene);
            additions?.Begin();
        });
        SettingsKeeper.Begin(settings);
        try
        {
            window.Run();
        }
        finally
        {
            settings.Save(); // whatever has ended it
        }

        string InData(string name) => Path.Combine(options.Data, name);
    }

    static void Connect(GameWindow window, Frames frames, SoundPlayer sound)
    {
        window.Screen.OnSound = name => sound.Play(name, Mixing.Interface);
        window.OnStep = seconds =>
        {
            frames.Step(seconds);
            sound.IsMuted = window.IsMinimised;
            sound.IsMurmuring = window.Screen.Time - window.Screen.LastInput > SecondsUntilMurmur;
            sound.Update(seconds);
        };
        // Behind a closed curtain one thing follows the other without a pause, and no time passes.
        window.OnPause = () =>
        {
            if (ScreenManager.IsLoaded())
                frames.CatchUp();
            else
                frames.Step(0);
        };
        window.OnWake = GameContext.Current.GetOrAdd<Waking>().Tell;
        window.OnClose = GameContext.Current.GetOrAdd<Closing>().Finish;
    }

    static void StartServer(StartOptions options)
    {
        if (options.Server is { } address)
        {
            GameContext.Current.Set(ApiSettings.Current with { Host = address, AssetHost = $"{address}assets/" });
            return;
        }
        var server = GameContext.Current.Set(new LocalServer(options.Data));
        Frames.Current.Forget(server.Run);
    }
}
