using DRUSK;

namespace OSTREL.SpendingWallet;

/// <summary>
/// The root of the wallet's loop: asks for the passcode, reads what safe and wallet hold, and shows both as pages.
/// </summary>
public sealed partial class SpendingWalletRunner
{
    /// <summary>Set once the player has been told that he could have a wallet.</summary>
    public const string ToldKey = "ToldOfWallet";

    public enum Tab { Spending, Wallet }

    /// <param name="ShowsHistory">
    /// In the safe: what has arrived, instead of what is on its way. Whatever there is, until the player chooses.
    /// </param>
    /// <param name="AssetHistory">In the wallet: the token whose history is open.</param>
    public record struct SpendingWalletCanvasUIState(
        Tab CurrentSelectWindowType, bool? ShowsHistory, AssetType? AssetHistory) : IState;

    /// <summary>The player has left by himself.</summary>
    record struct ClosedState : IState;

    public readonly record struct CheckWalletAddressMessage : IMessage;
    public readonly record struct SpendingWalletSelectWindowMessage(Tab Type) : IMessage;
    public readonly record struct SpendingInfoTransactionSelectMessage(bool ShowsHistory) : IMessage;
    public readonly record struct SelectAssetHistoryMessage(AssetType? Asset) : IMessage;
    public readonly record struct OpenHelperMessage(Tab Tab) : IMessage;
    public readonly record struct CloseSpendingWalletCanvasUIMessage : IMessage;

    /// <summary>What an answer of the server leads to.</summary>
    public readonly record struct ThenMessage(Command Next) : IMessage;

    readonly SpendingWalletCanvasUI view;
    readonly Updater updater;

    public SpendingWalletRunner(
        PopupRunner popups, IEnumerable<IWalletRunner> children, SpendingWalletCanvasUI view)
    {
        this.view = view;
        updater = Updater.Batch(
        [
            popups.GetUpdater(),
            Updater.Init(OnStart),
            Updater.CaseOf<CheckWalletAddressMessage>(OnCheckWalletAddress),
            Updater.CaseOf<SpendingWalletSelectWindowMessage>(OnSelectWindow),
            Updater.CaseOf<SpendingInfoTransactionSelectMessage>((world, message) => Change(
                world, (ref canvas) => canvas.ShowsHistory = message.ShowsHistory)),
            Updater.CaseOf<SelectAssetHistoryMessage>((world, message) => Change(
                world, (ref canvas) => canvas.AssetHistory = message.Asset)),
            Updater.CaseOf<OpenHelperMessage>(OnHelp),
            Updater.CaseOf<CloseSpendingWalletCanvasUIMessage>(OnClose),
            Updater.CaseOf<ThenMessage>((_, message) => message.Next),
            DataUpdater(),
            .. children.Select(child => child.GetUpdater()),
        ]);
    }

    /// <returns>Whether the player goes on where he was. Otherwise the game has to start over.</returns>
    public async Task<bool> Run(CancellationToken cancel) =>
        (await GameLoop.Run(updater, cancel)).Entities.First<ClosedState>().TryGet(out _);

    /// <summary>
    /// Asks the server while the player can press nothing, and goes on with what comes of it. The mask of the scene
    /// below is another one.
    /// </summary>
    public static Command Ask(Func<CancellationToken, Task<Command>> ask) => Dispatch.FromTask(async (_, cancel) =>
    {
        using var cover = GameContext.Current.Find<Screen>()?.Block() ?? Disposable.None;
        try
        {
            return new ThenMessage(await ask(cancel));
        }
        catch (Exception fault) when (fault is FormatException or ArgumentException or InvalidOperationException)
        {
            Log.Error($"The wallet has not done its part: {fault.GetType().Name}."); // more might be a secret
            return new ThenMessage(Dispatch.Just<WalletErrorRunner.NotSignedMessage>());
        }
    });

