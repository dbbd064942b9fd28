using DRUSK;
using OSTREL.Town;

namespace OSTREL.SpendingWallet;

/// <summary>Locks the wallet and leaves, however its loop has ended. The scene below goes on.</summary>
public sealed class SpendingWalletPresenter(
    SpendingWalletRunner runner, SpendingWalletCanvasUI view, Scene scene, Screen screen) : IPresenter
{
    sealed class Events
    {
        public readonly Emitter<Unit> Closed = new();
        public bool IsOpen;
    }

    /// <summary>The wallet has closed. What the player can spend, and what he owns, may have changed.</summary>
    public static Listenable<Unit> OnClosed => GameContext.Current.GetOrAdd<Events>().Closed;

    /// <summary>The wallet covers the scene below, which opens no window over it.</summary>
    public static bool IsOpen => GameContext.Current.GetOrAdd<Events>().IsOpen;

    internal static void TellClosed() => GameContext.Current.GetOrAdd<Events>().Closed.Emit();

    public async Task StartAsync(CancellationToken cancel)
    {
        var isBack = true;
        var events = GameContext.Current.GetOrAdd<Events>();
        using (Disposable.Create(() => events.IsOpen = false))
        using (Disposable.Create(() => Bgm.Resume("Wallet")))
        using (ApiList.ListenAlone())
        {
            events.IsOpen = true;
            Bgm.Interrupt("Wallet");
            scene.Add(view);
            view.Place.Say(TownHost.GreetingOf("WALLET_HELLO"));
            Frames.Current.Forget(OpenCurtain);
            try
            {
                isBack = await runner.Run(cancel);
            }
            catch (Exception fault) when (fault is not OperationCanceledException)
            {
                Log.Error($"The wallet has failed. {fault}");
                await new MessageBox(
                    LocalLocalizer.Localize("COMMON_Common_ERROR"), LocalLocalizer.Localize("COMMON_Common_ERROR_TEXT"),
                    LocalLocalizer.Localize("COMMON_Common_OK")).Ask(screen);
            }
            finally
            {
                Wallet.InactivateWallet();
            }
        }
        TellClosed();
        await SceneLoader.UnLoadSceneAsync(scene.Name);
        if (!isBack)
            await SceneLoader.LoadScene(SceneLoader.FirstScene);
    }

    /// <summary>Opens the curtain as soon as the room behind the wallet is painted.</summary>
    async Task OpenCurtain()
    {
        try
        {
            if (screen.HasMotion)
                view.Place.Show(await TownGallery.Current.Find(SpendingWalletCanvasUI.Room));
        }
        finally
        {
            await ScreenManager.FadePanelClose();
        }
    }
}
