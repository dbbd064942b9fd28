using DRUSK;

namespace OSTREL.SpendingWallet;

/// <summary>Proves to the server that the wallet is open here. Each proof serves for one move.</summary>
readonly record struct WalletProof(string Key, string Signature)
{
    /// <summary>Null when the server refuses, of which the player has been told.</summary>
    public static async Task<WalletProof?> Get(CancellationToken cancel)
    {
        var result = await ApiList.BGGWalletProof(cancel, Wallet.SignMessage(Wallet.GetAddress()));
        return result.Response is BCGWalletProofResponse reply
            ? new(reply.WalletProofKey, Wallet.SignMessage(reply.WalletProofKey))
            : null;
    }
}
