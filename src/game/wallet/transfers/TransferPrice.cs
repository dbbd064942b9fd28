using DRUSK;

namespace OSTREL.SpendingWallet;

/// <summary>What a transfer costs, and what the wallet signs to make it happen.</summary>
/// <param name="Unsigned">The server's draft of what leaves the wallet; the safe needs none.</param>
/// <param name="Receiver">The guild behind an address, if the ledger knows one.</param>
public sealed record TransferPrice(decimal Fee, string Unsigned = "", string Receiver = "")
{
    /// <summary>Null when the server refuses, of which the player has been told.</summary>
    public static async Task<TransferPrice?> Get(Transfer transfer, CancellationToken cancel)
    {
        var (asset, amount) = (transfer.Asset, SpendingWalletContents.Write(transfer.Count));
        if (transfer.Way == Way.Withdrawal)
            return new(SpendingWalletContents.WithdrawalFee(asset.Type, transfer.Count));
        if (await WalletProof.Get(cancel) is not { } proof)
            return null;
        if (transfer.Way == Way.Deposit)
            return (await ApiList.BCGDepositReady(cancel, new()
            {
                AssetName = asset.AssetName, Balance = amount, TokenId = asset.Id, WalletProofKey = proof.Key,
                WalletProofKeySignature = proof.Signature,
            })).Response is BCGDepositReadyResponse deposit ? Of(deposit.UnsignedRawTx) : null;

        BCGExternalTransferReadyRequest request = asset.IsNft
            ? new BCGExternalTransferReadyNFTRequest { TokenId = asset.Id }
            : new BCGExternalTransferReadyFTRequest { Balance = amount };
        return (await ApiList.BCGExternalTransferReady(cancel, request with
        {
            AssetName = asset.AssetName, To = transfer.Address, WalletProofKey = proof.Key,
            WalletProofKeySignature = proof.Signature,
        })).Response is BCGExternalTransferReadyResponse sending ? Of(sending.UnsignedRawTx, sending.Receiver) : null;
    }

    /// <returns>Whether it has moved. If not, the player has been told.</returns>
    public async Task<bool> Pay(Transfer transfer, CancellationToken cancel)
    {
        var asset = transfer.Asset;
        if (transfer.Way == Way.Deposit)
            return (await ApiList.BCGDeposit(cancel, new()
            {
                AssetName = asset.AssetName, SignedRawTx = Wallet.SignTransaction(Unsigned),
            })).IsSuccessful;
        if (transfer.Way == Way.Sending)
            return (await ApiList.BCGExternalTransfer(
                cancel, new() { SignedRawTx = Wallet.SignTransaction(Unsigned) })).IsSuccessful;
        if (await WalletProof.Get(cancel) is not { } proof)
            return false;
        return (await (asset.IsNft
            ? ApiList.BCGNFTWithdraw(cancel, new()
            {
                WithdrawType = asset.AssetName, WithdrawTargetId = asset.Id, WalletProofKey = proof.Key,
                WalletProofKeySignature = proof.Signature,
            })
            : ApiList.BCGFTWithdraw(cancel, new()
            {
                AssetName = asset.AssetName, Balance = transfer.Count, WalletProofKey = proof.Key,
                WalletProofKeySignature = proof.Signature,
            }))).IsSuccessful;
    }

    static TransferPrice Of(string unsigned, string receiver = "") =>
        new(SpendingWalletContents.ReadAmount(Wallet.GetMaxGasPrice(unsigned)), unsigned, receiver);
}
