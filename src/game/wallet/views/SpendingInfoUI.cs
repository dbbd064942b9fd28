/*
 * Shows the two balances of the safe, the buttons beside them and one list that is either pending
 * or confirmed moves. LookOf turns the user data into a plain Look, and Show puts that Look on the
 * screen. Choosing a tab does not swap the rows here: it emits the choice, and the rows change
 * when a new Look is shown.
 */
using DRUSK;
using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace OSTREL.SpendingWallet;

/// <summary>The guild's safe: what the game can spend, and everything that has moved.</summary>
public sealed class SpendingInfoUI : Column
{
    /// <summary>
    /// Pending is counted whichever list is showing, while Rows holds only the list picked by
    /// ShowsHistory.
    /// </summary>
    public readonly record struct Look(
        string Ut, string Coins, bool ShowsHistory, int Pending, bool KnowsMoves, TransactionCellUI.Look[] Rows);

    readonly BalanceCardUI ut = new(AssetType.UT), coins = new(AssetType.MATIC);
    readonly Button transfer = new(
        LocalLocalizer.Localize("WALLET_Common_MOVE"), icon: "transfer", size: ButtonSize.Large)
    {
        Grow = 1, Name = "Move",
    };
    readonly Button help = new("", Skin.Azure, "help", ButtonSize.Large) { Width = 148, Height = 148, Name = "Help" };
    readonly HistoryUI history = new();
    readonly TabBar lists = new(
        [LocalLocalizer.Localize("WALLET_Common_PENDING"), LocalLocalizer.Localize("WALLET_Common_HISTORY")],
        isOnPaper: true);
    readonly Emitter<bool> select = new();

    public SpendingInfoUI()
    {
        Gap = 36;
        // Tab 0 is pending and tab 1 is history, so listeners get true for history. Show maps it
        // back the same way, and the order of the tab labels must match both.
        lists.OnChoose = chosen => select.Emit(chosen == 1);
        Children =
        [
            new Row { Gap = 24, Children = [ut, coins] },
            new Row { Gap = 24, Children = [Reload, transfer, help] },
            new Column
            {
                MinHeight = 720, Shrink = 1, Padding = (36, 36, 36, 40), Gap = 12, Ground = Skin.Card,
                Children = [lists, history],
            },
        ];
    }

    public ReloadButtonUI Reload { get; } = new();
    public bool CanMove { set => transfer.IsEnabled = value; }
    public Listenable<Unit> OnHelperButtin => help.ToListenable();
    public Listenable<Unit> OnTransferButton => transfer.ToListenable();
    public Listenable<bool> OnSelectWindow => select;

    /// <summary>
    /// Without a wallet the moves count as known, so the notice for an empty list can appear. The
    /// rows are read from the side of the safe, hence isWalletHistory is false.
    /// </summary>
    public static Look LookOf(UserDataState data, bool showsHistory) => new(
        WalletTexts.Balance(data.BCGPoints.GetBalance(AssetType.UT)),
        WalletTexts.Balance(data.BCGPoints.GetBalance(AssetType.MATIC)),
        showsHistory, data.PendingHistories.Histories.Length, data.KnowsMoves || !Wallet.HasWallet(),
        [.. (showsHistory ? data.ConfirmedHistories : data.PendingHistories).Histories
            .Select(entry => TransactionCellUI.LookOf(entry, isWalletHistory: false))]);

    public void Show(Look look)
    {
        (ut.Amount, coins.Amount) = (look.Ut, look.Coins);
        lists.Chosen = look.ShowsHistory ? 1 : 0;
        // The number belongs to tab 0, the pending one, and is set even while history is open.
        lists.ShowNews(0, look.Pending);
        // Hidden until the moves are known; otherwise an empty list would claim that there were
        // none.
        history.IsVisible = look.KnowsMoves;
        history.Show(look.Rows, look.ShowsHistory ? "WALLET_SpendingInfo_NOHISTORY" : "WALLET_SpendingInfo_NOPENDING");
    }
}
