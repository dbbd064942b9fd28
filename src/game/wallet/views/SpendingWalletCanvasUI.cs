using OSTREL.Town;
using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace OSTREL.SpendingWallet;

/// <summary>
/// The page of the wallet: the room of the safe, its two sides as tabs, and the way back to where the player was.
/// </summary>
public sealed class SpendingWalletCanvasUI : Overlay
{
    /// <param name="Phase">Before the ledger opens, little can be done with it.</param>
    public sealed record Look(Tab Tab, GamePhase Phase, SpendingInfoUI.Look Spending, WalletInfoUI.Look Wallet);

    const float View = 500;

    readonly Overlay options = new()
    {
        Right = 32, Top = 24, Width = 112, Height = 112, IsLayer = true, SinksIn = true, Name = "Options",
        Ground = Skin.Slab(Skin.Petrol, hasGlint: false),
        Children = [new Icon("menu_options", 64) { Self = Align.Center, Margin = (0, 0, 0, 10) }],
    };
    readonly TownPageUI page;
    readonly TabBar tabs = new(
    [
        LocalLocalizer.Localize("WALLET_SpendingWalletCanvas_SPENDING"),
        LocalLocalizer.Localize("WALLET_SpendingWalletCanvas_WALLET"),
    ]);
    readonly Emitter<Tab> select = new();
    readonly Emitter<Tab> helper = new();
    Tab tab;

    public SpendingWalletCanvasUI()
    {
        tabs.OnChoose = chosen => select.Emit((Tab)chosen);
        Spending.OnHelperButtin.Listen(_ => helper.Emit(Tab.Spending));
        Wallet.OnHelperButton.Listen(_ => helper.Emit(Tab.Wallet));
        page = new(
            LocalLocalizer.Localize("WALLET_TITLE"), View,
            new Column
            {
                Grow = 1, Padding = (36, 0, 36, 36), Gap = 30,
                Children = [tabs, new Overlay { Grow = 1, Children = [Spending, Wallet] }],
            });
        page.Balances.IsVisible = false; // they stand below, and larger
        // The scene below is still there, and gets no press from here.
        Children = [new Overlay { OnClick = () => { }, Sound = "" }, page, options];
    }

    /// <summary>The safe stands under the stairs of the guild's hall.</summary>
    public static TownGallery.Wish Room => new("safe", TownPageUI.FormatOf(View), IsGlimpse: false, []);

    public Vista Place => page.Place;
    public SpendingInfoUI Spending { get; } = new();
    public WalletInfoUI Wallet { get; } = new();
    public Listenable<Unit> OnCloseButton => page.OnBack;
    public Listenable<Unit> OnOptionButton => options.ToListenable();
    public Listenable<Tab> OnSelectWindow => select;
    public Listenable<Tab> OnHelperButton => helper;
    public Listenable<Unit> OnReloadButton => Listenable.Create<Unit>(listener => Disposable.Batch(
        Spending.Reload.OnButton.Listen(listener), Wallet.Reload.OnButton.Listen(listener)));

    public static Look LookOf(SpendingWalletCanvasUIState canvas, UserDataState data, string address) => new(
        canvas.CurrentSelectWindowType, GameStatus.GetGameFase, SpendingInfoUI.LookOf(
            data, canvas.ShowsHistory ?? data.PendingHistories.Histories.Length == 0),
        WalletInfoUI.LookOf(data, canvas.AssetHistory, address));

    public void Show(Look look)
    {
        (tabs.Chosen, Spending.IsVisible, Wallet.IsVisible) =
            ((int)look.Tab, look.Tab == Tab.Spending, look.Tab == Tab.Wallet);
        options.IsEnabled = Wallet.IsLedgerOpen = look.Phase is GamePhase.None or GamePhase.After_TGE;
        Spending.CanMove = Wallet.CanMove = look.Phase != GamePhase.Before_TGE;
        Spending.Show(look.Spending);
        Wallet.Show(look.Wallet);
        if (look.Tab != tab)
            (look.Tab == Tab.Spending ? (Node)Spending : Wallet).Rise();
        tab = look.Tab;
    }

    /// <param name="part">What is left of the wait, from 1 to 0.</param>
    public void ShowReload(float part)
    {
        Spending.Reload.Show(part);
        Wallet.Reload.Show(part);
    }
}
