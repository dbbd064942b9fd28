using OSTREL.Cache;
using OSTREL.InGame;

namespace OSTREL.Title;

/// <summary>
/// Plays the opening, offers the start button and hands over to the sign-in. All runners of the title share its loop.
/// </summary>
public sealed class TitleRunner
{
    public record struct NextSceneState(NextScene Type) : IState;

    public enum NextScene { InGame, Story, Boot, MintContents }

    public readonly record struct InitMessage(bool IsSkip) : IMessage;
    public readonly record struct ChangePhaseMessage(bool IsSkip) : IMessage;
    public readonly record struct StartLoadingMessage : IMessage;
    public readonly record struct StartMessage : IMessage;

    const int DefaultVolume = 10;

    readonly LoadingUI loading;
    readonly TitlePhaseChange opening;
    readonly TitlePhaseUI bar;
    readonly Updater updater;

    public TitleRunner(
        LoadingUI loading, TitlePhaseChange opening, TitlePhaseUI bar, PopupRunner popups, LoginRunner login,
        RegisterRunner register, ChangePasswordRunner changePassword, TransactionResolveRunner transactionResolve,
        GuestRunner guest, BlackScreenRunner blackScreen)
    {
        (this.loading, this.opening, this.bar) = (loading, opening, bar);
        updater = Updater.Batch(
            Updater.CaseOf<InitMessage>(OnInit),
            Updater.CaseOf<ChangePhaseMessage>(OnChangePhase),
            Updater.CaseOf<StartLoadingMessage>((_, _) => Render.Just(_ => Frames.Current.Forget(Load))),
            Updater.CaseOf<StartMessage>(OnStart),
            // The button that did this has nothing left to do.
            Updater.CaseOf<GuestRunner.GuestCacheClearExecuteMessage>((_, _) =>
                Render.Just(_ => bar.SetAllButtonActive(true))),
            Updater.Init(OnBegin),
            Updater.FromCommand(Command.Batch(
                Dispatch.OnEvent(loading.OnStartButton, _ => new StartMessage()),
                Render.OnEvent(opening.SkipButton, _ => opening.CancelPhase()),
                Render.OnChanged(
                    now => now.Entities.Any<LoginRunner.LoginPopupState>(_ => true),
                    (isOpen, _, _) => bar.IsVisible = !isOpen),
                Dispatch.OnEvent(
                    bar.OnDeleteGuestCacheCacheClick, _ => new GuestRunner.DeleteGuestCacheClickMessage()))),
            popups.GetUpdater(),
            login.GetUpdater(),
            register.GetUpdater(),
            changePassword.GetUpdater(),
            transactionResolve.GetUpdater(),
            guest.GetUpdater(),
            blackScreen.GetUpdater());
    }

    public Updater GetUpdater() => updater;

    Command OnBegin(World world) => CacheManager.Get<WayBack>(CacheKey.WayBack) is null
        ? Dispatch.Just(_ => new InitMessage(IsSkip: false))
        : PassThrough();

    /// <summary>Without a decision the game starts over.</summary>
    public async Task<NextScene> Run(CancellationToken cancel)
    {
        var world = await GameLoop.Run(updater, cancel);
        return world.Entities.First<NextSceneState>().WithDefault(new(NextScene.Boot)).Type;
    }

    /// <summary>A later decision takes the place of an earlier one.</summary>
    public static void Decide(World world, NextScene next)
    {
        if (world.Entities.Count<NextSceneState>() == 0)
            world.CreateEntity(new NextSceneState(next));
        else
            world.Entities.InspectFirst<NextSceneState>((ref state) => state.Type = next);
    }

    /// <summary>
    /// For somebody who plays already. The title lies ready behind the gate, in case he has to be asked something.
    /// </summary>
    Command PassThrough()
    {
        _ = GateCurtain.Close();
        ScreenManager.SetFadePanel(true); // at once, or he would see the title
        opening.ChangePhaseSkipInit();
        loading.SetActiveStartButton(true);
        bar.SetAllButtonActive(true);
        return Command.Batch(
            Dispatch.Just<StartMessage>(),
            Render.OnChanged(now => now.Entities.Any<PopupRunner.State>(_ => true), (isAsked, _, _) =>
            {
                if (isAsked)
                    _ = ScreenManager.FadePanelClose();
            }));
    }

    /// <summary>The scene in which somebody goes on who has signed in.</summary>
    internal static NextScene AfterSignIn(bool hasGuild)
    {
        var way = CacheManager.GetOnce<WayBack>(CacheKey.WayBack);
        if (way?.Email == GameStatus.GetEmail)
        {
            CacheManager.Set(CacheKey.AccountGift, true);
            if (way.IsForWallet)
                Frames.Current.Forget(ShowWallet);
            if (way.Scene == NextScene.MintContents)
                return NextScene.MintContents;
        }
        else
            CacheManager.Clear(); // it was somebody else's
        PlayerData.AllClearData(); // the dungeon reads everything anew
        return hasGuild ? NextScene.InGame : NextScene.Story;
    }

    /// <summary>Opens the wallet as soon as the player can see where he is.</summary>
    static async Task ShowWallet()
    {
        await SceneLoader.WaitForScene("Title");
        await Frames.Current.WaitUntil(() => ScreenManager.IsLoaded() && !SceneLoader.IsLoading);
        await InGamePlayerRunner.ShowWallet();
        await Frames.Current.WaitUntil(ScreenManager.IsLoaded);
        // The wallet covers where the fight has its words.
        await GameContext.Current.Get<Screen>().ShowToast(LocalLocalizer.Localize("TITLE_Register_READY"), "shield");
    }

    static Command OnInit(World world, InitMessage message) => Dispatch.Just(_ =>
    {
        PlayerData.AllClearData();
        Bgm.Stop();
        Bgm.VolumeSet(Preferences.GetInt(InGameContents.BGM_VOLUME_KEY, DefaultVolume));
        SE.VolumeSet(Preferences.GetInt(InGameContents.SE_VOLUME_KEY, DefaultVolume));
        CacheManager.Clear();
        return new ChangePhaseMessage(message.IsSkip);
    });

    Command OnChangePhase(World world, ChangePhaseMessage message) => Dispatch.FromTask(async (_, cancel) =>
    {
        Bgm.Play("Title");
        if (message.IsSkip)
            opening.ChangePhaseSkipInit();
        else
            await opening.ChangePhases(cancel);
        return new StartLoadingMessage();
    });

    async Task Load()
    {
        SE.Play(SEType.GameStart);
        await loading.Fill();
        loading.SetActiveStartButton(true);
        bar.SetAllButtonActive(true);
    }

    static Command OnStart(World world, StartMessage _)
    {
        if (GameStatus.GetIsBootApiFailed)
            return Dispatch.Just<LoginRunner.MaintenanceCheckMsg>();
        if (!GameStatus.CheckUpdateAppVersion())
            return Dispatch.Just<LoginRunner.InitMsg>();
        PopupRunner.OpenForcedUpdatePopup(world);
        return Command.None;
    }
}
