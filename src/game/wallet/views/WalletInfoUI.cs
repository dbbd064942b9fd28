using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace OSTREL.SpendingWallet;

/// <summary>The player's own wallet: its address, tokens, people and things, and the history of each token.</summary>
public sealed class WalletInfoUI : Overlay
{
    /// <param name="History">The token whose history is open; null while the balances are shown.</param>
    /// <param name="Rows">All moves of that token, or the latest of everything.</param>
    public readonly record struct Look(
        string Address, string Ut, string Coins, TransferAsset[] Adventurers,
        TransferAsset[] Items, TransferAsset[] Tickets, AssetType? History,
        TransactionCellUI.Look[] Rows);

    const float SlideTime = 0.2f;
    const int LatestMoves = 6;

    readonly Label address = new("", TextStyle.Strong) { Least = 32 };
    readonly Button copy = new("", Skin.Azure, "copy", ButtonSize.Small) { Name = "Copy" };
    readonly Button receive = new("", Skin.Azure, "grid", ButtonSize.Small) { Name = "Receive" };
    readonly Button help = new("", Skin.Azure, "help", ButtonSize.Large) { Width = 148, Height = 148, Name = "Help" };
    readonly BalanceCardUI ut = new(AssetType.UT, leadsOn: true), coins = new(AssetType.MATIC, leadsOn: true);
    readonly AssetSectionUI adventurers = new("adventurer", "WALLET_Common_ADVENTURERS"),
        items = new("box_wood", "WALLET_Common_ITEMS"), tickets = new("ticket", "WALLET_Common_TICKETS");
    readonly Button transfer = new(
        LocalLocalizer.Localize("WALLET_Common_MOVE"), icon: "transfer", size: ButtonSize.Large)
    {
        Grow = 1, Name = "Move",
    };
    readonly Button send = new(
        LocalLocalizer.Localize("WALLET_Common_SEND"), Skin.Azure, "external", ButtonSize.Large)
    {
        Grow = 1, Name = "Send",
    };
    readonly LatestMovesUI latest = new();
    readonly Label historyName = new("", TextStyle.Head);
    readonly HistoryUI history = new();
    readonly Node balances, histories;
    readonly Emitter<AssetType?> select = new();
    AssetType? shown;

    public WalletInfoUI()
    {
        ut.OnClick = () => select.Emit(AssetType.UT);
        coins.OnClick = () => select.Emit(AssetType.MATIC);
        balances = Balances();
        histories = HistoryOfToken();
        Children =
        [
            new Column
            {
                Gap = 30,
                Children =
                [
                    AddressCard(),
                    new Overlay { Grow = 1, Children = [balances, histories] },
                    new Row { Gap = 24, Children = [Reload, transfer, send, help] },
                ],
            },
        ];
    }

    public ReloadButtonUI Reload { get; } = new();
    public bool CanMove { set => transfer.IsEnabled = value; }
    public bool IsLedgerOpen { set => receive.IsEnabled = send.IsEnabled = value; }
    public Listenable<Unit> OnHelperButton => help.ToListenable();
    public Listenable<Unit> OnTransferButton => transfer.ToListenable();
    public Listenable<Unit> OnReceiveButton => receive.ToListenable();
    public Listenable<Unit> OnExternalTransferButton => send.ToListenable();

    /// <summary>Null for the way back to the balances.</summary>
    public Listenable<AssetType?> OnSelectAssetHistory => select;

    public static Look LookOf(UserDataState data, AssetType? history, string address) => new(
        address,
        WalletTexts.Balance(data.BCGTokens.GetBalance(AssetType.UT)),
        WalletTexts.Balance(data.BCGTokens.GetBalance(AssetType.MATIC)),
        [.. WalletAssets.AdventurersInWallet(data)],
        [.. WalletAssets.ThingsInWallet(data, AssetType.Item, AssetType.ItemBox)],
        [.. WalletAssets.ThingsInWallet(data, AssetType.ExchangeTicket)],
        history,
        [.. data.PendingHistories.Histories.Concat(data.ConfirmedHistories.Histories)
            .Where(entry => entry.Transaction.Wallet == address) // what another wallet has moved stays in its own
            .Where(entry => history is null || entry.Transaction.GetAssetType() == history)
            .Take(history is null ? LatestMoves : int.MaxValue)
            .Select(entry => TransactionCellUI.LookOf(entry, isWalletHistory: true))]);

    public void Show(Look look)
    {
        address.Text = WalletTexts.Shorten(look.Address);
        copy.OnClick = () => WalletTexts.Copy(look.Address);
        (ut.Amount, coins.Amount) = (look.Ut, look.Coins);
        adventurers.Show(look.Adventurers);
        items.Show(look.Items);
        tickets.Show(look.Tickets);
        tickets.IsVisible = look.Tickets.Length > 0;
        if (look.History is { } token)
        {
            historyName.Text = WalletTexts.AssetTypeToString(token);
            history.Show(look.Rows, "WALLET_SpendingInfo_NOHISTORY");
        }
        else
            latest.Show(look.Rows);
        if (look.History == shown)
            return;
        shown = look.History;
        Slide(shown is null ? (histories, balances, -1) : (balances, histories, 1));
    }

    Row AddressCard() => new()
    {
        Height = 148, Gap = 24, Padding = (36, 0, 24, 12), Ground = Skin.Card,
        Children =
        [
            new Icon("wallet", 92),
            new Column
            {
                Grow = 1, Shrink = 1,
                Children =
                [
                    new Label(LocalLocalizer.Localize("WALLET_YOUR_ADDRESS"), TextStyle.Small.Bold)
                    {
                        Colour = Skin.Text2,
                    },
                    address,
                ],
            },
            receive, copy,
        ],
    };

    ScrollView Balances() => new(
    [
        new Row { Gap = 24, Children = [ut, coins] },
        .. adventurers.Parts, .. items.Parts, .. tickets.Parts, latest,
        new Label(LocalLocalizer.Localize("WALLET_OWN_LEDGER"), TextStyle.Small)
        {
            Colour = Skin.Mist, Lines = 4, TextAlign = Align.Center, Margin = (24, 12, 24, 12),
        },
    ])
    {
        Gap = 24,
    };

    Column HistoryOfToken()
    {
        var back = new Button("", Skin.Cream, "arrow_left", ButtonSize.Small)
        {
            Name = "BackToBalances", OnClick = () => select.Emit(null),
        };
        return new()
        {
            Padding = 36, Gap = 20, Ground = Skin.Card, IsVisible = false,
            Children = [new Row { Gap = 24, Children = [back, historyName] }, history],
        };
    }

    void Slide((Node Old, Node New, int Way) pages)
    {
        var width = Screen is null ? 0 : Size.Width; // nobody has seen the old page
        pages.New.IsVisible = true;
        Tween(SlideTime, Ease.Out, part =>
        {
            pages.Old.Shift = new(-pages.Way * width * part, 0);
            pages.New.Shift = new(pages.Way * width * (1 - part), 0);
            pages.Old.IsVisible = part < 1;
        });
    }
}