    Command OnStart(World world)
    {
        world.CreateEntity(new SpendingWalletCanvasUIState(Tab.Spending, ShowsHistory: null, AssetHistory: null));
        world.CreateEntity(UserDataState.Nothing);
        // What the first signature needs comes while the player types.
        _ = Task.Run(Wallet.WarmUp);
        return Command.Batch(
            Render.OnChanged(
                now => (
                    now.Entities.First<SpendingWalletCanvasUIState>().WithDefault(default),
                    now.Entities.First<UserDataState>().WithDefault(UserDataState.Nothing), Wallet.GetAddress()),
                (state, _, _) => view.Show(SpendingWalletCanvasUI.LookOf(state.Item1, state.Item2, state.Item3))),
            Render.OnEveryFrame((_, _) => view.ShowReload(SecondsUntilReload / RELOAD_LIMIT_SECOND)),
            Dispatch.OnEvent(view.OnSelectWindow, (tab, _) => new SpendingWalletSelectWindowMessage(tab)),
            Dispatch.OnEvent(view.OnCloseButton, _ => new CloseSpendingWalletCanvasUIMessage()),
            Dispatch.OnEvent(view.OnOptionButton, _ => new AccountSettingRunner.OpenAccountSettingUIMessage()),
            Dispatch.OnEvent(view.OnReloadButton, _ => new ReloadMessage()),
            Dispatch.OnEvent(view.OnHelperButton, (tab, _) => new OpenHelperMessage(tab)),
            Dispatch.OnEvent(view.Spending.OnSelectWindow, (isHistory, _) =>
                new SpendingInfoTransactionSelectMessage(isHistory)),
            Dispatch.OnEvent(
                view.Spending.OnTransferButton, _ => new TransferRunner.OpenTransferUIMessage(IsFromSafe: true)),
            Dispatch.OnEvent(
                view.Wallet.OnTransferButton, _ => new TransferRunner.OpenTransferUIMessage(IsFromSafe: false)),
            Dispatch.OnEvent(view.Wallet.OnSelectAssetHistory, (asset, _) => new SelectAssetHistoryMessage(asset)),
            Dispatch.OnEvent(view.Wallet.OnReceiveButton, _ => new ExternalTransferRunner.OpenReceiveUIMessage()),
            Dispatch.OnEvent(
                view.Wallet.OnExternalTransferButton,
                _ => new ExternalTransferRunner.OpenExternalTransferAssetUIMessage()),
            Dispatch.Just<GetInitResuestMessage>(),
            Dispatch.Just<CheckWalletAddressMessage>());
    }

    /// <summary>
    /// A wallet whose registration was cut off is taken up again. Whoever has none is told once what it is, and from
    /// then on sees the safe at once.
    /// </summary>
    static Command OnCheckWalletAddress(World world, CheckWalletAddressMessage _)
    {
        if (Wallet.HasWallet() || Wallet.AcceptNextWallet())
            return Dispatch.Just(_ => new PasscodeRunner.OpenInputPasscodeUIMessage(
                _ => Dispatch.Just<GetBCGHistoriesRequest>(), Dispatch.Just<CloseSpendingWalletCanvasUIMessage>()));
        if (Preferences.HasKey(ToldKey))
            return CreateWalletRunner.ShowSafe;
        Preferences.SetInt(ToldKey, 1);
        return Dispatch.Just(_ => new CreateWalletRunner.OpenWalletAccountUIMessage(IsInside: false));
    }

    /// <summary>Whoever has none learns on its page how to get one.</summary>
    static Command OnSelectWindow(World world, SpendingWalletSelectWindowMessage message)
    {
        Change(world, (ref canvas) => canvas.CurrentSelectWindowType = message.Type);
        return message.Type == Tab.Wallet && !Wallet.HasWallet()
            ? Dispatch.Just(_ => new CreateWalletRunner.OpenWalletAccountUIMessage(IsInside: true))
            : Command.None;
    }

    static Command OnHelp(World world, OpenHelperMessage message)
    {
        var (title, text) = message.Tab == Tab.Spending
            ? ("WALLET_SpendingInfo_HELPTITLE", "WALLET_SpendingInfo_HELPCONTENT")
            : ("WALLET_WalletInfo_HELPTITLE", "WALLET_WalletInfo_HELPCONTENT");
        PopupRunner.OpenMessagePopup(
            world, LocalLocalizer.Localize(title), LocalLocalizer.Localize(text),
            LocalLocalizer.Localize("COMMON_Common_OK"), isClose: true);
        return Command.None;
    }

    static Command OnClose(World world, CloseSpendingWalletCanvasUIMessage _)
    {
        if (world.Entities.Count<ClosedState>() == 0)
            world.CreateEntity(new ClosedState());
        world.ExitGameLoop();
        return Command.None;
    }

    static Command Change(World world, StateWriter<SpendingWalletCanvasUIState> change)
    {
        world.Entities.InspectFirst(change);
        return Command.None;
    }
}
