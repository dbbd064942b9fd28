using DRUSK;
using Loomwork;
using Microsoft.Extensions.DependencyInjection;
using OSTREL.SpendingWallet;

namespace Tests;

/// <summary>
/// The wallet on top of another scene, without a window: with the real server, and a line that can be cut.
/// </summary>
sealed class WalletStage : ScreenStage<WalletStage>, IDisposable
{
    public const string Passcode = "Abcd1234";
    public const string Phrase =
        "abandon abandon abandon abandon abandon abandon abandon abandon abandon abandon abandon about";

    static readonly Lazy<GameContext> World = new(() =>
    {
        GameContext.Current = TestContext.Create();
        MasterContent.Load();
        return GameContext.Current;
    });

    readonly SynchronizationContext? outside = SynchronizationContext.Current;
    readonly Assets assets = new(TestContext.Content);
    readonly ServerStage server = new();

    /// <param name="phrase">Of the wallet that the player has already; without one he has none.</param>
    public WalletStage(string? phrase = null)
    {
        server.Mailbox.Delivered += letter => Code = letter.Code;
        var connection = server.NewGame(Line = new());
        var game = World.Value.Copy();
        game.Set(connection.Get<WebRequest>());
        game.Set(connection.Get<TimeProvider>());
        game.Set(new LogWriter(echo: Log.Add));
        game.Set(new PreferencesStore());
        game.Set(Screen = new(assets) { HasMotion = false });
        game.Set(new SceneList(
            [new Below(SceneLoader.FirstScene), new Below("Elsewhere"), new SpendingWalletLifetimeScope()]));
        server.Game = game;
        server.SignIn();
        if (phrase is not null)
            Register(phrase);
        GameContext.Current = game;
        SynchronizationContext.SetSynchronizationContext(server.Frames);
        server.Frames.Unobserved += OSTREL.Common.Log.Error;
        server.Frames.Forget(() => SceneLoader.LoadSceneAdditive(SceneLoader.FirstScene));
        SpendingWalletPresenter.OnClosed.Listen(() => Closed++);
        Step();
    }

    public Line Line { get; }
    public string Code { get; private set; } = "";

    /// <summary>How often the wallet has told the scene below that it is gone.</summary>
    public int Closed { get; private set; }

    public bool IsOpen => SceneLoader.CheckSceneActive("SpendingWallet");

    protected override Frames Frames => server.Frames;

    public WalletStage Open()
    {
        server.Frames.Forget(() => SceneLoader.LoadSceneAdditive("SpendingWallet"));
        Step(3);
        return this;
    }

    public WalletStage Unlock(string passcode = Passcode)
    {
        WaitFor("Forget").Type("Passcode", passcode);
        return Tap("Confirm");
    }

    /// <summary>Chooses a passcode on the two forms for it.</summary>
    public WalletStage Choose(string passcode, string again)
    {
        Type("Passcode", passcode).Tap("Confirm");
        return Type("Passcode", again).Tap("Confirm");
    }

    public WalletStage Leave()
    {
        Tap("Back");
        PlayUntil(() => !IsOpen, "The scene below");
        return this;
    }

    /// <summary>Changes the saved game. The player has the id 1.</summary>
    public void Write(string sql) => server.Write(sql);

    /// <summary>As the forms do it, and much sooner.</summary>
    public void Register(string phrase)
    {
        server.Ask(() => ApiList.WalletPreregister("", "", "", "", default));
        server.Ask(() => ApiList.WalletRegisterConfirmCode(default, Code));
        server.Ask(() =>
        {
            var (address, signature) = Wallet.PrepareNextWallet(Passcode, phrase, Code);
            return ApiList.WalletRegister(default, address, signature);
        });
        GameContext.Current = server.Game;
        Wallet.AcceptNextWallet();
    }

    public void Dispose()
    {
        SynchronizationContext.SetSynchronizationContext(outside);
        Screen.Dispose();
        assets.Dispose();
        server.Dispose();
    }

    /// <summary>What the player did before.</summary>
    sealed class Below(string name) : SceneDefinition(name), IPresenter
    {
        public override void Configure(IServiceCollection services) => services.AddSingleton<IPresenter>(this);
        public Task StartAsync(CancellationToken cancel) => Task.CompletedTask;
    }
}
