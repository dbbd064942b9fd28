using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace OSTREL.SpendingWallet;

/// <summary>Out of the guild's safe into the wallet, back again, or from there to somebody else.</summary>
public enum Way { Withdrawal, Deposit, Sending }

/// <summary>Something that is to move.</summary>
/// <param name="Amount">As it was typed; 1 for a person or thing.</param>
/// <param name="Address">To whom it is sent.</param>
public sealed record Transfer(Way Way, TransferAsset Asset, string Amount, string Address = "")
{
    public decimal Count => SpendingWalletContents.ReadAmount(Amount);

    /// <summary>
    /// The ledger takes its own coin; the safe takes tokens of the kind that leave it, or UT for the rest.
    /// </summary>
    public AssetType FeeToken => Way != Way.Withdrawal ? AssetType.MATIC : Asset.IsNft ? AssetType.UT : Asset.Type;

    /// <summary>What there is of a token on the side that it leaves.</summary>
    public static decimal BalanceOf(Way way, UserDataState data, AssetType token) =>
        way == Way.Withdrawal ? data.BCGPoints.GetBalance(token) : data.BCGTokens.GetBalance(token);

    /// <summary>How much of a token can leave, with the fee that comes on top.</summary>
    public static decimal MostOf(Way way, UserDataState data, AssetType token)
    {
        var balance = BalanceOf(way, data, token);
        return way == Way.Withdrawal ? SpendingWalletContents.WithdrawalMost(token, balance)
            : token == AssetType.MATIC ? balance - SpendingWalletContents.NetworkFeeFor(balance)
            : balance;
    }

    /// <summary>Null when there is enough of everything, or else the label of what is missing.</summary>
    public string? FindMissing(UserDataState data, decimal fee) =>
        !Asset.IsNft && Count > BalanceOf(Way, data, Asset.Type) ? "WALLET_INSUFFICIENT_BALANCE"
        : fee + (Asset.Type == FeeToken ? Count : 0) <= BalanceOf(Way, data, FeeToken) ? null
        : Way == Way.Sending ? "WALLET_Common_MATICNOTENOUGH"
        : "WALLET_INSUFFICIENT_BALANCE";
}
