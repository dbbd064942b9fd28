/*
 * Shows one move as a row of fixed height, and turns history entries into what such a row needs.
 * LookOf does the reading: it settles direction, status, title and fee, with help from TitleOf,
 * NameOf and FeeOf. Show only copies the finished Look into the labels, so one cell can be filled
 * again and again with different moves. The sign of the balance means different things by
 * transaction type and by whose history is read, so direction is worked out in LookOf alone.
 */
using static OSTREL.Api.BCGGetSpendingHistoriesResponse;

namespace OSTREL.SpendingWallet;

/// <summary>One move: where it went, when, how much, and whether it has arrived.</summary>
public sealed class TransactionCellUI : Column
{
    public readonly record struct Look(
        string Icon, string Title, string Status, SKColor StatusColour, string Date, string Cost, bool IsIncoming,
        string Fee = "");

    /// <summary>
    /// Lists set this height on their cells from outside, so the content has to fit into it.
    /// </summary>
    public const float Tall = 148;

    readonly Icon icon = new("", 96);
    readonly Label title = new("", TextStyle.Strong) { Shrink = 1, Least = 34 };
    readonly Label date = new("", TextStyle.Small) { Colour = Skin.Text2, Least = 32 };
    readonly Label cost = new("", TextStyle.Strong) { Least = 32, TextAlign = Align.End, MaxWidth = 420 };
    readonly Label fee = new("", TextStyle.Small) { Colour = Skin.Text2, Least = 32, TextAlign = Align.End };
    readonly Overlay status = new();
    /// <summary>
    /// The status text the present chip was built for; empty while there is no chip.
    /// </summary>
    string shownStatus = "";

    public TransactionCellUI() => Children =
    [
        new Row
        {
            Grow = 1, Gap = 20, Padding = (8, 0),
            Children =
            [
                icon,
                new Column
                {
                    Grow = 1, Shrink = 1, Gap = 4, Children = [new Row { Gap = 14, Children = [title, status] }, date],
                },
                new Column { Gap = 4, Align = Align.End, Children = [cost, fee] },
            ],
        },
        new Node { Height = 4, Ground = Skin.Plain(Skin.Rule, 2) },
    ];

    /// <param name="isWalletHistory">What leaves the safe comes into the wallet.</param>
    public static Look LookOf(History entry, bool isWalletHistory)
    {
        var move = entry.Transaction;
        var type = move.GetTransactionType();
        var isSending = type == Transaction.TransactionType.None;
        // The sign is read here and trimmed off below, because the cost gets a sign of its own
        // that follows the direction.
        var isNegative = move.Balance.StartsWith('-');
        // For type None the sign decides: "-5" goes out. For other types the sign is the safe's
        // view: "-5" goes out in the safe's history (true == false) but comes in in the wallet's
        // (true == true), and "5" is the reverse.
        var isIncoming = isSending ? !isNegative : isNegative == isWalletHistory;
        var amount = SpendingWalletContents.ReadAmount(move.Balance.Trim('-'));
        var kind = move.GetAssetType();
        var what = SpendingWalletContents.IsNft(kind) ? NameOf(move) : WalletTexts.Amount(amount, kind);
        // An error message outweighs the state: such an entry shows as failed whatever its state
        // says.
        var hasFailed = entry.ErrorMessage != "" || move.GetStateType() == Transaction.StateType.Failed;
        return new(
            move.GetTransactionTypeIconPath(), TitleOf(move, isNegative),
            hasFailed ? LocalLocalizer.Localize("COMMON_Common_FAILED") : move.GetStateTypeToString(),
            hasFailed ? Skin.Bad : move.GetStateType() == Transaction.StateType.Success ? Skin.Good : Skin.Brass2,
            ConvertDateTime.LocalTimeStringFormat(entry.GetCreatedAtTime(), ConvertDateTime.DisplayMode.All)
                + " · " + WalletTexts.Shorten(move.TxHash),
            (isIncoming ? "+" : "−") + what, isIncoming, FeeOf(move));
    }

    /// <summary>
    /// Empty for a fee of zero, on which Show hides the label.
    /// </summary>
    static string FeeOf(Transaction move)
    {
        var (fee, kind) = (SpendingWalletContents.ReadAmount(move.Fee), move.GetAssetType());
        // A fee is in MATIC unless the type is Consume. There an NFT pays in UT, and a token pays
        // in its own kind.
        var token = move.GetTransactionType() != Transaction.TransactionType.Consume ? AssetType.MATIC
            : SpendingWalletContents.IsNft(kind) ? AssetType.UT
            : kind;
        return fee == 0 ? "" : $"{LocalLocalizer.Localize("WALLET_Common_Fee")} {WalletTexts.Fee(fee, token)}";
    }

    public void Show(Look look)
    {
        (icon.Image, title.Text, date.Text, cost.Text) = (look.Icon, look.Title, look.Date, look.Cost);
        (fee.Text, fee.IsVisible) = (look.Fee, look.Fee != "");
        // The colour tells the direction only; a failed move keeps it, and the chip tells of the
        // failure.
        cost.Colour = look.IsIncoming ? Skin.Good : Skin.Bad;
        // Spares building a new chip when a cell is filled again with the same status. Only the
        // text is compared, so one status text has to go with one colour.
        if (look.Status == shownStatus)
            return;
        shownStatus = look.Status;
        status.Children = [new Chip(look.Status, look.StatusColour, height: 48)];
    }

    /// <summary>
    /// The sign matters only in the last case, which also stands in a general name when the partner
    /// is empty.
    /// </summary>
    static string TitleOf(Transaction move, bool isNegative) => move.GetTransactionType() switch
    {
        Transaction.TransactionType.Consume => LocalLocalizer.Localize("WALLET_MOVE_OUT"),
        Transaction.TransactionType.Deposit => LocalLocalizer.Localize("WALLET_MOVE_IN"),
        _ => LocalLocalizer.GetLocalizeFormat(
            isNegative ? "WALLET_MOVE_SENT" : "WALLET_MOVE_RECEIVED",
            move.Partner == "" ? LocalLocalizer.Localize("WALLET_UNKNOWN_GUILD") : move.Partner),
    };

    static string NameOf(Transaction move)
    {
        // An asset name without collection data gives null here, which counts as no adventurer and
        // so takes the "×1" form.
        var isAdventurer = MasterData.NftCollectionData.GetDataByAssetName(move.AssetName)?.GetAssetType()
            == AssetType.Adventurer;
        // An adventurer goes by its own name, or by its token number if that is empty.
        return !isAdventurer ? $"{WalletTexts.OfCollection(move.AssetName).Name} ×1"
            : move.Name != "" ? move.Name
            : $"{LocalLocalizer.Localize("WALLET_Common_ADVENTURER")} #{move.TokenId}";
    }
}
