using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace OSTREL.SpendingWallet;

/// <summary>The page of the wallet: its two sides as tabs, and the way back to where the player was.</summary>
public sealed class SpendingWalletCanvasUI : Overlay
{
    /// <param name="Phase">Before the ledger opens, little can be done with it.</param>
    public sealed record Look(Tab Tab, GamePhase Phase, SpendingInfoUI.Look Spending, WalletInfoUI.Look Wallet);

    readonly Overlay back = Corner("arrow_left", "Back", isWayOut: true), options = Corner("menu_options", "Options");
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
        // The scene below is still there, and gets no press from here.
        Ground = (painter, node) => painter.Fade(node.Box, 0, Skin.Raise, Skin.Deep);
        tabs.OnChoose = chosen => select.Emit((Tab)chosen);
        Spending.OnHelperButtin.Listen(_ => helper.Emit(Tab.Spending));
        Wallet.OnHelperButton.Listen(_ => helper.Emit(Tab.Wallet));
        Children =
        [
            new Overlay { OnClick = () => { }, Sound = "" },
            new Column
            {
                Padding = (36, 48, 36, 36), Gap = 36,
                Children =
                [
                    new Row
                    {
                        Children =
                        [
                            back, new Space(),
                            new Row
                            {
                                Height = 148, MinWidth = 460, Padding = (105, 14, 105, 40), Justify = Justify.Center,
                                Ground = Skin.Pennant(Skin.Vermilion, hasRod: true), Overhang = 64,
                                Children =
                                [
                                    new Label(LocalLocalizer.Localize("WALLET_TITLE"), TextStyle.Title)
                                    {
                                        IsOutlined = true, Least = 44,
                                    },
                                ],
                            },
                            new Space(), options,
                        ],
                    },
                    tabs,
                    new Overlay { Grow = 1, Children = [Spending, Wallet] },
                ],
            },
        ];
    }

    public SpendingInfoUI Spending { get; } = new();
    public WalletInfoUI Wallet { get; } = new();
    public Listenable<Unit> OnCloseButton => back.ToListenable();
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

    static Overlay Corner(string icon, string name, bool isWayOut = false) => new()
    {
        Width = 112, Height = 112, SinksIn = true, Name = name, IsWayOut = isWayOut,
        Ground = Skin.Slab(Skin.Petrol, hasGlint: false),
        Children = [new Icon(icon, 64) { Self = Align.Center, Margin = (0, 0, 0, 10) }],
    };
}
